/*
 * Lets the player earn up to three bites of food by watching films, and shows what is earned. The
 * shared static list is the only state that counts: WatchForFood writes to it, and
 * RefreshStateFromGlobalSettings derives icons, button and text from it. While no film can be had,
 * WaitForAds waits and then refreshes again. Show has to be called to give the proceed button its
 * effect.
 */
#include "client/wings/lobby/ExtraPlayBenefitsUIController.h"

#include "client/core/text/CultureManager.h"
#include "client/kit/ads/AdManager.h"
#include "engine/base/Log.h"

using Tr = CultureManager::Tr;

void ExtraPlayBenefitsUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(titleText, descriptionText, buttonDescriptionText, playAdsButton, proceedButton, iconRoot));
}

void ExtraPlayBenefitsUIController::OnCreate()
{
    Listen(playAdsButton->clicked, &ExtraPlayBenefitsUIController::OnPlayAdsClicked);
}

void ExtraPlayBenefitsUIController::OnEnable()
{
    titleText->text(Tr::ui("Extra Food"));
    descriptionText->text(
        Tr::ui("You can earn extra food which will be used automatically when you are close to dying."));
    RefreshStateFromGlobalSettings();
}

void ExtraPlayBenefitsUIController::Show(std::function<void()> proceedCb)
{
    proceed = proceedButton->clicked.Add(
        [this, proceedCb = std::move(proceedCb)]
        {
            proceedCb();
            object().active(false);
        });
    object().active(true);
    // Refreshes here as well, so that the state is right even if the object was active before.
    RefreshStateFromGlobalSettings();
}

bool ExtraPlayBenefitsUIController::ShowAllowed() { return AdUtils::GetManager().isVideoAdAllowed(); }

size_t ExtraPlayBenefitsUIController::NextSlot()
{
    // The first gap, or the end of the list if there is none: an empty list gives 0, {808, 0,
    // 2143} gives 1, and a full one gives 3, which is slots.size().
    return size_t(std::ranges::find(extraPlayBenefitItems, int(None)) - extraPlayBenefitItems.begin());
}

static std::string NameOf(int item)
{
    using Food = ExtraPlayBenefitsUIController;
    // Whatever is neither onion nor carrot is called a banana, so a new kind of food needs a case
    // here.
    return Tr::ui(item == Food::Onion ? "an onion" : item == Food::Carrot ? "a carrot" : "a banana");
}

void ExtraPlayBenefitsUIController::RefreshStateFromGlobalSettings()
{
    auto& items = extraPlayBenefitItems;
    // The list grows only as food is earned, so an icon may have no entry yet and is then switched
    // off.
    for (size_t i = 0; i < iconRoot->children().size(); i++)
        iconRoot->children()[i]->Get<engine::Button>()->interactable(i < items.size() && items[i] != None);

    const size_t next = NextSlot();
    const bool available = AdUtils::GetManager().isVideoAdAvailable();
    playAdsButton->interactable(available && next < slots.size());
    // Missing films are reported first, even when all slots are full.
    if (!available)
        buttonDescriptionText->text(Tr::ui("No Ads Available"));
    else if (next < slots.size())
        buttonDescriptionText->text(
            CultureManager::Format(Tr::ui("Play a commercial to get {0} for your next game."), NameOf(slots[next])));
    else
        buttonDescriptionText->text(Tr::ui("Extra food is maxed out for your next game."));

    // Several events lead here, and each could otherwise leave another routine waiting.
    polling.Stop();
    if (!available)
        polling = Start(WaitForAds());
}

engine::Routine ExtraPlayBenefitsUIController::WaitForAds()
{
    co_await engine::Until([] { return AdUtils::GetManager().isVideoAdAvailable(); });
    RefreshStateFromGlobalSettings();
}

engine::Routine ExtraPlayBenefitsUIController::WatchForFood()
{
    const VideoAd film = VideoAd::Play();
    co_await film;
    // Looked up after the film, as the list may have changed while it ran.
    const size_t next = NextSlot();
    if (film.state() != VideoAd::State::Watched)
        engine::Log::Information("User cancelled ads video");
    else if (next < slots.size())
    {
        // Grows the list just far enough. The maximum keeps later entries when a gap is filled:
        // with size 3 and next 1 it stays at 3.
        extraPlayBenefitItems.resize(std::max(extraPlayBenefitItems.size(), next + 1));
        extraPlayBenefitItems[next] = slots[next];
    }
    RefreshStateFromGlobalSettings();
}
