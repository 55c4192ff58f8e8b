#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

// Gives a bite of food for the next life for each film that one watches.
class ExtraPlayBenefitsUIController : public engine::Component
{
public:
    enum EItem
    {
        None = 0,
        Carrot = 402,
        Onion = 808,
        Banana = 2143,
    };
    static constexpr std::array slots{Onion, Carrot, Banana};
    static inline std::vector<int> extraPlayBenefitItems; // earned, by slot, until the program ends; 0: not yet

    void Show(std::function<void()> proceedCb);
    static bool ShowAllowed();

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;

private:
    static size_t NextSlot();
    void OnPlayAdsClicked() { Start(WatchForFood()); }
    engine::Routine WatchForFood();
    engine::Routine WaitForAds();
    void RefreshStateFromGlobalSettings();

    engine::Ref<engine::Text> titleText, descriptionText, buttonDescriptionText;
    engine::Ref<engine::Button> playAdsButton, proceedButton;
    engine::Ref<engine::SceneObject> iconRoot; // a button for each slot
    engine::Connection proceed;
    engine::RoutineHandle polling;
};
