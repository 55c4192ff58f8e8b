/*
 * Opens the radial menu for a target, fills its header and slots from the ContextController, and
 * hands the chosen action to the caller's callback. Clicks, keys and drags end in TriggerAction,
 * which runs the callback and then hides the menu, or in OpenList when a slot holds a choice. Show
 * must come first, as it sets the context, subject and callback that the rest relies on. The open
 * flag, rather than the object's activity, tells whether the menu is in use, because a closing
 * menu stays active while it fades.
 */
#include "client/interaction/menu/ContextMenuUIController.h"

#include "client/core/text/CultureManager.h"
#include "client/objects/IGeoMarker.h"
#include "client/objects/ObjectUtils.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/IPlayerService.h"
#include "client/services/IReportSystem.h"
#include "client/services/ServiceLocator.h"
#include "client/session/services/ITribeService.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

using namespace engine;
using Game::PlayerAction;
using Game::ServiceLocator;
using Interaction::InputAction;
using Tr = CultureManager::Tr;

void ContextMenuUIController::Describe(Fields& fields)
{
    fields(NAMED(header, nameLabel, helpIcon, namingIcon, reportButton));
    fields("upperRight", slots[size_t(ActionSlot::UpperRight)]);
    fields("lowerRight", slots[size_t(ActionSlot::LowerRight)]);
    fields("lowerLeft", slots[size_t(ActionSlot::LowerLeft)]);
    fields("upperLeft", slots[size_t(ActionSlot::UpperLeft)]);
    fields("top", slots[size_t(ActionSlot::Top)]);
    fields(NAMED(submenu, selfDetails, group, icons, roomAtRight));
}

void ContextMenuUIController::OnCreate()
{
    // Connected once for all targets: it reads subject at the click, so it reports whatever the
    // menu was last shown for.
    reportClick = reportButton->clicked.Add(
        [this]
        {
            auto* reports = ServiceLocator::Get<Game::Report::IReportSystem>();
            if (reports && subject)
                reports->Report(subject.object());
        });
}

// --- Opening and closing

void ContextMenuUIController::Show(
    const SelectionTarget& target, ContextController& shown, Vector2 screenPosition, Chosen callback)
{
    // Kept as a pointer and read again by the key methods, so the controller has to outlive its
    // use here.
    context = &shown;
    subject = target;
    chosen = std::move(callback);
    // Brings the offers up to date before the header and slots read them. A change also makes the
    // pointer look again; no change leaves a request raised earlier in place.
    shown.forcePointerUpdate(shown.Update(target, Game::PlayerManager::Current().selfPlayer()));
    submenu->Hide();

    ShowHeader(target);
    // A name alone is enough to open the menu. The |= below doesn't stop at the first success as
    // || would, so every slot is configured and the empty ones are hidden.
    bool anything = !nameLabel->text().empty();
    for (ActionSlot slot :
        {ActionSlot::UpperLeft, ActionSlot::Top, ActionSlot::UpperRight, ActionSlot::LowerRight, ActionSlot::LowerLeft})
        anything |= ConfigureButton(slot);
    if (!anything)
        return Hide();

    // Has to be read before the object is activated. A menu caught while fading out at 0.4 then
    // brightens from 0.4 instead of starting at 0.
    const bool wasActive = object().active();
    open = true;
    object().active(true);
    Place(screenPosition);
    Fade(wasActive ? group->alpha : 0, 1, 0.15, Ease::CubicIn);
}

// Beside the thing rather than over it when the screen ends there. The details have room at the side, or else below.
void ContextMenuUIController::Place(Vector2 screenPosition)
{
    Element& details = Element::Of(*selfDetails);
    // On an upright screen the details hang by their top from the menu's lower edge; otherwise
    // their left side meets its right edge. The pivot is the opposite point of the edge, (0.5, 1)
    // for (0.5, 0).
    const Vector2 edge = Screen::upright() ? Vector2(0.5f, 0) : Vector2(1, 0.5f);
    details.anchors({edge, edge});
    details.pivot(Vector2(1) - edge);
    details.offset({0, 0});

    Element& menu = Element::Of(*this);
    Canvas::MoveTo(menu, screenPosition);
    // Positions and sizes of the parts are read next and must fit the place and the slots just
    // set.
    Layout::Run();
    Rectangle seen;
    menu.ForEachInner(
        [&](const Element& part)
        {
            const Vector2 place = part.object().position();
            seen.min = glm::min(seen.min, place + part.rectangle().min);
            seen.max = glm::max(seen.max, place + part.rectangle().max);
        });
    seen.max.x += roomAtRight;
    Canvas::KeepOnScreen(menu, seen);
    // How far the menu had to give way. If x = 1900 was asked for and its origin ended up at 1700,
    // this is 200, which TriggerByVector adds to a drag.
    aside = screenPosition - Canvas::LocalToScreen(menu, {0, 0});
}

