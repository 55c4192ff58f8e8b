#pragma once

#include "engine/event/Connection.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// A button that stands for something to do, with the picture of a thing and its count. It grows under the pointer and
// under a drag, and also runs when the right mouse button came in held and is let go over it.
class ActionButton : public engine::Button
{
public:
    void Describe(engine::Fields& fields) override;

    void SetPreview(uint32_t fullNameId, int count); // 0: no picture
    void SetPicture(const engine::Sprite& sprite);   // in its place
    void SetIcon(const engine::Sprite& sprite);      // the kind of deed

    bool highlighted() const { return isLarge; }
    void TurnOnHighlight();
    void TurnOffHighlight();
    void RunAction(); // as a click does

    void OnFrame() override;
    void OnDisable() override;
    void OnPointerEnter(const engine::Pointer& pointer) override;
    void OnPointerExit(const engine::Pointer& pointer) override;

private:
    void ShowPicture(const engine::Sprite& sprite);

    engine::Ref<engine::Image> preview, icon;
    engine::Ref<engine::Text> stackCount;
    engine::Ref<engine::SceneObject> countFrame; // around the count
    engine::Connection picture;                  // that is still being made
    engine::Tweens::Id scaling = 0;
    bool isLarge = false;
    bool awaitsRelease = false;
};
