/*
 * Shows what the account has gathered over its lives: currencies, subscription, name, statistics,
 * skills and the mortal level. Account values are drawn once at creation and again on every change
 * the account manager reports. Statistics are fetched when the panel is shown and not yet loaded,
 * with retries until an answer settles it. They then update the account and the rows, which are
 * created once and reused. The flag loaded links Show, LoadAgain and the fetch.
 */
#include "client/lobby/experiences/LifeExperiencesController.h"

#include "client/core/text/CultureManager.h"
#include "client/head/UserAccountManager.h"
#include "client/lobby/ILobby.h"

using Data::CurrencyCategory;
using Tr = CultureManager::Tr;

void LifeExperiencesController::Describe(engine::Fields& fields)
{
    fields(NAMED(lives, karma, subscriptionText, accountNameValue, setNameButton));
    // The indices 0, 1 and 2 are also cast to CurrencyCategory when the values are read, so both
    // arrays have to keep the order survival, prosperity, culture.
    fields("survivalMedals", medalTexts[0]);
    fields("prosperityMedals", medalTexts[1]);
    fields("cultureMedals", medalTexts[2]);
    fields("survivalAmulets", amuletTexts[0]);
    fields("prosperityAmulets", amuletTexts[1]);
    fields("cultureAmulets", amuletTexts[2]);
    fields("soulPoints", soulPointText);
    fields(NAMED(loading, loadingText, skillsAndProductsRoot, skillTemplate, mortalLevelRow));
    fields.Operation("OnSetAccountNameClicked", &LifeExperiencesController::OnSetAccountNameClicked);
    fields.Operation("OpenSpiritFragments", &LifeExperiencesController::OpenSpiritFragments);
    fields.Operation("OpenSubscriptions", &LifeExperiencesController::OpenSubscriptions);
}

void LifeExperiencesController::OnCreate()
{
    // The lobby is looked up among the parents, so this panel has to sit below it in the scene;
    // the methods here use it without a check.
    lobby = object().GetInParents<ILobby>();
    catalogue = SkillCatalogue::LoadSkills();
    mortalLevelRow->Init(*this);
    ShowAccount();
}

void LifeExperiencesController::OpenSpiritFragments() { lobby->OnOpenStoreMenu(EProductType::soul_points); }
void LifeExperiencesController::OpenSubscriptions() { lobby->OnOpenStoreMenu(EProductType::subscription); }

// --- The account

void LifeExperiencesController::ShowAccount()
{
    auto& account = UserAccountManager::Current();
    // Serves both the first display and the listener; a negative amount leaves the field blank.
    auto showSoulPoints = [this](int value)
    { soulPointText->text(value < 0 ? "" : std::to_string(value)); }; // not known yet
    ShowMedals(account.medals());
    ShowAmulets(account.amulets());
    showSoulPoints(account.soulPoints());
    ShowSubscription(account.subscription());
    UpdateAccountName(account.accountName());
    Listen(account.onMedalsChanged, [this](const auto& medals) { ShowMedals(medals); });
    Listen(account.onAmuletsChanged, [this](const auto& amulets) { ShowAmulets(amulets); });
    Listen(account.onSoulPointsChanged, showSoulPoints);
    Listen(account.onSubscriptionChanged, [this](const auto& subscription) { ShowSubscription(subscription); });
    Listen(account.onAccountNameChanged, [this](const std::string& name) { UpdateAccountName(name); });
    Listen(account.onStatisticsTaken, // the number of who has no name
        [this](const Statistics&) { UpdateAccountName(UserAccountManager::Current().accountName()); });
}

void LifeExperiencesController::ShowMedals(const Data::GeneralCurrency& medals)
{
    for (int kind = 0; kind < 3; kind++)
        medalTexts[size_t(kind)]->text(std::to_string(medals.GetValue(CurrencyCategory(kind))));
}

