/*
 * Plays the way from the entry scene into a session as a player would, by pressing named elements
 * and waiting for what they bring. Each test signs in, chooses a tribe and waits until the
 * character has joined. The join token of the selected server then tells by which right the player
 * came in: tutorial, membership or invitation.
 */
#include "tests/play/FrontTest.h"

#include "client/head/TribeSlotManager.h"
#include "engine/ui/InputField.h"

using testing::ElementsAre;

// From the first picture into a life.

TEST_F(FrontTest, AStrangerAgreesSignsInAndLives)
{
    Begin("somebody new");
    Press("click"); // not before agreeing
    client.Frames(1);
    EXPECT_EQ(client.scene(), "entry");
    SignIn();
    ASSERT_TRUE(UntilIn("tempLobby"));
    Press("play");
    Press("tribe_-1/play"); // the tutorial comes first
    ASSERT_TRUE(client.UntilJoined());
    EXPECT_THAT(client.scenes, ElementsAre("entry", "tempLobby", "game"));
    EXPECT_EQ(GameServerManager::Current().selected->joinToken, "tutorial_basics");
}

TEST_F(FrontTest, ASleepingTribeWakes)
{
    client.inRealTime = true; // the head server looks at the clock on the wall
    Begin();
    SignIn();
    Press("play");
    Press("owning");
    Press("tribe_2/play");
    ASSERT_TRUE(client.UntilJoined());
    EXPECT_EQ(GameServerManager::Current().selected->joinToken, "member");
}

TEST_F(FrontTest, AnInvitationLetsAGuestIn)
{
    Begin("somebody new");
    SignIn();
    Press("code");
    for (auto [code, answer] : {std::pair("NONE11", "无效"), std::pair("GUES22", "停用"), std::pair("GUES11", "访客")})
    {
        // Each search must be over and its button active again before the next code is typed.
        ASSERT_TRUE(client.Until([&] { return Find("line/code") && Find("find") && Find("find")->activeInTree(); }));
        client.program.runtime.sceneRoot().GetInChildren<engine::InputField>()->text(code);
        Press("find");
        // The answer is captured as a copy under its own name, because not every compiler lets a
        // lambda capture a structured binding by reference.
        EXPECT_TRUE(client.Until([&, answer = answer] { return Shows(answer); })) << code;
    }
    // Uses the answer still shown for the last code, so the one that lets the guest in must stay
    // at the end of the list.
    Press("answer/tribe/play");
    ASSERT_TRUE(client.UntilJoined());
    EXPECT_EQ(GameServerManager::Current().selected->joinToken, "guest");
    EXPECT_EQ(TribeSlotManager::Current().cachedGuestInvitationCode(), "GUES11");
}
