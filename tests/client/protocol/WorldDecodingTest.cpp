/*
 * Sends server records through the decoder and checks the updates that come out: split names,
 * plain numbers, packed paths, characters and ground. Most tests fill a wire table, pass it to
 * Decoded and read the single update that is published after the commit; the rest expect decoding
 * to throw. Object names travel as 16-bit ids, which InstanceOf makes from the full name.
 */
#include "Records.h"

#include "client/contracts/IdentifierUtils.h"
#include "client/protocol/changes/HumanoidUpdate.h"
#include "client/protocol/changes/ObjectUpdates.h"
#include "client/protocol/changes/TerrainUpdate.h"
#include "engine/base/Log.h"

#include <gtest/gtest.h>

using namespace Protocol::Changes;
using namespace zell::servermsg;

TEST(InstanceUpdate, SplitsTheFullName)
{
    // The first dot ends the type and a second one ends the state, so "twice" is lost. A name
    // without a dot gets the state "default", while a dot with nothing after it leaves the state
    // empty.
    struct
    {
        std::string_view fullName, type, state;
    } cases[] = {
        {"torch.lit", "torch", "lit"},
        {"torch", "torch", "default"},
        {"torch.lit.twice", "torch", "lit"},
        {"torch.", "torch", ""},
    };
    for (auto& [fullName, type, state] : cases)
    {
        InstanceUpdate update(fullName, 1, 2);
        EXPECT_EQ(update.typeName, type) << fullName;
        EXPECT_EQ(update.stateName, state) << fullName;
    }
}

TEST(WorldDecoding, AnObjectKeepsItsValues)
{
    // The six numbers all differ, so two fields that were mixed up in decoding would show.
    GenericObjectT bush;
    bush.instance = InstanceOf("bush.ripe", 77, 12);
    bush.curr_count_as_source = 5;
    bush.curr_count_in_stack = 1;
    bush.durability = 90;
    bush.color_sequence = 0x21;
    auto update = Decoded().Only<GenericObjectUpdate>(bush);
    EXPECT_EQ(update.typeName, "bush");
    EXPECT_EQ(update.stateName, "ripe");
    EXPECT_EQ(update.instanceId, 77u);
    EXPECT_EQ(update.parentId, 12u);
    EXPECT_EQ(update.currCountAsSource, 5);
    EXPECT_EQ(update.currCountInStack, 1);
    EXPECT_EQ(update.durability, 90);
    EXPECT_EQ(update.colorSequence, 0x21u);
}

// The size counts the tiles including the start, so a path of 4 tiles needs 3 steps in the deltas.
static AnimalT Walker(uint16_t size, std::vector<uint8_t> deltas)
{
    AnimalT animal;
    animal.instance = InstanceOf("goat");
    animal.path = std::make_unique<zell::PathT>();
    animal.path->start = {10, 5};
    animal.path->size = size;
    animal.path->deltas = std::move(deltas);
    animal.path->stamp = 9;
    return animal;
}

TEST(WorldDecoding, APathBecomesTiles)
{
    // Each step takes three bits, lowest first, across byte borders. 0x53 and 0x01 make 0x153,
    // which reads as 3, 2, 5: the steps (1, 0), (0, 1) and (-1, 1) from (10, 5).
    auto update = Decoded().Only<AnimalUpdate>(Walker(4, {0x53, 0x01}));
    EXPECT_EQ(update.path, (std::vector<TilePosition>{{10, 5}, {11, 5}, {11, 6}, {10, 7}}));
    EXPECT_EQ(update.pathServerStamp, 9u);

    Decoded decoded;
    // Three steps need 9 bits and one byte has 8, so the third can't be read.
    EXPECT_THROW(decoded.Receive(Walker(4, {0x53})), std::exception) << "a step is missing";
    // A path holds at least its start, so a size of 0 is refused even with no deltas to read.
    EXPECT_THROW(decoded.Receive(Walker(0, {})), std::exception);
}

TEST(WorldDecoding, WhatSaysNothingOfAnObjectIsRefused)
{
    Decoded decoded;
    TribeAccessorT unnamed;
    unnamed.instance = schema::InstanceRecord{.nameId = 0xFFFF, .id = 1}.ToWire();
    EXPECT_THROW(decoded.Receive(unnamed), std::exception) << "a name that nobody knows";

    // Built by hand to get a table with no fields at all. The decoder has to notice that the
    // instance is absent before it reads a name or an id from it.
    flatbuffers::FlatBufferBuilder builder;
    schema::FinishServerMessage(builder, CreateGenericObject(builder));
    auto message = schema::OpenServerMessage(schema::Finished(builder));
    EXPECT_THROW(decoded.serializer.Deserialize(*message), std::exception) << "without an Instance";

    AreaOfSamplesT ground;
    ground.pos = {std::numeric_limits<int>::min(), 0};
    EXPECT_THROW(decoded.Receive(ground), std::exception) << "outside of the world";
    GenericObjectT stone;
    // A parent id can stand for a tile of the map instead of an object, so the limits of the world
    // are checked for it too.
    stone.instance = InstanceOf("stone", 1, IdentifierUtils::Encode({0, std::numeric_limits<int>::max()}));
    EXPECT_THROW(decoded.Receive(stone), std::exception);
}

