/*
 * Names objects by number and declares the rules for using, picking and emptying them. The
 * functions come in pairs: a yes-or-no question, then a lookup that is meant for a yes. They are
 * static and keep no state, so a caller applies the results itself.
 */
#pragma once

#include "engine/base/Standard.h"

// Things by their numbers. Empty: nothing is left.
enum class GameItem
{
    // The numbers are written out, so names can be added or reordered without shifting the others.
    Empty = 0,
    GooseberryBush = 30,
    Gooseberry = 31,
    BigHardRock = 32,
    Stone = 33,
    SharpStone = 34,
    SeedingWildCarrot = 36,
    DugWildCarrot = 39,
    WildCarrot = 40,
    TuleReeds = 121,
    TuleStumps = 122,
    HarvestedTule = 123,
    ReedBundle = 124,
    Backpack = 198,
    DeepTilledRow = 213,
    Straw = 227,
    ClayBowl = 235,
    Basket = 292,
    BasketOfSoil = 336,
    BowlOfWater = 382,
    CarrotSeedHead = 395,
    DryPlantedCarrots = 396,
    WetPlantedCarrots = 399,
    CarrotRow = 400,
    Carrot = 402,
    WildCarrotPlant = 404,
    DomesticSheep = 575,
    SealskinCoat = 712,
    BarrelCactus = 761,
    FruitingBarrelCactus = 763,
    CactusFruit = 768,
    Burdock = 804,
    WildOnionPlant = 805,
    DugBurdock = 806,
    BurdockRoot = 807,
    WildOnion = 808,
    FertileSoilPile = 1101,
    BeaglePuppy = 1645,
    PoodlePuppy = 1649,
    Beagle = 1660,
    Poodle = 1662,
    TuleStumpsWithBasket = 1927,
    BananaTree = 2142,
    Banana = 2143,
};

enum class SkinTone
{
    // Here the values serve only as keys of the display ids.
    Light,
    Medium,
    Dark,
    Darkest,
    Asian,
    Ketto,
};
enum class HumanGender
{
    Male,
    Female,
};

// What becomes of a few things when they are used, picked or emptied. Who asks for what isn't in a table gets a
// std::out_of_range.
struct GameItemHelpers
{
    static int GetDisplayIdFromGenderAndSkinTone(HumanGender gender, SkinTone skinTone);
    static int GetClothingSlotIndexForItem(GameItem item);
    static int GetFoodStoreAddition(GameItem item);
    // Takes any item and never throws.
    static bool MidPointOffset(GameItem item);

    // These three describe the same pairing: BasketOfSoil is a Basket with a FertileSoilPile, and
    // the pile leads back to the BasketOfSoil.
    static GameItem GetEmptyContainer(GameItem full);
    static GameItem GetContentFromFullContainer(GameItem full);
    static GameItem GetFullContainerFromFillingGameItem(GameItem content);

    static GameItem GetItemFromPlant(GameItem plant);
    static bool PickedPlantShouldTransform(GameItem plant);
    static bool PickedPlantShouldDisappear(GameItem plant);
    // Can return Empty, which means that the plant is gone, not that it is unknown.
    static GameItem PickedPlantTransform(GameItem plant);

    // Tool and target are asked about separately, since one may change without the other: a
    // SharpStone stays as it is when it turns Burdock into DugBurdock.
    static bool ShouldTransformTool(GameItem held, GameItem target); // the held one must be a tool
    static GameItem GetToolTransformation(GameItem held, GameItem target);
    static bool ShouldTransformTarget(GameItem held, GameItem target);
    static GameItem GetToolTargetTransformation(GameItem held, GameItem target);

    static bool PickedUpObjectShouldTransform(GameItem item);
    static GameItem PickedUpObjectTransform(GameItem item);
    // Independent of the transform above: DugBurdock becomes a BurdockRoot but leaves nothing
    // behind.
    static bool PickedUpObjectShouldLeaveObject(GameItem item);
    static GameItem PickedUpObjectGroundTransform(GameItem item);
};
