#pragma once

#include "client/interaction/InputShortcutManager.h"
#include "client/kit/theme/SkinnableButton.h"
#include "engine/ui/Text.h"

// A sheet with the keys to move by, those of the menu around a thing, and pictures in the player's language.
class ShowControlsController : public engine::Component
{
public:
    struct Shortcut // of the menu: a label and the input whose key it shows
    {
        engine::Ref<engine::Text> label;
        Interaction::InputAction input{};
        void Describe(engine::Fields& fields) { fields(NAMED(label, input)); }
    };
    struct Picture
    {
        engine::Ref<engine::Image> image;
        engine::Sprite en, jp, zh, zh_tw;
        void Describe(engine::Fields& fields) { fields(NAMED(image, en, jp, zh, zh_tw)); }
        const engine::Sprite& In(std::string_view language) const; // in English where there is none
    };
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    using Callback = std::function<void()>;
    void Show(Callback okCb, Callback closeCb); // with the keys that hold now
    void Hide();

private:
    engine::Ref<engine::Text> moveInfo;
    std::vector<engine::Ref<engine::Text>> moveKeys; // W, A, S, D
    std::vector<Shortcut> shortcuts;
    std::vector<Picture> pictures;
    engine::Ref<SkinnableButton> okButton, closeButton;
    Callback ok, close;
};
