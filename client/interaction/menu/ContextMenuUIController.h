#pragma once

#include "client/interaction/actions/ActionIcons.h"
#include "client/interaction/actions/ContextController.h"
#include "client/interaction/menu/ActionPopupController.h"
#include "client/interaction/menu/SelfDetailStatsViewController.h"
#include "engine/content/Templates.h"
#include "engine/ui/CanvasGroup.h"

// The radial menu: around a thing it shows what can be done with it, a button for each slot. A slot with several
// actions opens a list. The header names the thing; a click on it opens the hint book, or gives the thing a name.
class ContextMenuUIController : public engine::Component
{
public:
    using Chosen = std::function<void(const ActionContext&)>;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    // Opens or refreshes the menu at a point of the screen, in pixels; closes it when there is nothing to show.
    void Show(
        const SelectionTarget& target, ContextController& context, engine::Vector2 screenPosition, Chosen callback);
    void Hide();
    bool isOpen() const { return open; }
    ContextController* current_context() const { return context; } // of the last Show

    // While a finger drags from where the menu was opened: lights up the slot it points at, and runs it when let go.
    enum class Drag
    {
        Goes,
        Ends
    };
    void TriggerByVector(engine::Vector2 pixels, Drag drag);

    bool HasActiveSubMenu() const { return submenu->activeAndEnabled(); }
    void TryToActivateSubMenu(Interaction::InputAction input);
    void ShowListUI(Interaction::InputAction slot);             // when there are several actions
    void ShowPortalDestinations(Interaction::InputAction slot); // when there are any

    // The player wants to give the thing that is shown a name.
    engine::Event<const SelectionTarget&> namingRequested;
    engine::Event<> closed;

private:
    static constexpr float shortestDrag = 100; // pixels, and fewer where the menu is small

    std::string Title(IObject* object) const;
    void Place(engine::Vector2 screenPosition);
    void ShowHeader(const SelectionTarget& target);
    bool ConfigureButton(ActionSlot slot);
    ActionButton& ButtonOf(ActionSlot slot) const { return *slots[size_t(slot)]; }
    static std::optional<ActionSlot> SlotInDirection(engine::Vector2 direction);
    void OpenList(const ActionButton& at, const std::vector<ActionContext>& actions);
    void TriggerAction(const ActionContext& action);
    void Fade(float from, float to, double seconds, engine::Ease ease, std::function<void()> done = {});

    // Of the template
    engine::Ref<engine::Button> header, reportButton;
    engine::Ref<engine::Text> nameLabel;
    engine::Ref<engine::SceneObject> helpIcon, namingIcon;
    std::array<engine::Ref<ActionButton>, 5> slots; // by ActionSlot
    engine::Ref<ActionPopupController> submenu;
    engine::Ref<SelfDetailStatsViewController> selfDetails;
    engine::Ref<engine::CanvasGroup> group;
    engine::Asset<ActionIcons> icons;
    float roomAtRight = 84; // for the buttons at the edge of the screen

    ContextController* context = nullptr;
    SelectionTarget subject; // whatever the pointer is on meanwhile
    Chosen chosen;
    bool open = false;
    engine::Vector2 aside{0, 0}; // from the menu's middle to where it was opened, in pixels
    std::array<engine::Connection, 5> clicks;
    engine::Connection headerClick, reportClick;
};
