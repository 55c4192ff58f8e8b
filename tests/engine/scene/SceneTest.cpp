/*
 * Checks scene objects, components and the runtime's frame through a running text: the test
 * components append words to one global string, and most tests compare it with the exact sequence
 * they expect. Runtime::Frame drives starts, frame calls, delayed destruction and scene changes,
 * so an effect that belongs to a later frame is looked for only after that call. Reading the text
 * through Told also empties it, so each comparison covers just what happened since the last
 * reading; a reading left out shifts its words into the next one.
 */
#include "engine/base/Log.h"
#include "engine/scene/AuthoredEvent.h"
#include "engine/scene/Runtime.h"

#include <gmock/gmock.h>

using namespace engine;

namespace
{

// Global, so that words of different objects and of plain callbacks land in one sequence and their
// order can be compared. The fixture's constructor empties it before each test.
std::string story;

struct INamed
{
    virtual ~INamed() = default;
    virtual std::string Name() const = 0;
};

// Tells each of its life-cycle calls to the story.
struct Teller : Component, virtual INamed
{
    std::string label;
    Ref<Teller> friendly;
    Ref<INamed> anyone;
    std::vector<float> numbers;
    // These two differ in lifetime: atFrame is used up by the first frame that finds it, while
    // atDisable stays and runs at each disabling.
    std::function<void()> atFrame, atDisable;

    // The references are optional here, so a Teller with neither set brings no message about a
    // missing one. The operation makes Say callable by name from the text bound to an
    // AuthoredEvent.
    void Describe(Fields& fields) override
    {
        fields(NAMED(label));
        fields.Optional("friend", friendly);
        fields.Optional(NAMED(anyone));
        fields(NAMED(numbers));
        fields.Operation("Say", &Teller::Say);
    }
    std::string Name() const override { return label; }
    void Tell(const char* what) { story += label + what + " "; }
    void Say(const std::string& text) { story += label + ":" + text + " "; }

    void OnCreate() override { Tell("+"); }
    void OnEnable() override { Tell("on"); }
    void OnStart() override { Tell("start"); }
    void OnFrame() override
    {
        // The function is moved out before it runs, so it runs once even if it throws, and it may
        // set a new atFrame for the next frame without destroying itself.
        if (atFrame)
            std::exchange(atFrame, {})();
    }
    void OnDisable() override
    {
        Tell("off");
        if (atDisable)
            atDisable();
    }
    void OnDestroy() override { Tell("-"); }
};

// Inherits Say, so an object with a Teller and a LoudTeller has two components with the same
// operation and only the class name tells them apart.
struct LoudTeller : Teller
{
};

struct Bell : Component
{
    AuthoredEvent<int> rung;
    void Describe(Fields& fields) override { fields(NAMED(rung)); }
};

struct FrameTeller : Component
{
    void OnFrame() override { story += "frame "; }
    void OnAfterFrame() override { story += "after "; }
};
struct EarlyTeller : Component
{
    void OnFrame() override { story += "early "; }
};

struct SceneTest : testing::Test
{
    Runtime runtime;
    SceneTest() { story.clear(); }

    // A template: "a" with the children "b" and "c".
    std::unique_ptr<SceneObject> Family()
    {
        SceneObject& a = NewObject("a");
        // Inactive before the first Teller is added, so that the components are put together
        // without coming to life in the scene.
        a.active(false);
        for (const char* name : {"a", "b", "c"})
        {
            SceneObject& object = name == std::string("a") ? a : NewObject(name, &a);
            object.Add<Teller>().label = name;
        }
        // The result stands outside the scene: activating it below adds no words, which is why the
        // first test's text begins with the calls of its own Copy.
        auto copy = CopyApart(a);
        Destroy(&a);
        // Destroy leaves part of its work to the next frame. This frame finishes it, and the
        // clearing after it drops whatever the building has told.
        runtime.Frame(0);
        story.clear();
        copy->active(true);
        return copy;
    }
    std::string Told() { return std::exchange(story, {}); }
};

} // namespace