void LifeExperiencesController::ShowAmulets(const Data::GeneralCurrency& amulets)
{
    constexpr const char* names[]{"Survival Amulets:", "Prosperity Amulets:", "Culture Amulets:"};
    for (int kind = 0; kind < 3; kind++)
        amuletTexts[size_t(kind)]->text(
            fmt::format("{} {}", Tr::ui(names[kind]), amulets.GetValue(CurrencyCategory(kind))));
}

void LifeExperiencesController::ShowSubscription(const std::optional<SubscriptionInfo>& subscription)
{
    // The running day counts as one of the remaining days: 1 reads "expires in less than a day",
    // and 5 reads "(active today + 4 days)".
    if (!subscription || subscription->expired())
        subscriptionText->text(Tr::ui("(not active)"));
    else if (subscription->remained_days == 1)
        subscriptionText->text(Tr::ui("expires in less than a day"));
    else
        subscriptionText->text(
            CultureManager::Format(Tr::ui("(active today + {0} days)"), subscription->remained_days - 1));
}

// --- Statistics

void LifeExperiencesController::Show()
{
    // A panel that is already open is left alone, which avoids starting a second fetch beside the
    // first.
    if (object().active())
        return;
    object().active(true);
    if (!loaded)
        Start(FetchStatistics());
}

void LifeExperiencesController::LoadAgain()
{
    // Does nothing if no statistics have been loaded yet. If the panel is closed, clearing the
    // flag is enough, as the next Show then fetches.
    if (std::exchange(loaded, false) && activeAndEnabled())
        Start(FetchStatistics());
}

void LifeExperiencesController::Tell(const std::string& text)
{
    loading->active(true);
    loadingText->text(text);
}

engine::Routine LifeExperiencesController::FetchStatistics()
{
    // Formatted with an empty value, so the labels stand without numbers until the statistics
    // arrive.
    lives->text(CultureManager::Format(Tr::ui("Lives: {0: lives}"), ""));
    karma->text(CultureManager::Format(Tr::ui("Karma score: {0: karma score}"), ""));
    Tell(Tr::ui("Loading ..."));
    while (!loaded)
    {
        const auto stats = co_await HeadService::GetPlayerStats(false);
        // A server version that is too high ends the loop as well, although nothing was loaded:
        // its message stays on the screen, and closing and reopening the panel does not ask again.
        // Other errors show their reason and lead to another try.
        loaded = stats || stats.error() == EHeadError::server_version_high;
        if (stats)
            UpdateContents(*stats);
        else
            Tell(Tr::ui(stats.reason("Loading ...")));
        co_await engine::Seconds(1); // errors may come back at once
    }
}

// After an upgrade the rows stay, as far as they are open.
void LifeExperiencesController::UpdateContents(const Statistics& stats)
{
    UserAccountManager::Current().UpdateFrom(stats);
    lives->text(CultureManager::Format(Tr::ui("Lives: {0: lives}"), stats.lives));
    karma->text(CultureManager::Format(Tr::ui("Karma score: {0: karma score}"), stats.karma));
    loading->active(false);

    // Settled before the loop, because the first row added would already make the list non-empty
    // and send the remaining skills down the update branch.
    const bool first = rows.empty();
    for (SkillInfo& skill : catalogue.CreateSkillGroups(stats))
        if (first)
        {
            rows.push_back(&engine::Copy(*skillTemplate, skillsAndProductsRoot.get()));
            rows.back()->Init(std::move(skill), *this);
        }
        else
            for (auto& row : rows)
                if (row->skillInfo().type == skill.type)
                {
                    // The loop has to end right after this, since skill has been moved from and
                    // its type must not be compared again. A skill whose type has no row is passed
                    // over.
                    row->UpdateInfo(std::move(skill));
                    break;
                }

    const MortalLevelInfo info(stats);
    mortalLevel = info.level;
    mortalLevelRow->object().active(true);
    mortalLevelRow->UpdateInfo(info);
}
