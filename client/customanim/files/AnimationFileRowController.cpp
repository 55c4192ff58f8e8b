/*
 * Shows one animation file as a row and passes clicks and drags on to the list, which decides. A
 * drag lifts the visuals into the list's overlay at the start, moves them with the pointer, and
 * puts them back into the row at the end. A start that the list refuses leaves the later drag
 * events without effect.
 */
#include "client/customanim/files/AnimationFileRowController.h"

#include "client/core/text/CultureManager.h"
#include "client/customanim/files/CustomAnimSelectionUIController.h"
#include "engine/ui/Canvas.h"

using engine::Canvas;
using engine::Vector2;

void AnimationFileRowController::Describe(engine::Fields& fields)
{
    fields(
        NAMED(chooseButton, deleteButton, dragHandle, nameLabel, numberLabel, visualRoot, normalColor, selectedColor));
}

void AnimationFileRowController::Initialize(
    CustomAnimSelectionUIController& list, const std::string& guid, const std::string& fileName)
{
    this->list = &list;
    // Taken from the label before selected(false) writes it back. Initialize is meant to run once
    // for a row: a second call could take the selected colour for the normal one, and would listen
    // twice.
    numberColor = numberLabel->color();
    this->guid(guid);
    this->fileName(fileName);
    selected(false);
    Listen(chooseButton->clicked, &AnimationFileRowController::OnClick);
    Listen(deleteButton->clicked, [this] { this->list->DeleteAnimation(*this); });
    Listen(dragHandle->dragStartEvent, &AnimationFileRowController::OnDragStart);
    Listen(dragHandle->draggingEvent, &AnimationFileRowController::OnDrag);
    Listen(dragHandle->dragStopEvent, &AnimationFileRowController::OnDragStop);
}

void AnimationFileRowController::fileName(const std::string& value)
{
    name = value;
    nameLabel->text(CultureManager::Literal(value));
}

// The number too, as new files have no name.
void AnimationFileRowController::selected(bool value)
{
    nameLabel->color(value ? selectedColor : normalColor);
    numberLabel->color(value ? selectedColor : numberColor);
}

void AnimationFileRowController::OnClick()
{
    if (list->selected() != this)
        list->TrySelectAnimation(this);
}

void AnimationFileRowController::SnapVisuals(float above, float duration)
{
    tweens().CancelOf(*visualRoot);
    tweens().Move<float>(*visualRoot, above, 0, duration, engine::Ease::Linear,
        [visual = visualRoot](float value) {
            visual->shift({0, value});
        });
}

void AnimationFileRowController::OnDragStart(Vector2 pointer)
{
    dragged = list->TryStartShuffle(*this);
    if (!dragged)
        return;
    tweens().CancelOf(*visualRoot);
    visualRoot->shift({0, 0});
    // Size and middle are measured before the new parent and anchors change what they refer to.
    Vector2 size = visualRoot->rectangle().size(), middle = Canvas::LocalToScreen(*visualRoot, {0, 0});
    visualRoot->object().SetParent(&list->overlayRoot());
    visualRoot->anchors({});
    visualRoot->size(size);
    Canvas::MoveTo(*visualRoot, middle);
    // x is the screen place itself, so the row moves only up and down; y is an offset. A middle at
    // 300 grabbed at 290 gives 10, and a pointer at 250 then puts the middle at 260.
    grip = {middle.x, middle.y - pointer.y};
}

void AnimationFileRowController::OnDrag(Vector2 pointer)
{
    if (!dragged)
        return;
    Canvas::MoveTo(*visualRoot, {grip.x, pointer.y + grip.y});
    list->ShuffleAround(*this, pointer.y + grip.y);
}

void AnimationFileRowController::OnDragStop(Vector2)
{
    if (!std::exchange(dragged, false))
        return;
    const auto& place = engine::Element::Of(*this);
    // Measured while the visuals are still in the overlay, so that the slide starts where they
    // were let go.
    float above =
        Canvas::ScreenToLocal(place, Canvas::LocalToScreen(*visualRoot, {0, 0})).y - place.rectangle().center().y;
    visualRoot->object().SetParent(&object(), engine::Placement::KeepLocal);
    visualRoot->Stretch();
    SnapVisuals(above, 0.1f);
    list->StopShuffle(*this);
}
