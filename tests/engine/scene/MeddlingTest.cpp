/*
 * Lets one component in a small family of scene objects do something disruptive during one of its
 * calls, and checks that all components still get theirs in order and in pairs. Two globals arm
 * the deed: the name of the call and the function to run. Every Witness reports each call to
 * Meddle, which runs the deed once, in the object named "middle". The checks are spread over the
 * calls themselves and the destructor, so they also hold for objects that a deed copies, adds or
 * destroys.
 */
#include "engine/base/Log.h"
#include "engine/scene/Runtime.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

struct Witness;
std::string meddlesCall;                       // the call in which the component "middle" does something nasty,
std::function<void(Witness& middle)> meddling; // once

// Sees to it that its calls come in order and in pairs, whatever others do meanwhile.
struct Witness : Component
{
    // The stages passed so far. Each call checks and changes them through std::exchange before it
    // meddles, because the deed may set off further calls on this same component.
    bool created = false, on = false, started = false, gone = false;
    Event<> event;

    // A component that was created must have been told of its end, and one that never was must not
    // have been.
    ~Witness() override { EXPECT_TRUE(!on && created == gone) << "created: " << created << ", on: " << on; }
    void OnCreate() override
    {
        EXPECT_FALSE(std::exchange(created, true));
        Meddle("OnCreate");
    }
    void OnEnable() override
    {
        EXPECT_TRUE(created && !gone && !std::exchange(on, true));
        Listen(event, &Witness::Hear);
        Meddle("OnEnable");
    }
    void OnStart() override
    {
        EXPECT_TRUE(on && !std::exchange(started, true));
        Start(Walk());
        Meddle("OnStart");
    }
    void OnFrame() override
    {
        EXPECT_TRUE(on && started);
        // Calls Hear, unless a deed took the listener away, which is how "a listener" gets its
        // turn.
        event();
        Meddle("OnFrame");
    }
    void OnAfterFrame() override
    {
        EXPECT_TRUE(on && started);
        Meddle("OnAfterFrame");
    }
    void OnDisable() override
    {
        EXPECT_TRUE(std::exchange(on, false));
        Meddle("OnDisable");
    }
    void OnDestroy() override
    {
        EXPECT_TRUE(created && !on && !std::exchange(gone, true));
        Meddle("OnDestroy");
    }
    void Hear() { Meddle("a listener"); }
    Routine Walk()
    {
        // Leaves the call that started the routine, so the steps after it run from a later frame.
        // Rest then checks the nested case and the end of that frame.
        co_await NextFrame();
        Meddle("a routine");
        co_await Rest();
    }
    Routine Rest()
    {
        Meddle("a routine within a routine");
        co_await EndOfFrame();
        Meddle("the end of the frame");
    }

    void Meddle(const char* call)
    {
        // The deed is taken out before it runs. It may bring the same call again, in this
        // component or in a copy also named "middle", and would otherwise run without end. Nothing
        // of this object is touched afterwards, since it may be gone.
        if (object().name == "middle" && call == meddlesCall && meddling)
            std::exchange(meddling, nullptr)(*this);
    }
};

// Falls back to the object of "middle" itself when it has no parent or no child of that name, so a
// deed always has something to act on.
SceneObject& Neighbour(Witness& middle, const char* name)
{
    SceneObject* parent = middle.object().parent();
    SceneObject* found = parent ? parent->child(name) : nullptr;
    return found ? *found : middle.object();
}

