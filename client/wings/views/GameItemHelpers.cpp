/*
 * Answers what things turn into from constant tables. Functions that return a result look it up
 * with `at`, which throws for a missing key; the yes-or-no ones mostly test for the key first.
 * Some facts are spread over two tables, such as what a tool and its target become, or what is
 * picked up and what stays behind, so a new entry often needs its counterpart.
 */
#include "client/wings/views/GameItemHelpers.h"

using enum GameItem;
using Items = std::map<GameItem, GameItem>;
using Numbers = std::map<GameItem, int>;

static const Numbers clothingSlots{{SealskinCoat, 1}, {Backpack, 5}};
static const Numbers foodValues{
    {Gooseberry, 3}, {BurdockRoot, 7}, {Carrot, 5}, {CactusFruit, 8}, {WildCarrot, 5}, {WildOnion, 4}};
// By held tool, then by target. An empty inner table marks a tool that never changes itself:
// SharpStone has to be listed, or asking about it would throw instead of giving false.
static const std::map<GameItem, Items> newTools{{Stone, {{BigHardRock, SharpStone}}}, {SharpStone, {}},
    {ReedBundle, {{ReedBundle, Empty}, {HarvestedTule, Empty}}}, {CarrotSeedHead, {{DeepTilledRow, Empty}}},
    {BowlOfWater, {{DryPlantedCarrots, ClayBowl}}}};
// The same tools as above must be listed here. A CarrotSeedHead on a DeepTilledRow makes
// DryPlantedCarrots and is used up; a BowlOfWater then makes them WetPlantedCarrots and leaves a
// ClayBowl.
static const std::map<GameItem, Items> newTargets{
    {SharpStone, {{TuleReeds, HarvestedTule}, {Burdock, DugBurdock}, {WildCarrotPlant, DugWildCarrot},
                     {SeedingWildCarrot, DugWildCarrot}}},
    {Stone, {}}, {ReedBundle, {{ReedBundle, Basket}, {HarvestedTule, TuleStumpsWithBasket}}},
    {CarrotSeedHead, {{DeepTilledRow, DryPlantedCarrots}}}, {BowlOfWater, {{DryPlantedCarrots, WetPlantedCarrots}}}};
static const std::map<std::pair<SkinTone, HumanGender>, int> displayIds{{{SkinTone::Light, HumanGender::Female}, 1628},
    {{SkinTone::Medium, HumanGender::Female}, 19}, {{SkinTone::Medium, HumanGender::Male}, 347},
    {{SkinTone::Dark, HumanGender::Female}, 351}, {{SkinTone::Dark, HumanGender::Male}, 354},
    {{SkinTone::Darkest, HumanGender::Male}, 1629}, {{SkinTone::Asian, HumanGender::Female}, 10046},
    {{SkinTone::Ketto, HumanGender::Male}, 10045}};
static const Items plantContents{{GooseberryBush, Gooseberry}, {WildOnionPlant, WildOnion}, {BananaTree, Banana},
    {FruitingBarrelCactus, CactusFruit}, {SeedingWildCarrot, CarrotSeedHead}, {DugBurdock, BurdockRoot}};
// What is left of a plant after picking, with Empty for nothing. GooseberryBush and BananaTree
// have contents above but no entry here, as picking doesn't change them.
static const Items pickedPlants{{FruitingBarrelCactus, BarrelCactus}, {WildOnionPlant, Empty},
    {SeedingWildCarrot, WildCarrotPlant}, {DugBurdock, Empty}};
static const Items pickedUp{{DugBurdock, BurdockRoot}, {DugWildCarrot, WildCarrot}, {WildOnionPlant, WildOnion},
    {HarvestedTule, ReedBundle}, {TuleStumpsWithBasket, Basket}};
// Both keys are also in `pickedUp`: lifting HarvestedTule gives a ReedBundle and leaves
// TuleStumps.
static const Items leftOnGround{{HarvestedTule, TuleStumps}, {TuleStumpsWithBasket, TuleStumps}};

int GameItemHelpers::GetDisplayIdFromGenderAndSkinTone(HumanGender gender, SkinTone skinTone)
{
    // The key has the skin tone first, the reverse of the parameters. Not every pair has an entry;
    // Light with Male throws.
    return displayIds.at({skinTone, gender});
}
int GameItemHelpers::GetClothingSlotIndexForItem(GameItem item) { return clothingSlots.at(item); }
int GameItemHelpers::GetFoodStoreAddition(GameItem item) { return foodValues.at(item); }
bool GameItemHelpers::MidPointOffset(GameItem item)
{
    return item == BananaTree || item == FruitingBarrelCactus || item == TuleReeds;
}

GameItem GameItemHelpers::GetEmptyContainer(GameItem full) { return Items{{BasketOfSoil, Basket}}.at(full); }
GameItem GameItemHelpers::GetContentFromFullContainer(GameItem full)
{
    // The map lives only for this call, but the item is returned by value.
    return Items{{BasketOfSoil, FertileSoilPile}}.at(full);
}
GameItem GameItemHelpers::GetFullContainerFromFillingGameItem(GameItem content)
{
    return Items{{FertileSoilPile, BasketOfSoil}}.at(content);
}

GameItem GameItemHelpers::GetItemFromPlant(GameItem plant) { return plantContents.at(plant); }
// Also true for plants that become Empty, so PickedPlantShouldDisappear has to be asked as well to
// tell the two cases apart.
bool GameItemHelpers::PickedPlantShouldTransform(GameItem plant) { return pickedPlants.contains(plant); }
bool GameItemHelpers::PickedPlantShouldDisappear(GameItem plant)
{
    // Uses find so that a plant without an entry gives false and doesn't throw.
    auto found = pickedPlants.find(plant);
    return found != pickedPlants.end() && found->second == Empty;
}
GameItem GameItemHelpers::PickedPlantTransform(GameItem plant) { return pickedPlants.at(plant); }

// Throws if `held` is no listed tool; a listed tool with an unlisted target gives false.
bool GameItemHelpers::ShouldTransformTool(GameItem held, GameItem target) { return newTools.at(held).contains(target); }
GameItem GameItemHelpers::GetToolTransformation(GameItem held, GameItem target) { return newTools.at(held).at(target); }
bool GameItemHelpers::ShouldTransformTarget(GameItem held, GameItem target)
{
    return newTargets.at(held).contains(target);
}
GameItem GameItemHelpers::GetToolTargetTransformation(GameItem held, GameItem target)
{
    return newTargets.at(held).at(target);
}

bool GameItemHelpers::PickedUpObjectShouldTransform(GameItem item) { return pickedUp.contains(item); }
GameItem GameItemHelpers::PickedUpObjectTransform(GameItem item) { return pickedUp.at(item); }
bool GameItemHelpers::PickedUpObjectShouldLeaveObject(GameItem item) { return leftOnGround.contains(item); }
GameItem GameItemHelpers::PickedUpObjectGroundTransform(GameItem item) { return leftOnGround.at(item); }