TEST_F(SceneTest, LifeCycleOfACopiedTree)
{
    auto family = Family();
    // Switched off in the template, so the copy's "c" gets no OnCreate until it is activated
    // further down.
    family->child("c")->active(false);
    SceneObject& copy = Copy(*family);
    // Creation runs through the whole tree before the first enabling: "a+ b+" and then "aon bon",
    // not "a+ aon b+ bon".
    EXPECT_EQ(Told(), "a+ b+ aon bon ");
    copy.child("b")->Get<Teller>()->enabled(false);
    EXPECT_EQ(Told(), "boff ");
    runtime.Frame(0.1);
    // OnStart waits for a frame, and "b" was disabled before that frame came, so only "a" starts.
    EXPECT_EQ(Told(), "astart ");
    copy.child("c")->active(true);
    EXPECT_EQ(Told(), "c+ con ");
    copy.active(false);
    copy.active(true);
    // "b" stays silent because its own component is disabled; switching the object off and on
    // doesn't change that. OnCreate isn't repeated either.
    EXPECT_EQ(Told(), "aoff coff aon con ");

    Ref<SceneObject> seen = &copy;
    Ref<INamed> named = copy.Get<INamed>();
    copy.Get<Teller>()->atDisable = [&] { EXPECT_TRUE(seen && seen->child("c")); }; // still in its tree
    Destroy(&copy);
    // Destroy disables at once, and from then on references read as empty and Count leaves the
    // components out. OnDestroy follows in the next frame, also for "b", which was disabled all
    // along.
    EXPECT_EQ(Told(), "aoff coff ");
    EXPECT_FALSE(seen || named);
    EXPECT_EQ(runtime.Count<Teller>(), 0);
    runtime.Frame(0.1);
    EXPECT_EQ(Told(), "a- b- c- ");
}

TEST_F(SceneTest, FrameOrder)
{
    // Lower orders get their OnFrame first, and FrameTeller keeps its default between the two, so
    // "early" comes before "frame" although FrameTeller was added first.
    ComponentType::Of<EarlyTeller>().order = -1;
    ComponentType::Of<Teller>().order = 1;
    SceneObject& object = NewObject("object");
    object.Add<FrameTeller>();
    object.Add<EarlyTeller>();
    Teller& teller = object.Add<Teller>();
    // The new Teller is created and enabled inside Add, before its label is set, which gives the
    // bare "+ on" in the expected text. Its OnStart still comes within the same frame and then has
    // the label: "latestart".
    teller.atFrame = [&] { NewObject("late").Add<Teller>().label = "late"; };
    Connection input = runtime.input.Add([] { story += "input "; });
    Connection animate = runtime.animate.Add([] { story += "animate "; });
    Connection layout = runtime.layout.Add([] { story += "layout "; });
    Connection draw = runtime.draw.Add([] { story += "draw "; });
    runtime.timeline.tweens.After(object, 0, [] { story += "delayed "; });
    struct Late
    {
        static Routine Wait()
        {
            co_await EndOfFrame();
            story += "end ";
        }
    };
    teller.Start(Late::Wait());
    // Drops the "+ on" of the teller itself, so that the comparison holds one frame only.
    Told();
    runtime.Frame(0.1);
    EXPECT_EQ(Told(), "input start early frame + on delayed animate latestart after layout draw end ");
}

