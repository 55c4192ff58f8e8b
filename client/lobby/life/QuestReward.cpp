/*
 * Asks in the popup, waits for the choice, then plays a film or counts down, and returns the
 * amount together with what the caller may do next.
 */
#include "client/lobby/life/QuestReward.h"

#include "client/core/text/CultureManager.h"
#include "client/kit/ads/AdManager.h"

using Tr = CultureManager::Tr;

engine::RoutineOf<QuestReward> QuestReward::AskToDouble(
    engine::Ref<WatchAdToDoubleSoulPointsPopupController> adPopup, int soulPoints)
{
    // Doubled in 64 bits and then capped: 1500000000 would become 3000000000 and is cut to
    // 2147483647.
    const int doubled = int(std::min<int64_t>(2 * int64_t(soulPoints), std::numeric_limits<int>::max()));
    const QuestReward usual{.soulPoints = soulPoints, .newQuest = false};

    adPopup->SetTitle(Tr::ui("Double Reward and Get a New Quest!"));
    adPopup->SetComment(CultureManager::Format(Tr::ui("get_free_sp_desc"), "\n"));
    adPopup->SetCancelText(Tr::ui("Skip"));
    adPopup->SetWatchAdText(Tr::ui("Claim"));
    adPopup->SetCloseButtonVisible(false);
    // Empty until the player has chosen. It is shared, because the popup may keep the two
    // functions longer than this routine runs.
    auto watches = std::make_shared<std::optional<bool>>();
    adPopup->ShowOption(
        soulPoints, doubled, [watches] { *watches = true; }, [watches] { *watches = false; });
    co_await engine::Until([watches] { return watches->has_value(); });
    if (!**watches)
        co_return usual;

    const VideoAd film = VideoAd::Play();
    if (film.state() == VideoAd::State::Playing)
    {
        adPopup->ShowWaiting();
        co_await film;
    }
    else
        for (int seconds = VideoAd::secondsToWait; seconds > 0; seconds--)
        {
            adPopup->ShowWaiting(seconds);
            co_await engine::Seconds(1);
        }
    adPopup->Close();
    // Asked after either way of waiting: a film that was broken off leaves the plain reward.
    if (film.state() == VideoAd::State::BrokenOff)
        co_return usual;
    co_return QuestReward{.soulPoints = doubled, .adWatched = true};
}
