/*
 * Fills a row for one chat owner and keeps it current as that owner changes. Initialize stores the
 * owner and the line and subscribes to the owner's events, which lead to UpdateOwnerData or
 * UpdateTechNodeSelection. The buttons' handlers read the same stored owner. An empty line marks a
 * player's row, which shows the account in place of what was said.
 */
#include "client/panels/chat/PlayerChatContoller.h"

#include "client/core/text/CultureManager.h"
#include "client/hud/ITechnologyGraph.h"
#include "client/interaction/GameUi.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/panels/chat/BanPlayerUIController.h"
#include "client/services/IPlayerService.h"
#include "client/services/IReportSystem.h"

using Game::ServiceLocator;
using Game::Services::IPlayerService;

void PlayerChatContoller::Describe(engine::Fields& fields)
{
    fields(NAMED(avatar, firstName, text));
    fields.Optional(NAMED(roleIcon));
    fields(NAMED(roleIconConfig));
    fields.Optional(NAMED(button, techNodeSelectionButton));
    fields(NAMED(reportButton));
}

void PlayerChatContoller::OnCreate()
{
    // The handlers read shown at the click, so OnCreate does not need Initialize to have run
    // before it.
    if (button)
        Listen(button->clicked, [this] { BanPlayerUIController::Current().Show(*shown); });
    if (techNodeSelectionButton)
        Listen(
            techNodeSelectionButton->clicked, [this] { GameUi<ITechnologyGraph>()->Show(*shown->techNodeSelection); });
    Listen(reportButton->clicked, &PlayerChatContoller::Report);
}

void PlayerChatContoller::Initialize(const Owner& owner, const std::string& line)
{
    shown = owner;
    said = line;
    // A second call would add further subscriptions beside these, which is why a row is
    // initialized once.
    Listen(owner->onUpdated, [this](auto&) { UpdateOwnerData(); });
    Listen(owner->onRelationshipUpdated, [this](auto&) { UpdateOwnerData(); });
    Listen(owner->onTechNodeSelectionUpdated, [this](auto&) { UpdateTechNodeSelection(); });
    UpdateOwnerData();
    UpdateTechNodeSelection();
}

static EPlayerRole OwnRole()
{
    // Without a player service the viewer counts as a guest.
    auto* self = ServiceLocator::Get<IPlayerService>();
    return self ? self->role() : EPlayerRole::guest;
}

// Of the account, members see the name.
static std::string DescribeAccount(const Game::GroupChat::ChatOwner& owner)
{
    std::string account;
    // A smaller value is a higher role, so this admits members and everyone above them.
    if (OwnRole() <= EPlayerRole::member)
        account = fmt::format("[{}]", CultureManager::GetAccountName(owner.accountName, owner.accountId));
    // The space is put in only after an account: the result is "[name] (Muted)" or "(Muted)"
    // alone.
    if (owner.isMuted)
        account += (account.empty() ? "" : " ") + CultureManager::Tr::ui("(Muted)");
    return account;
}

void PlayerChatContoller::UpdateOwnerData()
{
    avatar->Show(*shown);
    firstName->text(shown->fullName() + (said.empty() ? "" : ":"));
    text->text(said.empty() ? DescribeAccount(*shown) : said);
    OnSelfOrChatOwnerRoleUpdated();
}

void PlayerChatContoller::OnSelfOrChatOwnerRoleUpdated()
{
    // The viewer must be at least an admin and also stand strictly above the row's player. An
    // admin can therefore act on a member, but not on another admin or on himself.
    if (button)
        button->interactable(OwnRole() <= EPlayerRole::admin && OwnRole() < shown->role);
    if (roleIcon)
    {
        const engine::Sprite icon = roleIconConfig->GetIcon(shown->role);
        roleIcon->sprite(icon);
        // A role for which the configuration gives no icon hides the image instead of leaving a
        // blank one.
        roleIcon->object().active(bool(icon));
    }
    auto* self = Game::PlayerManager::Current().selfPlayer();
    // One's own row offers no report. While there is no own player object yet, the button shows on
    // every row.
    reportButton->object().active(!self || self->instanceId() != shown->playerId);
}

void PlayerChatContoller::UpdateTechNodeSelection()
{
    // The click handler dereferences the selection without a test, so the button is there only
    // while a selection exists.
    if (techNodeSelectionButton)
        techNodeSelectionButton->object().active(shown->techNodeSelection != nullptr);
}

void PlayerChatContoller::Report()
{
    // From a player's row the line is empty, and the report then carries only the player.
    if (auto* reports = ServiceLocator::Get<Game::Report::IReportSystem>())
        reports->Report(shown->playerId, shown->firstName, shown->lastName, said);
}