void ContextMenuUIController::Hide()
{
    submenu->Hide();
    // Lets closed() run once for each opening, however often Hide is called.
    if (!std::exchange(open, false))
        return;
    Fade(1, 0.1f, 0.1, Ease::CubicOut, [this] { object().active(false); });
    closed();
}

void ContextMenuUIController::Fade(float from, float to, double seconds, Ease ease, std::function<void()> done)
{
    // Ends the fade before it, so that two don't set the same alpha against each other.
    tweens().CancelOf(*this);
    tweens().Move<float>(
        *this, from, to, seconds, ease, [this](float alpha) { group->alpha = alpha; }, std::move(done));
}

// --- The header

std::string ContextMenuUIController::Title(IObject* object) const
{
    if (!object)
        return "";
    if (auto* character = object->As<HumanoidController>(); character && !character->isNPCOnlyCharacter())
    {
        auto* player = ServiceLocator::Get<Game::Services::IPlayerService>();
        // Without the service the relationship is unknown, and the title is still made.
        auto relationship = player ? player->getRelationshipToSelf(object->instanceId()) : Game::Relationship::Unknown;
        return ObjectUtils::GetDisplayForPlayer(
            character->givenName(), character->familyName(), character->age(), relationship, character->isMale());
    }
    if (object->As<IGeoMarker>())
    {
        auto* tribe = ServiceLocator::Get<Game::Services::ITribeService>();
        const bool isHome = tribe && tribe->spawnMarkerId() == object->instanceId();
        return object->displayName() + (isHome ? " " + Tr::ui("(Home)") : "");
    }
    const int count = ObjectUtils::GetStackCount(*object);
    // A single thing shows its bare name, three of them "Basket x3".
    return count < 2 ? object->displayName() : fmt::format("{} x{}", object->displayName(), count);
}

void ContextMenuUIController::ShowHeader(const SelectionTarget& target)
{
    IObject* object = target.object();
    HumanoidController* self = Game::PlayerManager::Current().selfPlayer();
    nameLabel->text(Title(object));
    header->object().active(!nameLabel->text().empty());

    const bool nameable = object && ObjectUtils::IsNameableBySelf(*object, /*heldPreview*/ false);
    // Naming takes precedence, as the header has one click for both.
    const bool hintable = !nameable && context->IsTargetHintable();
    namingIcon->active(nameable);
    helpIcon->active(hintable);
    // Otherwise the header would still act for the target before, even where this one can be
    // neither named nor looked up.
    headerClick.Disconnect();
    if (nameable)
        headerClick = header->clicked.Add([this, target] { namingRequested(target); });
    else if (hintable)
        headerClick = header->clicked.Add(
            [this]
            {
                ActionContext hints;
                hints.actionEnum = PlayerAction::ShowHints;
                TriggerAction(hints);
            });

    const bool isSelf = object && self && object == self;
    reportButton->object().active(object && !isSelf && ServiceLocator::Get<Game::Report::IReportSystem>());
    isSelf ? selfDetails->Show() : selfDetails->Hide();
}

// --- The slots

bool ContextMenuUIController::ConfigureButton(ActionSlot slot)
{
    ActionButton& button = ButtonOf(slot);
    const std::vector<ActionContext>& actions = context->model().GetActions(slot);
    button.object().active(!actions.empty());
    if (actions.empty())
        return false;

    // The menu keeps copies: its buttons still work when the offers have changed.
    const ActionContext& action = actions.front();
    const bool several = actions.size() > 1;
    // Several actions have no common picture or count: 0 clears the picture and 1 hides the count.
    // This must precede SetPicture, which it would otherwise undo.
    button.SetPreview(several ? 0 : action.previewId, several ? 1 : action.previewStackCount);
    if (several)
        button.SetPicture(icons->Of(action.actionEnum));
    button.SetIcon(several ? icons->several : icons->Of(action.actionEnum));
    // A portal choice opens a list even when it is the slot's sole action; its entries are the
    // subActions.
    if (several || action.actionEnum == PlayerAction::ChoosePortal)
        clicks[size_t(slot)] = button.clicked.Add(
            [this, &button, list = several ? actions : action.subActions] { OpenList(button, list); });
    else
        clicks[size_t(slot)] = button.clicked.Add([this, action] { TriggerAction(action); });
    return true;
}