TEST_F(SceneTest, CopiesPointIntoTheCopy)
{
    auto family = Family();
    Teller& outside = NewObject("outside").Add<Teller>();
    // These point into the template. The expectations below look for the matching components in
    // the copy.
    auto [a, b] = std::pair(family->Get<Teller>(), family->child("b")->Get<Teller>());
    a->friendly = b;
    a->anyone = &outside;
    a->numbers = {1, 2.5f};
    Bell& bell = family->child("b")->Add<Bell>();
    // Bind returns an empty text on success and a fault otherwise. Paths start at the bell's own
    // object "b": "../c" is its sibling and ".." its parent. After the path comes the operation,
    // the rest up to the semicolon is its argument, spaces included: "hello there".
    EXPECT_EQ(bell.rung.authored.Bind(bell, "../c Say hello there; .. Say bye"), "");
    // A failed Bind leaves the earlier binding in force: the rings below still reach "c" and the
    // parent.
    EXPECT_NE(bell.rung.authored.Bind(bell, "../c Shout"), "");
    EXPECT_NE(bell.rung.authored.Bind(bell, "../d Say x"), "");
    bell.Listen(bell.rung, [](int) { story += "run-time "; });

    SceneObject& copy = Copy(*family);
    // A new label on the copy's root shows whom the copied bell calls: "A:bye" is the copy's
    // parent, "a:bye" would be the template's.
    copy.Get<Teller>()->label = "A";
    EXPECT_EQ(copy.Get<Teller>()->friendly.get(), copy.child("b")->Get<Teller>());
    EXPECT_EQ(copy.Get<Teller>()->anyone.get(), &outside);
    EXPECT_EQ(copy.Get<Teller>()->numbers, (std::vector<float>{1, 2.5f}));
    Told();
    copy.child("b")->Get<Bell>()->rung(1);
    // No "run-time" here: a listener added by code stays with the bell it was added to, while the
    // authored calls are copied and point into the copy.
    EXPECT_EQ(Told(), "c:hello there A:bye ");
    bell.rung(1);
    EXPECT_EQ(Told(), "c:hello there a:bye run-time ");
}

TEST_F(SceneTest, AnOperationOfSeveralComponentsTakesTheNameOfItsClass)
{
    SceneObject& object = NewObject("object");
    object.Add<Teller>().label = "first";
    object.Add<LoudTeller>().label = "second";
    Bell& bell = object.Add<Bell>();
    // Two components offer Say, so the bare name is refused and the fault names the form to use. A
    // class without that operation, such as Bell, is refused as well.
    EXPECT_THAT(bell.rung.authored.Bind(bell, ". Say hello"), testing::HasSubstr("Class.Say"));
    EXPECT_NE(bell.rung.authored.Bind(bell, ". Bell.Say hello"), "");
    EXPECT_EQ(bell.rung.authored.Bind(bell, ". LoudTeller.Say hello"), "");
    Told();
    bell.rung(1);
    EXPECT_EQ(Told(), "second:hello ");
}

TEST_F(SceneTest, SceneChangeHappensOnceAfterTheFrame)
{
    // The object is built outside the scene and labelled before Adopt brings it to life, hence
    // "one+" with its name, unlike a Teller added to a live object.
    runtime.buildScene = [](const std::string& name, SceneObject& root)
    {
        auto object = std::make_unique<SceneObject>("teller");
        object->Add<Teller>().label = name;
        Adopt(std::move(object), &root);
    };
    // Only asks for the scene; the building happens during the next Frame.
    runtime.LoadScene("one");
    runtime.Frame(0.1);
    EXPECT_EQ(Told(), "one+ oneon ");
    Teller& stays = NewObject("stays").Add<Teller>();
    stays.label = "stays";
    runtime.KeepAcrossScenes(stays.object());
    runtime.Frame(0.1);
    Told();

    // Two Tellers exist by now. The one found is that of scene "one", as its reference is empty
    // after the change.
    Teller* old = runtime.Find<Teller>();
    Ref<Teller> reference = old;
    // Asked for in the middle of OnFrame, the change must wait until the frame's calls are over.
    // The old scene is then disabled and destroyed before the new one is built, all within this
    // Frame: "oneoff one- two+ twoon".
    old->atFrame = [&] { runtime.LoadScene("two"); };
    old->atDisable = [&] { EXPECT_TRUE(reference); };
    runtime.Frame(0.1);
    EXPECT_EQ(Told(), "oneoff one- two+ twoon ");
    EXPECT_FALSE(reference);
    // The new scene's Teller and the kept one, which told nothing during the change.
    EXPECT_EQ(runtime.Count<Teller>(), 2);
    EXPECT_EQ(runtime.sceneName(), "two");
}

