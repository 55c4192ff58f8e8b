#pragma once

#include "client/head/HeadService.h"
#include "client/lobby/LobbyPanels.h"
#include "client/lobby/experiences/MortalLevelInfoController.h"
#include "client/lobby/experiences/SkillInfoController.h"

class ILobby;

// What the account has gained over all its lives: skills with all they can make, medals, amulets and a name. The
// levels can be raised here. Opened by the lobby: template "lobby/Experiences".
class LifeExperiencesController : public engine::Component, public virtual IExperiencesPanel
{
public:
    void Show() override;

    // --- Upgrades, in Upgrades.cpp. They ask first, and say what it costs.
    void ShowUpgradeSkillMenu(const SkillInfo& skill);
    void ShowUpgradeMortalLevelMenu(const MortalLevelInfo& mortalLevel);
    static std::string PrintCostString(const Data::GeneralCurrency& medalCost, int soulPointCost);

    // --- The account's name, which is chosen once, in AccountName.cpp
    void OnSetAccountNameClicked() { AskForAccountName(nullptr); }

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    using Done = std::function<void()>;

    void LoadAgain();
    engine::Routine FetchStatistics();
    void Tell(const std::string& text); // in place of the skills
    void UpdateContents(const Statistics& stats);
    void ShowAccount();
    void ShowMedals(const Data::GeneralCurrency& medals);
    void ShowAmulets(const Data::GeneralCurrency& amulets);
    void ShowSubscription(const std::optional<SubscriptionInfo>& subscription);
    void OpenSpiritFragments();
    void OpenSubscriptions();

    void ConfirmUpgrade(const std::string& title, const UpgradeWithMedalOptionDTO& offer, Done perform);
    void OfferSpiritFragments(const UpgradeWithMedalOptionDTO& offer, Done perform);
    engine::Routine Upgrade(Asking<Statistics> request, std::function<std::string()> praise);

    void UpdateAccountName(const std::string& name);
    engine::Routine SetAccountName(std::string name);
    void AskForAccountName(const char* complaint);

    engine::Ref<engine::Text> lives, karma, subscriptionText;
    engine::Ref<engine::Text> accountNameValue;
    engine::Ref<engine::Button> setNameButton;
    std::array<engine::Ref<engine::Text>, 3> medalTexts, amuletTexts; // survival, prosperity, culture
    engine::Ref<engine::Text> soulPointText;
    engine::Ref<engine::SceneObject> loading;
    engine::Ref<engine::Text> loadingText;
    engine::Ref<engine::SceneObject> skillsAndProductsRoot;
    engine::Ref<SkillInfoController> skillTemplate;
    engine::Ref<MortalLevelInfoController> mortalLevelRow;

    ILobby* lobby = nullptr;
    SkillCatalogue catalogue;
    std::vector<engine::Ref<SkillInfoController>> rows;
    int mortalLevel = 0;
    bool loaded = false;
};
