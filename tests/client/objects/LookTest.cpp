/*
 * Checks the parts that decide how a thing looks: visibility by state and count, dye, selection,
 * fading, variants and waves. The fixture hangs parts below one stone and initializes them with
 * it; changes made to the stone must then reach them. Pure calculations are tested without a
 * scene, by calling them with fixed input.
 */
#include "client/objects/parts/LocalVariantController.h"
#include "client/objects/parts/ObjectPartColorController.h"
#include "client/objects/parts/ObjectPartVisibilityController.h"
#include "client/objects/parts/ObjectRenderer.h"
#include "client/objects/parts/ObjectStateController.h"
#include "client/objects/parts/PlaceSwitches.h"
#include "client/objects/parts/WaveSimulation.h"
#include "client/objects/things/GenericObjectController.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/RenderLayer.h"
#include "tests/client/objects/Island.h"

#include <gmock/gmock.h>

// A stone with parts added below it, which follow it from the next look through its parts on.
struct LookTest : testing::Test, Island
{
    // The lambda runs while the fixture is being built. That works because Island, a base class,
    // is already complete by then.
    GenericObjectController& stone = *[this]
    {
        Put("stone", 1, At(1, 1));
        return Find<GenericObjectController>(1);
    }();

    // Runs set before Initialize, so the part has its settings when it first meets the stone. Each
    // part gets an object of its own below the stone, which it can switch off without hiding the
    // stone.
    template <typename Part>
    Part& Add(const std::function<void(Part&)>& set = [](Part&) {})
    {
        Part& part = engine::NewObject("part", &stone.object()).Add<Part>();
        set(part);
        part.Initialize(stone);
        return part;
    }
};

TEST_F(LookTest, PartsShowThemselvesByStateAndCount)
{
    // The states are alternatives divided by semicolons, and one match is enough. The stone starts
    // in neither, so the part begins hidden.
    auto& sharp = Add<ObjectStateController>([](auto& part) { part.state = "blunt;sharp"; }).object();
    auto& third = Add<ObjectPartVisibilityController>(
        [](auto& part)
        {
            part.visibilityIndex = 3;
            part.visibilityMaxVal = 5;
        }).object();
    EXPECT_FALSE(sharp.active());
    stone.SetState("sharp");
    EXPECT_TRUE(sharp.active());
    std::string shown;
    for (int count = 1; count <= 5; count++)
    {
        stone.SetCurrCount(1, count);
        shown += third.active() ? '+' : '-';
    }
    // Shown from the index up to but not including the maximum: with 3 and 5 that means counts 3
    // and 4.
    EXPECT_EQ(shown, "--++-");
}

TEST_F(LookTest, RenderersFollowTheirView)
{
    auto& sprite = engine::NewObject("sprite", &stone.object()).Add<engine::SpriteRenderer>();
    auto& renderer = stone.object().Add<ObjectRenderer>();
    stone.SetColorSequence(1);
    stone.SetColorSequence(2); // what is dyed from the start is told by no event
    renderer.Initialize(stone);
    // The base coat of sequence 2, the later of the two. Initialize has to fetch it itself, having
    // missed both changes.
    EXPECT_NEAR(sprite.values().Get<engine::Vector4>("_BaseCoat").x, 0.72f, 1e-5);
    stone.selected(true);
    // The layer changes on the sprite's object below the stone, as that is what gets drawn.
    EXPECT_EQ(sprite.object().layer, engine::RenderLayer::Of("SelectedObjects"));
    stone.selected(false);

    // Taken away by a teleporter, it fades within a second and comes back.
    auto height = [&] { return sprite.values().Get<float>("_DissHeight", 2); };
    stone.StartTeleportAnimation(InstancedObject::TeleportPhase::FadeOut, true);
    runtime.Frame(0.5);
    EXPECT_NEAR(height(), -0.05f, 0.01f);
    // Makes 1.1 seconds in all, past the end of the fade: the height stops at -1 and goes no
    // further.
    runtime.Frame(0.6);
    EXPECT_FLOAT_EQ(height(), -1);
    stone.StartTeleportAnimation(InstancedObject::TeleportPhase::FadeIn, true);
    runtime.Frame(1.1);
    EXPECT_EQ(height(), 2) << "as usual";
    // With the fade over, the renderer switches itself off.
    EXPECT_FALSE(renderer.enabled());
}

TEST(LocalVariantController, ChoosesByWeight)
{
    std::vector<LocalVariantController::WeightedVariant> variants(3);
    // With 1 for each of the others the total is 4, so the variants take the ranges up to 0.25, up
    // to 0.5 and up to 1. That puts 0.3 in the second and both 0.6 and 0.99 in the third.
    variants[2].weight = 2;
    std::vector<size_t> chosen;
    for (float random : {0.f, 0.3f, 0.6f, 0.99f})
        chosen.push_back(LocalVariantController::Choose(variants, random));
    EXPECT_THAT(chosen, testing::ElementsAre(0, 1, 2, 2));
}

TEST(ObjectSwitchPosController, NeighboursDiffer)
{
    EXPECT_EQ(ObjectSwitchPosController::AlternativeAt({1, 1}), 0);
    // A negative coordinate must still give an index from 0 upwards.
    EXPECT_EQ(ObjectSwitchPosController::AlternativeAt({-1, 0}), 2);
}

TEST(ObjectPartColorController, MixturesInACount)
{
    ObjectPartColorController part;
    using engine::Color;
    Color sprite{0.5f, 0.5f, 0.5f, 1};
    EXPECT_EQ(part.ColorOf(0, sprite), sprite);
    // That is 0.36: the layers multiply the sprite's own colour. Without any layers the sprite
    // stays as it is.
    EXPECT_NEAR(part.ColorOf(2, sprite)->r, 0.5f * 0.9f * 0.8f, 1e-5) << "one black layer";
    part.applicationMode = ObjectPartColorController::SpriteType::OVERLAY_SPRITE;
    // As an overlay the part gives a colour of its own instead of tinting the sprite, and for this
    // count it has none to give.
    EXPECT_EQ(part.ColorOf(2, sprite), std::nullopt);
    EXPECT_NEAR(part.ColorOf(1, sprite)->a, 0.1f, 1e-5) << "one white layer";
}

TEST(WaveSimulation, FollowsTheWater)
{
    // Four equal waves towards the east, of length 4: at a quarter of it they are highest.
    engine::Vector3 wave = WaveSimulation::WaveAt({1, 7}, 0, {0.1f, 4, 1}, engine::Vector4(0.5f));
    // One wave rises by steepness times length over two pi, 0.1 * 4 / 6.2832 = 0.0637, and four of
    // them add up to 0.2546. The 7 in the position plays no part, because the waves run along x.
    EXPECT_NEAR(wave.y, 4 * 0.1f * 4 / 6.2831853f, 1e-5);
    // Water moves sideways with the cosine of the phase, which is zero at the crest.
    EXPECT_NEAR(wave.x, 0, 1e-5);
}