TEST_F(SceneTest, PlacementsFollowTheParent)
{
    SceneObject& parent = NewObject("parent");
    SceneObject& child = NewObject("child", &parent);
    child.position({1, 0, 0});
    parent.angles({0, 0, 90});
    parent.scale({2, 2, 2});
    // Scale first, then rotation: (1, 0, 0) doubled is (2, 0, 0), and 90 degrees about z turn it
    // to (0, 2, 0).
    EXPECT_LT(glm::distance(child.worldPosition(), Vector3(0, 2, 0)), 1e-5f);
    // Without a second argument the place in the world is kept, so the parent's turn and scale
    // move into the child's own values: position (0, 2, 0), scale 2.
    child.SetParent(nullptr);
    EXPECT_LT(glm::distance(child.position(), Vector3(0, 2, 0)), 1e-5f);
    EXPECT_NEAR(child.scale().x, 2, 1e-5f);
    // KeepLocal leaves the child's own numbers alone, so it moves in the world: (0, 2, 0) doubled
    // is (0, 4, 0), turned by 90 degrees (-4, 0, 0).
    child.SetParent(&parent, Placement::KeepLocal);
    EXPECT_LT(glm::distance(child.worldPosition(), Vector3(-4, 0, 0)), 1e-4f);
    LogCapture log;
    // The child hangs below the parent, so this would close a ring; it is refused and reported by
    // the result.
    EXPECT_FALSE(parent.SetParent(&child));
}

TEST_F(SceneTest, RoutinesAndListenersEndWithTheirComponent)
{
    struct Waiter
    {
        static Routine Wait()
        {
            co_await Seconds(1);
            story += "woke ";
        }
    };
    Event<> event;
    Teller& teller = NewObject("teller").Add<Teller>();
    teller.Listen(event, [] { story += "heard "; });
    RoutineHandle routine = teller.Start(Waiter::Wait());
    // Disabling the component doesn't end its routine; deactivating its object does, and a new one
    // can't be started there until the object is active again.
    teller.enabled(false);
    EXPECT_TRUE(routine.running());
    teller.object().active(false);
    EXPECT_FALSE(routine.running());
    LogCapture log;
    EXPECT_FALSE(teller.Start(Waiter::Wait()).running());
    EXPECT_TRUE(log.Has("not active"));
    // A listener, unlike a routine, lasts until its component is destroyed, so this call is still
    // to be heard and the one after Destroy isn't.
    event();
    Destroy(&teller);
    event();
    EXPECT_EQ(event.count(), 0);
    // Searched for rather than compared, since the text also holds the Teller's life-cycle words.
    EXPECT_NE(Told().find("heard "), std::string::npos);
}

TEST_F(SceneTest, AFailingComponentLosesOneCallOnly)
{
    LogCapture log;
    Teller& teller = NewObject("clumsy").Add<Teller>();
    // The exception must stop at this one call: the log names class, method and object, and the
    // other object's OnFrame and OnAfterFrame still run.
    teller.atFrame = [] { throw std::runtime_error("tripped"); };
    NewObject("other").Add<FrameTeller>();
    Told();
    runtime.Frame(0.1);
    EXPECT_TRUE(log.Has("Teller.OnFrame failed on 'clumsy': tripped"));
    EXPECT_EQ(Told(), "start frame after ");
}

TEST_F(SceneTest, AForgottenReferenceIsAMessage)
{
    struct Panel : Component
    {
        Ref<Bell> bell, spare;
        void Describe(Fields& fields) override
        {
            fields(NAMED(bell));
            fields.Optional(NAMED(spare));
        }
        // With the reference empty this line throws, and the frame logs it like any other failing
        // call. The message that names the unset field comes once besides; the optional "spare"
        // gets none.
        void OnFrame() override { bell->rung(1); }
    };
    NewObject("forgetful").Add<Panel>();
    LogCapture log;
    runtime.Frame(0.1);
    EXPECT_EQ(log.Count("Panel on 'forgetful' needs its 'bell'"), 1);
    EXPECT_TRUE(log.Has("Panel.OnFrame failed on 'forgetful'")) << "and the frame goes on";
    EXPECT_FALSE(log.Has("spare"));
}
