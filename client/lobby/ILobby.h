#pragma once

#include "client/head/HeadAnswer.h"
#include "client/head/TribeSlotManager.h"
#include "client/head/records/ShopRecords.h"
#include "engine/time/Routine.h"

class PickNamePopupController;
class PopUpController;

// What the lobby does for its panels; they know nothing else of it. A panel finds it above itself:
//     auto tribes = co_await lobby().Wait(HeadService::GetMemberTribeCandidates(), 10);
//     if (!tribes)
//         co_return lobby().Tell(tribes.reason());
// What a panel starts by itself ends when it is closed, and the request with it. What changes something goes on when
// the lobby starts it: lobby().Start(Quit()).
class ILobby
{
public:
    using Callback = std::function<void()>;
    using Tribe = TribeSlotManager::Tribe;
    virtual ~ILobby() = default;

    // --- Actions that the player waits for
    virtual engine::RoutineHandle Start(engine::Routine action) = 0; // ends with the lobby or with who wrote it
    // Runs the action behind a spinner that keeps clicks away, for so long at most. Only one at a time: while another
    // one runs, the answer is "busy", for which there is no reason to tell.
    template <typename Record>
    Asking<Record> Wait(Asking<Record> action, double seconds)
    {
        if (hasBlockingAction())
            co_return EHeadError::busy;
        std::shared_ptr<void> spinner = ShowSpinner();
        auto answer = co_await engine::Within(seconds, std::move(action));
        co_return answer ? std::move(*answer) : HeadAnswer<Record>(EHeadError::too_late);
    }
    Asking<> Wait(engine::Routine action, double seconds) { return Wait(Finish(std::move(action)), seconds); }

    virtual bool hasBlockingAction() const = 0;

    // --- Words with the player
    virtual PopUpController& popUpController() = 0; // the only one of the lobby
    virtual PickNamePopupController& pickNamePopup() = 0;
    // Closes what is asked at the moment and tells this; the key of a translated text.
    virtual void Tell(const std::string& term) = 0; // nothing, when it is empty

    // --- Panels, of which one is open at a time. See LobbyPanels.h
    virtual void HidePanels() = 0;
    virtual void OnStartLife() = 0; // the tribes to play in
    virtual void ShowTribe(const Tribe& tribe) = 0;
    virtual void BrowseMemberTribeCandidates() = 0;
    virtual void ViewTribesDetailsAndControl(const Tribe& tribe, bool fetchDetails) = 0;
    virtual void OnMyExperiences() = 0;
    virtual void OnViewQuests() = 0;
    virtual void OnOpenStoreMenu(EProductType section) = 0;
    virtual void OnSettings() = 0;

    // --- Playing
    // `option` is the join token: the role in the tribe, the part of the tutorial, a clan, or nothing. A guest's
    // invitation code is remembered for the next time.
    virtual void Play(const Tribe& tribe, const std::string& guestCode, const std::string& option) = 0;

    // --- The account and its tribes
    virtual void FetchLiteUserStats() = 0; // into UserAccountManager, until it succeeds
    // After each operation that answers with the list: shows the new one, or tells why there is none.
    virtual void OnRecvTribesData(const HeadAnswer<PlayerAwareTribesDTO>& data) = 0;

protected:
    virtual std::shared_ptr<void> ShowSpinner() = 0; // as long as somebody has it

private:
    static Asking<> Finish(engine::Routine action)
    {
        co_await std::move(action);
        co_return Success();
    }
};
