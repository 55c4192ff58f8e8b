/*
 * Plays films one after another on the extra food panel and checks that each fills the next free
 * place in the shared list of foods, until all three are earned and no film is offered.
 */
#include "client/kit/ads/AdManager.h"
#include "client/wings/lobby/ExtraPlayBenefitsUIController.h"
#include "tests/client/kit/KitFixture.h"

using namespace engine;
using Food = ExtraPlayBenefitsUIController;

TEST_F(KitTest, EachFilmEarnsTheNextBite)
{
    ComponentType::Register<Food>();
    Show(R"(<object name="panel"><ExtraPlayBenefitsUIController titleText="title" descriptionText="title"
            buttonDescriptionText="offer" playAdsButton="play" proceedButton="go" iconRoot="icons"/>
        <object name="title"><Text/></object><object name="offer"><Text/></object>
        <object name="play"><Button/></object><object name="go"><Button/></object>
        <object name="icons"><object name="1"><Button/></object><object name="2"><Button/></object><object name="3"><Button/></object></object>
        </object>)");
    auto& play = Get<Button>("panel/play");
    EXPECT_FALSE(play.interactable());

    AdUtils::instance = std::make_unique<TestAdManager>(); // it is noticed
    Food::extraPlayBenefitItems = {Food::Onion, Food::None};
    Frame();
    Frame();
    // The list starts with Onion and an empty place, which the first film turns into Carrot; the
    // second film appends Banana.
    for (auto& earned : {std::vector<int>{Food::Onion, Food::Carrot}, {Food::Onion, Food::Carrot, Food::Banana}})
    {
        ASSERT_TRUE(play.interactable());
        play.Click();
        Frame(43);
        Frame();
        EXPECT_EQ(Food::extraPlayBenefitItems, earned);
    }
    EXPECT_FALSE(play.interactable());
    EXPECT_TRUE(Get<Button>("panel/icons/3").interactable());
    // Both are static and would carry over into the tests that follow.
    Food::extraPlayBenefitItems.clear();
    AdUtils::instance = std::make_unique<NoAdManager>();
}
