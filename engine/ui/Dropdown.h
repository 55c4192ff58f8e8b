#pragma once

#include "engine/ui/Control.h"

namespace engine
{

class Image;
class Text;
class Toggle;

struct DropdownOption
{
    std::string text;
    Sprite sprite;
    std::string term; // in place of the text: see Text
    void Describe(Fields& fields) { fields(NAMED(text, sprite, term)); }
};

// Shows one of several options and opens a list of them. The list and its rows are copied from `list` and `item`,
// which stay switched off; a row has a Toggle, and its first Text and its Image named "picture" show the option.
//     <Dropdown caption="label" list="list" item="list/view/content/item">
//       <option text="Low"/> <option text="High"/>
//     </Dropdown>
class Dropdown : public Control, public virtual IPointerClick, public virtual ISubmit
{
public:
    void Describe(Fields& fields) override;

    const std::vector<DropdownOption>& options() const { return choices; }
    void options(std::vector<DropdownOption> value);
    int value() const { return chosen; } // -1: none
    void value(int value, Notify notify = Notify::Yes);
    AuthoredEvent<int> changed;

    bool isOpen() const { return opened.get() != nullptr; }
    void Open();
    void Close();
    Event<const std::vector<SceneObject*>&> shown; // its rows, which may be changed now

    void OnEnable() override;
    void OnDisable() override;
    void OnFieldsChanged() override;
    void OnPointerClick(const Pointer& pointer) override;
    void OnSubmit() override;

private:
    void ShowChoice();
    static void ShowOption(const SceneObject& row, const DropdownOption& option);
    void PlaceList(SceneObject& copy);

    std::vector<DropdownOption> choices;
    int chosen = 0;
    Ref<Text> caption;
    Ref<Image> captionPicture;
    Ref<SceneObject> list, item;
    Ref<SceneObject> opened; // covers the screen and holds the list
};

} // namespace engine
