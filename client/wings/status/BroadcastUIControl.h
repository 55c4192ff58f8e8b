#pragma once

#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"

// Texts for everybody that wander across the screen, one after the other.
class BroadcastUIControl : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnFrame() override;
    void OnDisable() override;

    void DisplayMessage(const std::string& message);

private:
    engine::Ref<engine::ScrollView> scrollView;
    engine::Ref<engine::Text> text;
    float speed = 0.05; // of the whole way, each second

    std::deque<std::string> queued;
    bool isDisplaying = false;
};
