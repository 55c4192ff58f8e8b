/*
 * Leads an upgrade from the click to the praise. The two menus build a title, a request and a
 * praise function, and ConfirmUpgrade asks the player with the price. If medals are missing,
 * OfferSpiritFragments asks a second time with the mixed price or points to the shop. Upgrade then
 * waits for the head server's answer, shows the new statistics and praises the player if the level
 * has really risen.
 */
#include "client/core/text/CultureManager.h"
#include "client/head/UserAccountManager.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/kit/widgets/TextIcons.h"
#include "client/lobby/AskPlayer.h"
#include "client/lobby/experiences/LifeExperiencesController.h"

using Tr = CultureManager::Tr;

void LifeExperiencesController::ShowUpgradeSkillMenu(const SkillInfo& skill)
{
    if (!skill.upgrade)
        return;
    auto title = CultureManager::Format(
        Tr::ui("Upgrade {0:skill name} to level {1:new level}?"), skill.skillName, int64_t(skill.level) + 1);
    // Runs after the contents are updated, when the skill passed in may have been replaced, so it
    // holds copies of name, type and old level. It finds the row again by type and returns an
    // empty text if the level hasn't risen.
    auto praise = [this, name = skill.skillName, type = skill.type, old = skill.level]() -> std::string
    {
        for (auto& row : rows)
            if (row->skillInfo().type == type && row->skillInfo().level > old)
                return CultureManager::Format(
                    Tr::ui("You have successfully upgraded {0:skill name} to level {1:skill level}"), name,
                    row->skillInfo().level);
        return "";
    };
    // The request is made inside the function, so nothing is sent before the player agrees.
    ConfirmUpgrade(title, *skill.upgrade,
        [this, type = int(skill.type), praise]
        { lobby->Start(Upgrade(HeadService::UpgradePlayerSkill(type), praise)); });
}

void LifeExperiencesController::ShowUpgradeMortalLevelMenu(const MortalLevelInfo& info)
{
    if (!info.upgrade)
        return;
    auto title =
        CultureManager::Format(Tr::ui("Upgrade your mortal mastery to level {0:new level}?"), int64_t(info.level) + 1);
    auto praise = [this, old = info.level]() -> std::string
    {
        if (mortalLevel <= old)
            return "";
        return CultureManager::Format(
            Tr::ui("You have successfully upgraded your mortal mastery to level {0}"), mortalLevel);
    };
    ConfirmUpgrade(title, *info.upgrade,
        [this, praise] { lobby->Start(Upgrade(HeadService::UpgradePlayerMortalLevel(), praise)); });
}

void LifeExperiencesController::ConfirmUpgrade(
    const std::string& title, const UpgradeWithMedalOptionDTO& offer, Done perform)
{
    // PrintCostString leaves out zero amounts and would give an empty text here, so a free upgrade
    // gets its own word.
    const bool isFree = offer.upgradeCost == Data::GeneralCurrency::zero;
    std::string cost = CultureManager::Format(
        Tr::ui("Cost: {0:cost in tokens}"), isFree ? Tr::ui("Free") : PrintCostString(offer.upgradeCost, 0));
    AskPlayer(*lobby, title + "\n" + cost, "OK",
        [this, offer, perform = std::move(perform)]
        {
            // Extra soul points in the offer mean that the medals don't suffice. The first
            // question named the full price, so the player has to agree to the other one too.
            if (offer.extraSoulPoints == 0)
                perform();
            else
                OfferSpiritFragments(offer, perform);
        });
}

// They make up for the medals that are missing.
void LifeExperiencesController::OfferSpiritFragments(const UpgradeWithMedalOptionDTO& offer, Done perform)
{
    std::string text =
        Tr::ui("You are lacking some tokens, but you can use spirit fragments to make up for the missing "
               "tokens.") +
        "\n" +
        CultureManager::Format(
            Tr::ui("Use: {0:new cost} instead?"), PrintCostString(offer.reducedCost, offer.extraSoulPoints));
    // With enough soul points, OK performs the upgrade. Otherwise the button leads to the shop and
    // perform is dropped, so the player has to start the upgrade again.
    if (UserAccountManager::Current().soulPoints() >= offer.extraSoulPoints)
        return AskPlayer(*lobby, text, "OK", std::move(perform));
    text += "\n" + Tr::ui("You do not have enough spirit fragments, so you may want to visit the shop.");
    AskPlayer(*lobby, text, "Visit Shop", [this] { OpenSpiritFragments(); });
}

std::string LifeExperiencesController::PrintCostString(const Data::GeneralCurrency& medalCost, int soulPointCost)
{
    std::vector<std::pair<int, int>> costs; // amount and kind, the largest first
    for (int kind = 0; kind < 3; kind++)
        if (int amount = medalCost.GetValue(Data::CurrencyCategory(kind)); amount > 0)
            costs.emplace_back(amount, kind);
    // Amounts of 5, 0 and 12 for kinds 0, 1 and 2 print as 12 of kind 2 + 5 of kind 0. Equal
    // amounts stay in the order of their kinds, and soul points follow at the end.
    std::stable_sort(costs.begin(), costs.end(), [](auto& x, auto& y) { return x.first > y.first; });

    std::vector<std::string> parts;
    for (auto [amount, kind] : costs)
        parts.push_back(fmt::format("{} {}", TextIcons::PrintCurrencySprite(kind, 10), amount));
    if (soulPointCost > 0)
        parts.push_back(fmt::format("{} {}", TextIcons::PrintSoulPointSprite(12), soulPointCost));
    return fmt::format("{}", fmt::join(parts, " + "));
}

engine::Routine LifeExperiencesController::Upgrade(Asking<Statistics> request, std::function<std::string()> praise)
{
    const auto stats = co_await lobby->Wait(std::move(request), 60);
    if (!stats)
    {
        LoadAgain(); // what was offered may be gone
        co_return lobby->Tell(stats.reason());
    }
    UpdateContents(*stats);
    // The praise compares the rows or mortalLevel with the old level, so it must come after
    // UpdateContents.
    if (std::string text = praise(); !text.empty())
        lobby->popUpController().Show(text, Tr::ui("OK"), "", {});
}
