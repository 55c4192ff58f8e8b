#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// Shows how slowly the game server answers when one can feel it, and tells when that is too slow to play.
class NetworkConditionIndicator : public engine::Component
{
public:
    engine::Event<bool> onDisconnectedChanged;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    void OnRefreshRttTimeInMs(int ms);
    bool disconnected() const { return isDisconnected; }

private:
    struct Level
    {
        int atMost = std::numeric_limits<int>::max(); // milliseconds
        engine::Sprite sprite;
        engine::Color color;
        void Describe(engine::Fields& fields);
    };
    void SetDisconnected(bool value);

    engine::Ref<engine::SceneObject> sign;
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Text> text;
    int unnoticed = 0;         // milliseconds that are nothing to tell of
    std::vector<Level> levels; // the best one first
    bool isDisconnected = false;
};
