/*
 * Fills a list with one numbered row per action, sizes it to the screen and passes the chosen
 * action to the callback. Rows are copied from a template once and reused by later calls, so
 * itemCount, not the number of rows, says how many are valid.
 */
#include "client/interaction/menu/ActionPopupController.h"

#include "engine/scene/Runtime.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

using namespace engine;
using Interaction::InputAction;

void ActionPopupController::Describe(Fields& fields)
{
    fields(NAMED(contents, itemTemplate));
    fields.Operation("Hide", &ActionPopupController::Hide);
}

void ActionPopupController::Show(const std::vector<ActionContext>& actions, Chosen callback)
{
    itemCount = actions.size();
    // Rows are added but not removed: after a list of five, a list of two leaves three rows
    // inactive.
    while (items.size() < itemCount)
        items.emplace_back(Copy(itemTemplate->object(), &contents->object()).Get<ActionItemViewController>());
    for (size_t i = 0; i < items.size(); i++)
    {
        items[i]->object().active(i < itemCount);
        if (i < itemCount)
            items[i]->Init(actions[i], std::to_string(i + 1), callback);
    }
    object().active(true);
    FitToScreen();
}

// As high as its rows; the list scrolls when they are too many. The cross at its corner stays in sight, too.
void ActionPopupController::FitToScreen()
{
    Layout::Run();
    Element& panel = Element::Of(*this);
    const Element& screen = Element::Of(panel.object().GetInParents<Canvas>()->root());
    // Height of the panel that isn't part of the visible list. Sizes are current only because the
    // layout has just run.
    const float frame = panel.size().y - contents->outer()->size().y;
    Vector2 corner = panel.rectangle().max;
    panel.ForEachInner([&](const Element& part)
        { corner = glm::max(corner, Vector2(part.object().position()) + part.rectangle().max); });
    const Vector2 over = corner - panel.rectangle().max;
    panel.height(std::min(contents->size().y + frame, screen.size().y - over.y));
    Layout::Run();
    Canvas::KeepOnScreen(panel, {panel.rectangle().min, panel.rectangle().max + over});
}

void ActionPopupController::ActivateAction(InputAction input)
{
    // For an input below CraftingAlternative1 this wraps to a huge number, hence the comparison
    // beside it. CraftingAlternative2 gives 1, the second row, and is ignored when there is just
    // one.
    const auto place = size_t(input) - size_t(InputAction::CraftingAlternative1);
    if (input >= InputAction::CraftingAlternative1 && place < itemCount)
        items[place]->Activate();
}
