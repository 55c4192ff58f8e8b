/*
 * Asks for thumbnails by name and checks when the answers come and what they show. What is a
 * single picture is answered within the call, while the rest is photographed on a stage over the
 * next frames and then kept. Each request belongs to somebody living and ends with its connection
 * or with that life.
 */
#include "client/objects/thumbnails/ThumbnailCreator.h"
#include "tests/client/objects/Scenery.h"

struct Thumbnails : Scenery
{
    engine::SceneObject& stage = engine::Copy(*templates.Get("PreviewStage"));
    std::unique_ptr<engine::Living> who = std::make_unique<engine::Living>();

    engine::Connection Ask(const std::string& name, std::vector<Thumbnail>& answers)
    {
        return IThumbnails::CurrentOrNone()->Get(Data::StringManager::StringId(name), *who,
            [&answers](const Thumbnail& taken) { answers.push_back(taken); });
    }
    // Counts in the whole scene, so a thing left on the stage after its photograph shows up here.
    size_t Things() { return runtime->sceneRoot().GetAllInChildren<InstancedObject>().size(); }
};

TEST_F(Thumbnails, WhatIsOnePictureIsThereAtOnceAndTheRestIsTakenOnce)
{
    std::vector<Thumbnail> bread, fire, nothing, unseen;
    auto first = Ask("bread", bread), second = Ask("campfire.burning", fire), third = Ask("no such thing", nothing);
    // The request is taken back before any frame runs, so it has to stay without an answer.
    Ask("chicken", unseen).Disconnect();
    ASSERT_EQ(bread.size(), 1);
    EXPECT_EQ(bread[0].picture, engine::Sprite::Find("objects/bread"));
    EXPECT_TRUE(fire.empty());

    for (int i = 0; i < 4; i++)
        runtime->Frame(0.02);
    ASSERT_EQ(fire.size(), 1);
    EXPECT_GT(fire[0].worldSize.y, 0.2f);
    // An unknown name is answered too, with an empty picture, so that whoever asks needn't wait
    // for ever.
    ASSERT_EQ(nothing.size(), 1);
    EXPECT_FALSE(nothing[0].picture);
    EXPECT_TRUE(unseen.empty());
    EXPECT_EQ(Things(), 0); // nobody is left on the stage

    auto again = Ask("campfire.burning", fire);
    ASSERT_EQ(fire.size(), 2);
    EXPECT_EQ(fire[1].picture, fire[0].picture);
}

TEST_F(Thumbnails, PeopleHaveTheirOwnHair)
{
    std::vector<Thumbnail> people;
    auto fair = Ask("man~0", people), dark = Ask("man~2", people);
    for (int i = 0; i < 4; i++)
        runtime->Frame(0.02);
    // Both are of one type and differ after the ~ only, so a kept picture mustn't be found by type
    // alone.
    ASSERT_EQ(people.size(), 2);
    EXPECT_NE(people[0].picture, people[1].picture);
}

// Whoever is destroyed keeps its connections until the frame ends, and can't be shown anything by then.
TEST_F(Thumbnails, WhoIsGoneGetsNone)
{
    std::vector<Thumbnail> fire;
    auto asked = Ask("campfire.burning", fire);
    who->EndLife();
    for (int i = 0; i < 4; i++)
        runtime->Frame(0.02);
    EXPECT_TRUE(fire.empty());
}

TEST_F(Thumbnails, APhotographShowsTheThingAlone)
{
    Put("tree_oak", {0, 0});
    std::vector<Thumbnail> horse;
    auto asked = Ask("horse", horse);
    runtime->Frame(0.02);
    runtime->Frame(0.02);
    ASSERT_EQ(horse.size(), 1);
    engine::Picture page = horse[0].picture.texture().Read();
    // Counts the nearly opaque pixels of the whole texture. More than 3000 means that there is a
    // horse; at 160 * 160 * 0.8 = 20480 or more, something behind it would be in the picture.
    int seen = int(std::ranges::count_if(page.pixels, [](auto& pixel) { return pixel.a > 200; }));
    EXPECT_GT(seen, 3000);
    EXPECT_LT(seen, 160 * 160 * 0.8);
}