const std::pair<const char*, void (*)(Witness&)> deeds[] = {
    {"destroys itself", [](Witness& self) { Destroy(&self); }},
    {"destroys its object", [](Witness& self) { Destroy(&self.object()); }},
    {"destroys its parent", [](Witness& self) { Destroy(self.object().parent()); }},
    {"destroys the one before", [](Witness& self) { Destroy(&Neighbour(self, "before")); }},
    {"destroys the one after", [](Witness& self) { Destroy(&Neighbour(self, "after")); }},
    {"destroys what is in it", [](Witness& self) { DestroyChildren(self.object()); }},
    {"switches itself over", [](Witness& self) { self.enabled(!self.activeAndEnabled()); }},
    {"switches its object over", [](Witness& self) { self.object().active(!self.object().activeInTree()); }},
    {"switches its parent off and on",
        [](Witness& self)
        {
            // Off and on within one call, so the whole family is switched while one of its members
            // is still busy.
            if (SceneObject* parent = self.object().parent())
                parent->active(false), parent->active(true);
        }},
    {"leaves its parent", [](Witness& self) { self.object().SetParent(nullptr); }},
    {"sends the one after away", [](Witness& self) { Neighbour(self, "after").SetParent(nullptr); }},
    {"goes into the one after", [](Witness& self) { self.object().SetParent(&Neighbour(self, "after")); }},
    {"makes another one", [](Witness& self) { NewObject("new", self.object().parent()).Add<Witness>(); }},
    {"adds to itself", [](Witness& self) { self.object().Add<Witness>(); }},
    {"copies its parent",
        [](Witness& self)
        {
            if (SceneObject* parent = self.object().parent())
                Copy(*parent);
        }},
    {"loads a scene", [](Witness&) { Runtime::Current().LoadScene("family"); }},
    {"stops its routines", [](Witness& self) { self.StopRoutines(); }},
    {"adds and removes listeners",
        [](Witness& self)
        {
            self.event.RemoveAll();
            self.Listen(self.event, &Witness::Hear);
        }},
    {"fails", [](Witness&) { throw std::runtime_error("tripped"); }},
};

} // namespace

// Whatever a component does in whatever call: the others get theirs, in order, and nothing dead is touched.
TEST(Meddling, BreaksNothing)
{
    // 11 calls, 19 deeds and 2 endings make 418 runs, each with a runtime of its own.
    for (const char* call : {"OnCreate", "OnEnable", "OnStart", "OnFrame", "OnAfterFrame", "OnDisable", "OnDestroy",
             "a listener", "a routine", "a routine within a routine", "the end of the frame"})
        for (auto& [name, deed] : deeds)
            for (const char* end : {"destroyed", "left behind"})
            {
                SCOPED_TRACE(fmt::format("In {} it {}; then it is {}", call, name, end));
                LogCapture log;
                Runtime runtime;
                // Builds the same family whatever name is asked for: a parent, three children and
                // an "inner" object in each child, 7 witnesses in all.
                runtime.buildScene = [](const std::string&, SceneObject& root)
                {
                    auto parent = std::make_unique<SceneObject>("parent");
                    parent->Add<Witness>();
                    for (const char* child : {"before", "middle", "after"})
                    {
                        auto object = std::make_unique<SceneObject>(child);
                        object->Add<Witness>();
                        Adopt(std::make_unique<SceneObject>("inner"), object.get()).Add<Witness>();
                        Adopt(std::move(object), parent.get());
                    }
                    Adopt(std::move(parent), &root);
                };
                // Armed before the scene is loaded, so that the first calls of the family count
                // too.
                meddlesCall = call;
                meddling = deed;
                runtime.LoadScene("family");
                for (int i = 0; i < 4; i++)
                    runtime.Frame(0.1);
                // "destroyed" is told from "left behind" by its first letter. A deed may already
                // have removed "middle", so it is looked up afresh.
                if (SceneObject* middle = runtime.sceneRoot().FindDeep("middle"); middle && end[0] == 'd')
                    Destroy(middle);
                runtime.Frame(0.1);
                // With "left behind", loading again is what has to bring OnDisable and OnDestroy
                // to the first family. The second one then runs undisturbed, as the deed is spent.
                runtime.LoadScene("family");
                runtime.Frame(0.1);
                runtime.Frame(0.1);
                // Still set, it would mean that the call never came to "middle" and that this run
                // tested nothing.
                EXPECT_FALSE(meddling);
            }
}
