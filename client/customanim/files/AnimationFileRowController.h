#pragma once

#include "client/kit/widgets/PointerEventDetector.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

class CustomAnimSelectionUIController;

// A row of the list of animation files. Its object is named after the file's guid. While it is dragged, what is seen
// of it follows the pointer over the list, and the row itself keeps the place free.
class AnimationFileRowController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void Initialize(CustomAnimSelectionUIController& list, const std::string& guid, const std::string& fileName);

    const std::string& guid() const { return object().name; }
    void guid(const std::string& value) { object().name = value; }
    const std::string& fileName() const { return name; }
    void fileName(const std::string& value);
    void number(int value) { numberLabel->text(std::to_string(value)); }
    void selected(bool value);

    // What is seen of the row starts so far above its place, and slides there.
    void SnapVisuals(float above, float duration);

private:
    void OnDragStart(engine::Vector2 pointer);
    void OnDrag(engine::Vector2 pointer);
    void OnDragStop(engine::Vector2 pointer);
    void OnClick();

    engine::Ref<CustomAnimSelectionUIController> list;
    engine::Ref<engine::Button> chooseButton, deleteButton;
    engine::Ref<engine::Text> nameLabel, numberLabel;
    engine::Ref<PointerEventDetector> dragHandle;
    engine::Ref<engine::Element> visualRoot;
    engine::Color normalColor{0, 0, 0, 1}, numberColor, selectedColor{1, 0, 0, 1};

    std::string name;
    bool dragged = false;
    engine::Vector2 grip{0, 0}; // from the pointer to the middle of the row, in pixels
};
