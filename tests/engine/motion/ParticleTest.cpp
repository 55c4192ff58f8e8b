/*
 * Runs a particle emitter frame by frame and counts its particles and the two events it raises.
 * The fixture listens from the start, so each test can compare the totals of stopped and arrived.
 */
#include "engine/motion/ParticleEmitter.h"
#include "engine/scene/Runtime.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

struct Particles : testing::Test
{
    Runtime runtime;
    SceneObject& object = NewObject("emitter");
    ParticleEmitter& emitter = object.Add<ParticleEmitter>();
    int stopped = 0, arrived = 0;
    Connection stops = emitter.stopped.Add([this] { stopped++; });
    Connection arrivals = emitter.arrived.Add([this] { arrived++; });

    void Frames(int count, double seconds = 0.05)
    {
        for (int i = 0; i < count; i++)
            runtime.Frame(seconds);
    }
};

} // namespace

TEST_F(Particles, FlyToTheirTargetAndReportTheEnd)
{
    SceneObject& depot = NewObject("depot");
    depot.position({5, 5, 0});
    emitter.target = &depot;
    emitter.loop = false;
    emitter.rate = 20;
    emitter.duration = 1.5f;
    // 20 a second for 1.5 s make 30 particles, which is also the limit.
    emitter.limit = 30;
    emitter.speed = {3, 6};
    emitter.life = {0.5f, 0.8f};
    emitter.Play();
    Frames(20);
    EXPECT_TRUE(emitter.playing());
    EXPECT_GT(arrived, 0);
    EXPECT_EQ(stopped, 0);
    // The total is now 3 s, more than the 1.5 s of emission and the longest life of 0.8 s
    // together.
    Frames(40);
    EXPECT_EQ(arrived, 30);
    EXPECT_EQ(stopped, 1);
    EXPECT_FALSE(emitter.playing());
    EXPECT_TRUE(emitter.particles().empty());
}

TEST_F(Particles, AreSetFreeByHandWhileEmissionIsOff)
{
    emitter.emission = false;
    emitter.speed = {0, 0};
    Frames(10);
    EXPECT_TRUE(emitter.particles().empty());
    emitter.space = ParticleSpace::Local;
    object.position({10, 0, 0});
    emitter.Emit({11, 2, 0}, {0.3f, 0, 0}, 0.4f);
    Frames(1, 0.5);
    ASSERT_EQ(emitter.particles().size(), 1u);
    // In local space the emitter's place is taken off: 11 - 10 is 1, and half a second at 0.3 adds
    // 0.15.
    EXPECT_NEAR(emitter.particles()[0].position.x, 1.15f, 1e-5);
    Frames(1, 0.6);
    EXPECT_TRUE(emitter.particles().empty());
    EXPECT_EQ(stopped, 0); // it still plays
    object.active(false);
    EXPECT_FALSE(emitter.playing());
}

TEST_F(Particles, LookAlikeAtAMomentSoughtAndStandStill)
{
    emitter.limit = 4;
    emitter.Seek(0.5f);
    ASSERT_EQ(emitter.particles().size(), 4u);
    Vector3 place = emitter.particles()[0].position;
    // Seeking doesn't start the emitter, so frames leave the particles where they are, and seeking
    // the same moment again finds the same places.
    Frames(5);
    EXPECT_EQ(emitter.particles()[0].position, place);
    emitter.Seek(0.5f);
    EXPECT_EQ(emitter.particles()[0].position, place);
    emitter.Play();
    emitter.Stop();
    Frames(30);
    // Stop lets the particles that are left die out first, and the event comes once.
    EXPECT_EQ(stopped, 1);
}
