/*
 * Shows the chosen option and builds a list to choose from. Open puts a cover under the root
 * canvas, copies the list into it and makes one row per option; a row's toggle calls Close and
 * then value, which updates the caption and raises `changed`. Close destroys the cover with all in
 * it, so each opening starts from the templates again. `opened` alone tells whether the list is
 * open.
 */
#include "engine/ui/Dropdown.h"

#include "engine/scene/Runtime.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"

namespace engine
{

void Dropdown::Describe(Fields& fields)
{
    Control::Describe(fields);
    fields("value", chosen);
    fields("option", choices);
    fields.Optional(NAMED(caption, captionPicture));
    fields(NAMED(list, item, changed));
}

void Dropdown::options(std::vector<DropdownOption> value)
{
    choices = std::move(value);
    // With three options a choice of 4 becomes 2; with no options both limits are -1, which means
    // none. `changed` isn't raised here.
    chosen = std::clamp(chosen, -1, int(choices.size()) - 1);
    ShowChoice();
}

void Dropdown::value(int value, Notify notify)
{
    value = std::clamp(value, -1, int(choices.size()) - 1);
    if (chosen == value)
        return;
    chosen = value;
    ShowChoice();
    if (notify == Notify::Yes)
        changed(chosen);
}

static std::string TextOf(const DropdownOption& option)
{
    return option.term.empty() ? option.text : Text::Translated(option.term);
}

void Dropdown::ShowChoice()
{
    // The range is checked again because Describe hands out `value` and `option` without clamping.
    // Out of range, an empty option clears the caption and hides the picture.
    const DropdownOption none, &option = chosen >= 0 && chosen < int(choices.size()) ? choices[size_t(chosen)] : none;
    if (caption)
        caption->text(TextOf(option));
    if (captionPicture)
    {
        captionPicture->sprite(option.sprite);
        captionPicture->object().active(bool(option.sprite));
    }
}

void Dropdown::OnEnable()
{
    Control::OnEnable();
    if (list)
        list->active(false);
    ShowChoice();
}

void Dropdown::OnDisable()
{
    // The cover hangs under the root canvas and not under this object, so it wouldn't go away by
    // itself.
    Close();
    Control::OnDisable();
}

void Dropdown::OnFieldsChanged()
{
    Control::OnFieldsChanged();
    ShowChoice();
}

void Dropdown::OnPointerClick(const Pointer& pointer)
{
    if (pointer.button == PointerButton::Left)
        OnSubmit();
}

void Dropdown::OnSubmit()
{
    if (isOpen())
        Close();
    else if (CanBeUsed())
        Open();
}

void Dropdown::ShowOption(const SceneObject& row, const DropdownOption& option)
{
    // Open fills a row before switching it on, hence the search among inactive objects too.
    if (auto* text = row.GetInChildren<Text>(Inactive::Include))
        text->text(TextOf(option));
    SceneObject* picture = row.FindDeep("picture");
    if (auto* image = picture ? picture->Get<Image>() : nullptr)
    {
        image->sprite(option.sprite);
        picture->active(bool(option.sprite));
    }
}

void Dropdown::Open()
{
    auto* canvas = object().GetInParents<Canvas>();
    if (!canvas || !list || !item || isOpen())
        return;

    // A cover over everything: a click beside the list closes it.
    SceneObject& cover = NewObject("dropdown", &canvas->root().object());
    opened = &cover;
    Element& area = cover.Add<Element>();
    area.Stretch();
    // The clear image gives the button a graphic for the pointer to hit, without showing anything.
    cover.Add<Image>().color(Color::clear);
    auto& closer = cover.Add<Button>();
    closer.Listen(closer.clicked,
        [self = Ref<Dropdown>(this)]
        {
            if (self)
                self->Close();
        });

    SceneObject& copy = Copy(*list, &cover);
    std::string itemPath;
    // Builds the way from the list down to the item, such as "view/content/item", to find the same
    // object in the copy. So `item` has to lie below `list`.
    for (SceneObject* step = item.get(); step && step != list.get(); step = step->parent())
        itemPath = step->name + (itemPath.empty() ? "" : "/" + itemPath);
    SceneObject* pattern = copy.child(itemPath);
    pattern->active(false);
    std::vector<SceneObject*> rows;
    for (int i = 0; i < int(choices.size()); i++)
    {
        SceneObject& row = Copy(*pattern, pattern->parent());
        row.name = fmt::format("option {}", i);
        ShowOption(row, choices[size_t(i)]);
        if (auto* toggle = row.GetInChildren<Toggle>(Inactive::Include))
        {
            toggle->isOn(i == chosen, Notify::No);
            // Either way a click on the row chooses it.
            toggle->Listen(toggle->changed,
                [self = Ref<Dropdown>(this), i](bool)
                {
                    if (!self)
                        return;
                    // Closing destroys the toggle that owns this closure, and `self` with it; the
                    // copy on the stack is still there to be tested. The list closes first, so
                    // that those who hear of the change find it closed.
                    Ref<Dropdown> alive = self;
                    self->Close();
                    if (alive)
                        alive->value(i);
                });
        }
        row.active(true);
        rows.push_back(&row);
    }
    copy.active(true);
    // Raised before the list is placed, so that what listeners change in the rows counts in its
    // height.
    shown(rows);
    PlaceList(copy);
    if (auto* scroll = copy.GetInChildren<ScrollView>(); scroll && chosen >= 0)
        if (auto* element = rows[size_t(chosen)]->Get<Element>())
            scroll->Reveal(*element);
}

// Below the dropdown, or above it when there is more room; never out of the screen.
void Dropdown::PlaceList(SceneObject& copy)
{
    Element &place = Element::Of(*this), &panel = *copy.Get<Element>();
    Element& screen = *panel.outer();
    // The sizes read below are only right after a layout; the run at the end applies the new
    // place, before Open scrolls to the chosen row.
    Layout::Run();
    // The dropdown and the cover have different parents, so the corners go by way of the screen's
    // pixels.
    Vector2 low = Canvas::ScreenToLocal(screen, Canvas::LocalToScreen(place, place.rectangle().min));
    Vector2 high = Canvas::ScreenToLocal(screen, Canvas::LocalToScreen(place, place.rectangle().max));
    float below = low.y - screen.rectangle().min.y, above = screen.rectangle().max.y - high.y;

    Element* rows = nullptr;
    if (auto* scroll = copy.GetInChildren<ScrollView>())
        rows = scroll->content();
    // All rows plus what the panel has around the view: rows of 300 in a panel of 200 with a view
    // of 180 need 320.
    float height = rows ? rows->size().y + panel.size().y - rows->outer()->size().y : panel.size().y;
    static constexpr float margin = 8;
    // For a height of 320 with 100 below and 400 above, it opens upwards in full. With 200 below
    // and 150 above it stays below and is cut to 192.
    bool upwards = below < height + margin && above > below;
    height = std::min(height, (upwards ? above : below) - margin);
    // With both anchors in one point the size counts by itself. The offset is given in the cover's
    // own coordinates, which fits as long as the cover's pivot is its middle.
    panel.anchors({{0.5f, 0.5f}, {0.5f, 0.5f}});
    panel.pivot({0, upwards ? 0 : 1});
    panel.size({std::max(panel.size().x, high.x - low.x), height});
    panel.offset({low.x, upwards ? high.y : low.y});
    Layout::Run();
}

void Dropdown::Close()
{
    if (opened)
        Destroy(opened.get());
    // Cleared here, so that isOpen() is false from now on, whenever the object itself goes.
    opened = nullptr;
}

} // namespace engine
