/*
 * Runs dialogs as routines that ask for a name and then pass it on. Ask picks the routine by its
 * target: the own character, another person, who counts as a child, or something that is no
 * person. All three use AskForName, which repeats until a name passes its checks or the player
 * gives up, leaving the name empty. Names for oneself and for places leave through the event,
 * while a child's goes straight to the session's commands.
 */
#include "client/hud/menu/NamingDialogs.h"

#include "client/core/text/CultureManager.h"
#include "client/hud/PCUIController.h"
#include "client/hud/speech/SpeechInput.h"
#include "client/interaction/GameUi.h"
#include "client/interaction/ISpeech.h"
#include "client/kit/filter/BadWordManager.h"
#include "client/objects/IGeoMarker.h"
#include "client/objects/ObjectUtils.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/GameSession.h"
#include "client/session/services/IGroupChatService.h"

using Game::PlayerAction;
using Game::Services::IGroupChatService;
using Tr = CultureManager::Tr;

// One number for the dialog's limit and for the texts that mention it, so that the two agree.
static constexpr int longestName = 12;

PopUpController& NamingDialogs::popUp() { return PCUIController::Current().popUp(); }

void NamingDialogs::Ask(const SelectionTarget& target)
{
    Game::GroupChat::MuteState muted;
    auto* chat = Game::ServiceLocator::Get<IGroupChatService>();
    if (chat && chat->isMuted(muted))
        return popUp().Show(SpeechInput::Print(muted), Tr::ui("OK"), "", {});
    // A request made while another is running is dropped, not queued.
    if (asking.running() || !target.object())
        return;
    auto* person = target.object()->As<HumanoidController>();
    asking = Start(!person ? AskForPlace(target) : person->isSelfPlayer() ? AskForPerson(target) : AskForChild(target));
}

// --- Who and what gets a name

// Who founds a family names it first.
engine::Routine NamingDialogs::AskForPerson(SelectionTarget target)
{
    auto* person = target.object()->As<HumanoidController>();
    // What is needed from person is read before the first wait; afterwards only target is tested,
    // as the pointer may no longer hold.
    const bool wantsName = person->givenName().empty();
    ActionContext action;
    action.actionEnum = PlayerAction::NameSelf;
    action.selection = target;
    if (person->familyName().empty() && person->allowNameFamily())
    {
        co_await AskForName(
            {Tr::ui("Decide a name for your family"), Tr::ui("Family name"), /*ofFamily*/ true}, action.familyName);
        // Giving up on the family name ends the whole request, so the given name isn't asked for
        // either.
        if (action.familyName.empty())
            co_return;
        // This action carries the given name as well if that is still to be asked for below.
        action.actionEnum = PlayerAction::NameFamily;
    }
    if (wantsName)
    {
        const std::string text =
            Tr::ui("Decide a name for yourself{0:new line} (max length: {1:max characters in name})");
        co_await AskForName({CultureManager::Format(text, "\n", longestName), Tr::ui("Your name")}, action.givenName);
        if (action.givenName.empty())
            co_return;
    }
    if (target) // it may have died meanwhile
        named(action);
}

// Who names a child says so.
engine::Routine NamingDialogs::AskForChild(SelectionTarget target)
{
    const std::string text = Tr::ui("Give the baby a name{0:new line} (max length: {1:max characters in name})");
    std::string name;
    co_await AskForName({CultureManager::Format(text, "\n", longestName), Tr::ui("Name")}, name);
    auto* self = Game::PlayerManager::Current().selfPlayer();
    // The child and the own character may both have gone during the wait, so both are tested after
    // it.
    if (name.empty() || !target || !self)
        co_return;
    auto& child = *target.object()->As<HumanoidController>();
    constexpr int nameOnly = -1;
    const std::string speech = CultureManager::Format(
        Tr::ui("I name you: {0:Child name}"), ObjectUtils::GetDisplayForPlayer(name, child.familyName(), nameOnly));
    GameUi<ISpeech>()->MakePlayerSayText(*self, speech);
    GameSession::Current().commands->PlayerNameChild(child.instanceId(), name, speech);
}

engine::Routine NamingDialogs::AskForPlace(SelectionTarget target)
{
    ActionContext action;
    action.actionEnum = PlayerAction::NameCairn;
    action.selection = target;
    const std::string text = Tr::ui("Give this Cairn a name{0:new line} (max length: {1:max characters in name})");
    co_await AskForName({CultureManager::Format(text, "\n", longestName), Tr::ui("Cairn name")}, action.description);
    if (!action.description.empty() && target)
        named(action);
}

// --- Asking

engine::Routine NamingDialogs::AskForName(Question question, std::string& name)
{
    while (true)
    {
        // Waited for in each round, so that the question doesn't replace a dialog that is already
        // open.
        co_await engine::Until([] { return !popUp().isShowing(); });
        auto answer = std::make_shared<std::optional<std::string>>(); // the dialog may outlive this
        popUp().Show({.text = question.text,
                         .acceptText = Tr::ui("OK"),
                         .rejectText = Tr::ui("Cancel"),
                         .inputPlaceHolderText = question.placeholder,
                         .characterLimit = longestName,
                         .blockBackground = true},
            [answer](IPopUp::Result result, const std::string& text)
            { *answer = result == IPopUp::Accepted ? text : ""; });
        // No value means there is no answer yet. An empty string means the player refused or
        // accepted an empty field, and either ends the asking.
        co_await engine::Until([answer] { return answer->has_value(); });
        if ((*answer)->empty())
            co_return;

        auto* chat = Game::ServiceLocator::Get<IGroupChatService>();
        // Only family names have to be unused, and this is tested only where there is a chat
        // service to ask.
        if (question.ofFamily && chat && chat->isFamilyNameExisting(**answer))
        {
            co_await ShowMessage(Tr::ui("That name is already in use"));
            continue;
        }
        // Shared with the callback, so a late answer still has somewhere to go if this routine has
        // ended.
        auto bad = std::make_shared<std::optional<bool>>();
        popUp().Show("...", "", "", {}, /*blockBackground*/ true);
        BadWordManager::Current().ContainsAsync(**answer, [bad](bool found) { *bad = found; });
        co_await engine::Until([bad] { return bad->has_value(); });
        popUp().Close();
        if (!**bad)
        {
            // The only place that writes name, which belongs to the calling routine; that one is
            // waiting here, so the reference holds.
            name = **answer;
            co_return;
        }
        co_await ShowMessage(Tr::ui("Contains sensitive language, please change"));
    }
}

// Ends only once no dialog is showing, so the question that follows doesn't cover the message.
engine::Routine NamingDialogs::ShowMessage(std::string text)
{
    popUp().Show(text, Tr::ui("OK"), "", {});
    co_await engine::Until([] { return !popUp().isShowing(); });
}