TEST(WorldDecoding, ACharacterWithItsNamesAndTroubles)
{
    HumanoidT human;
    human.instance = InstanceOf("human.adult", 5);
    human.first_name = {'A', 'd', 'a'};
    human.said_text = {'h', 0xFF, 'i'}; // broken bytes are shown as such
    // 12 is no reason that the client knows. It costs this one field, which becomes None, and the
    // rest of the character still arrives.
    human.death_reason = zell::objdef::EDeathReason(12);
    human.wound_level = 2;
    human.body_heat = -40;
    human.debuffs.push_back(std::make_unique<DebuffT>());
    human.debuffs[0]->type = zell::objdef::EDebuff::old_age;
    human.buffs.push_back(std::make_unique<BuffT>());
    // The type is left at its default, which is decoded as RecentlyBandaged.
    human.buffs[0]->rank = 3;
    human.compass.push_back(std::make_unique<zell::servermsg::CompassInfoT>());
    human.compass[0]->pos = {3, -4};

    auto update = Decoded().Only<HumanoidUpdate>(human);
    EXPECT_EQ(update.givenName, "Ada");
    EXPECT_EQ(update.saidText, "h\uFFFDi");
    EXPECT_EQ(update.status.deathReason, HumanoidStatus::DeathReason::None) << "a reason from the future";
    EXPECT_EQ(update.status.bodyHeat, -40);
    ASSERT_EQ(update.status.debuffs.size(), 1u);
    EXPECT_EQ(update.status.debuffs[0].Type, HumanoidStatus::DebuffType::OldAge);
    ASSERT_EQ(update.status.buffs.size(), 1u);
    EXPECT_EQ(update.status.buffs[0].Type, Data::BuffType::RecentlyBandaged);
    EXPECT_EQ(update.status.buffs[0].Rank, 3);
    ASSERT_EQ(update.compass.size(), 1u);
    EXPECT_EQ(update.compass[0].pos, TilePosition(3, -4));

    // There is no value to fall back on for a buff, unlike the death reason above, so the whole
    // message is refused.
    human.buffs[0]->type = zell::objdef::EBuff(2);
    EXPECT_THROW(Decoded().Receive(human), std::exception) << "an unknown buff costs the message";
}

TEST(WorldDecoding, TwoZeroBytesLetAFamilyChooseItsName)
{
    // Exactly two zero bytes are the sign that the name may be chosen. One or three zeros aren't,
    // and neither is a name that is absent.
    struct
    {
        std::vector<uint8_t> lastName;
        bool mayChoose;
    } cases[] = {{{0, 0}, true}, {{}, false}, {{0}, false}, {{0, 0, 0}, false}, {{'L', 'i'}, false}};
    for (auto& [lastName, mayChoose] : cases)
    {
        HumanoidT human;
        human.instance = InstanceOf("human");
        human.last_name = lastName;
        auto update = Decoded().Only<HumanoidUpdate>(human);
        EXPECT_EQ(update.allowNameFamily, mayChoose) << lastName.size();
        // The two zero bytes are taken out of the name, which stays empty. Other zeros are no sign
        // and count as a name, so there it isn't empty.
        EXPECT_EQ(update.familyName.empty(), mayChoose || lastName.empty());
    }
}

TEST(WorldDecoding, TheGroundComesWithItsPalette)
{
    AreaOfSamplesT area;
    area.pos = {8, -16};
    area.size = {8, 8};
    area.samples.emplace_back(zell::data::BiomeId::snow, zell::math::Vec4f(0, 1, 0, 2), zell::math::Vec4f(3, 4, 5, 6));
    // 8 x 8 makes 64 and there are 128 indices, two for each; the update must hold as many as were
    // sent.
    area.indices.assign(128, 0);
    auto update = Decoded().Only<TerrainUpdate>(area);
    EXPECT_EQ(update.position, TilePosition(8, -16));
    ASSERT_EQ(update.samples.size(), 1u);
    EXPECT_EQ(update.samples[0], (Map::TerrainSample{zell::data::BiomeId::snow, {0, 1, 0, 2}, {3, 4, 5, 6}}));
    EXPECT_EQ(update.sparseIndices.size(), 128u);
}
