#pragma once

#include "engine/ui/Text.h"

// Hides the empty world until the server's first commit has been applied and can be seen.
class WaitingPanel : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(text)); }
    void OnCreate() override;
    void OnStart() override { Start(HideAfterFirstCommit()); }

private:
    engine::Routine HideAfterFirstCommit();

    engine::Ref<engine::Text> text;
};