void ContextMenuUIController::OpenList(const ActionButton& at, const std::vector<ActionContext>& actions)
{
    submenu->object().worldPosition(at.object().worldPosition());
    submenu->Show(actions, [this](const ActionContext& action) { TriggerAction(action); });
}

void ContextMenuUIController::TriggerAction(const ActionContext& action)
{
    const ActionContext kept = action; // hiding may end whoever holds it
    // Copied so that a call of Show from within the callback, which assigns chosen, can't destroy
    // the function while it runs. It must not be empty, or the call throws.
    const Chosen callback = chosen;
    callback(kept);
    Hide();
}

void ContextMenuUIController::ShowListUI(InputAction input)
{
    // Before the first Show there is no context and nothing happens; after it, a key that belongs
    // to no slot throws.
    if (context && context->HasMultipleActions(input))
        OpenList(ButtonOf(ContextController::InputToIndex(input)), context->GetActionsForInput(input));
}

void ContextMenuUIController::ShowPortalDestinations(InputAction input)
{
    const ActionContext* action = context ? context->GetActionForInput(input) : nullptr;
    if (action && !action->subActions.empty())
        OpenList(ButtonOf(ContextController::InputToIndex(input)), action->subActions);
}

void ContextMenuUIController::TryToActivateSubMenu(InputAction input)
{
    if (HasActiveSubMenu())
        submenu->ActivateAction(input);
}

// --- Dragging

// A sixth of the circle for each slot; straight down there is none.
std::optional<ActionSlot> ContextMenuUIController::SlotInDirection(Vector2 direction)
{
    // From -180 to 180, with 0 to the right and 90 up. (1, 1) gives 45, the upper right; (-1, -1)
    // gives -135, the lower left; (0, -1) gives -90, none. A border belongs to the slot above it,
    // so exactly 60 is Top.
    const float degrees = glm::degrees(std::atan2(direction.y, direction.x));
    if (degrees >= 120)
        return ActionSlot::UpperLeft;
    if (degrees >= 60)
        return ActionSlot::Top;
    if (degrees >= 0)
        return ActionSlot::UpperRight;
    if (degrees >= -60)
        return ActionSlot::LowerRight;
    if (degrees >= -120)
        return std::nullopt;
    return ActionSlot::LowerLeft;
}

void ContextMenuUIController::TriggerByVector(Vector2 pixels, Drag drag)
{
    if (!open)
        return;
    const Element& menu = Element::Of(*this);
    // Screen pixels per unit of the menu, measured between two points one unit apart.
    const float scale = glm::distance(Canvas::LocalToScreen(menu, {1, 0}), Canvas::LocalToScreen(menu, {0, 0}));
    // The drag counts from where the menu stands, not from where it was asked for.
    const Vector2 way = pixels + aside;
    // A scale of 0.5 halves the distance needed; a scale above 1 doesn't lengthen it.
    const bool reachesSlot = glm::length(way) >= shortestDrag * std::min(scale, 1.f);
    const std::optional<ActionSlot> aimedAt = reachesSlot ? SlotInDirection(way) : std::nullopt;
    // Runs at every step of the drag; the slot already large isn't animated anew.
    for (size_t i = 0; i < slots.size(); i++)
        aimedAt&& size_t(*aimedAt) == i ? slots[i]->TurnOnHighlight() : slots[i]->TurnOffHighlight();
    if (drag == Drag::Goes)
        return;
    // A plain slot triggers its action and closes the menu itself, while one with a choice opens
    // the list, which keeps the menu open below. Letting go too near the middle just closes it.
    if (aimedAt)
        ButtonOf(*aimedAt).RunAction();
    if (!HasActiveSubMenu())
        Hide();
}
