#pragma once

#include "client/interaction/InputShortcutManager.h"
#include "client/kit/theme/SkinnableButton.h"
#include "engine/ui/Text.h"

// A sheet with the keys to move by, and those of the menu around a thing.
class ShowControlsController : public engine::Component
{
public:
    struct Shortcut // of the menu: a label and the input whose key it shows
    {
        engine::Ref<engine::Text> label;
        Interaction::InputAction input{};
        void Describe(engine::Fields& fields) { fields(NAMED(label, input)); }
    };
    void Describe(engine::Fields& fields) override
    {
        fields("WASD_Info", moveInfo);
        fields("moveKey", moveKeys);
        fields("shortcut", shortcuts);
        fields("ok_button", okButton);
    }
    void OnCreate() override;
    void OnEnable() override; // with the keys that hold now

private:
    engine::Ref<engine::Text> moveInfo;
    std::vector<engine::Ref<engine::Text>> moveKeys; // W, A, S, D
    std::vector<Shortcut> shortcuts;
    engine::Ref<SkinnableButton> okButton;
};
