/*
 * Writes small XML files into a temporary folder, reads them through Resources and Templates, and
 * looks at the objects that come out or the faults that are logged. Puppet, Part and Place are
 * made up for this, and their Describe methods decide which names the XML may use. Each test
 * writes its files first, then adds the folder, then reads.
 */
#include "engine/content/Templates.h"
#include "engine/base/Log.h"
#include "engine/content/Resources.h"
#include "engine/scene/AuthoredEvent.h"

#include <gtest/gtest.h>

#include <fstream>

using namespace engine;

namespace
{

// The fault cases rely on Sad not being one of these.
enum class Mood
{
    Calm,
    Merry
};

// A record without being a component. It is read in three ways: as the single element body, as a
// list of part elements, and as a file of its own through an Asset.
struct Part
{
    std::string name;
    float weight = 1;
    std::vector<int> marks;
    void Describe(Fields& fields) { fields(NAMED(name, weight, marks)); }
};

struct Puppet : Component
{
    Mood mood = Mood::Calm;
    Color color;
    Part body;
    std::vector<Part> parts;
    Ref<Puppet> other;
    Ref<SceneObject> row;
    Asset<Part> shared;
    AuthoredEvent<> moved;
    // Not described, so XML can't set it and only Wave changes it.
    int waves = 0;
    void Describe(Fields& fields) override
    {
        fields(NAMED(mood, color, body));
        // The list goes by the name of one entry, so each <part> element adds one Part.
        fields("part", parts);
        // Optional doesn't excuse a wrong name: other='nobody' is still a fault.
        fields.Optional(NAMED(other, row));
        fields(NAMED(shared, moved));
        // This is the name an event in XML calls, as in moved=".. Wave".
        fields.Operation("Wave", &Puppet::Wave);
    }
    void Wave() { waves++; }
};

// The fixture makes this the placement component, so its anchor is written on <object> itself and
// not in an element of its own.
struct Place : Component
{
    Vector2 anchor{0};
    void Describe(Fields& fields) override { fields(NAMED(anchor)); }
};

struct TemplatesTest : testing::Test
{
    Runtime runtime;
    Resources resources;
    Templates templates;
    // The process id keeps test programs that run side by side out of each other's files.
    std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("templates{}", getpid());

    TemplatesTest()
    {
        ComponentType::Register<Puppet, Place>();
        templates.placement = &ComponentType::Of<Place>();
    }
    ~TemplatesTest() override { std::filesystem::remove_all(folder); }
    void Write(const std::string& name, std::string_view text)
    {
        std::filesystem::create_directories((folder / name).parent_path());
        // The stream is a temporary and closes at the end of this statement, so the text is in the
        // file before anything reads it.
        std::ofstream(folder / name) << text;
    }
    void Open() { resources.AddFolder(folder); }
};

} // namespace

TEST_F(TemplatesTest, ReadsFieldsListsRecordsAndReferences)
{
    Write("data/leaf.xml", R"(<leaf name="leaf" marks="1, 2"/>)");
    Write("templates/row.xml", "<template><Puppet mood='Merry'/></template>");
    // Covers each way to point at something: ".." is the parent, "hand" a child, "@row" the
    // template row.xml, "data/leaf" a data file without its ending, and ".. Wave" an object with
    // an operation. Marks are given here as elements and in leaf.xml as a list with commas.
    Write("templates/show/Puppet.xml", R"(
        <template tag="toy">
          <object name="hand" anchor="0.5 1" position="1 2 3">
            <Puppet other=".." moved=".. Wave"/>
          </object>
          <Puppet mood="Merry" color="#ff0000" other="hand" row="@row" shared="data/leaf">
            <body name="belly" weight="2"/>
            <part name="arm"><marks>3</marks><marks>4</marks></part>
            <part name="leg"/>
          </Puppet>
        </template>)");
    Open();
    SceneObject& copy = Copy(*templates.Get("show/Puppet"));
    Puppet& puppet = *copy.Get<Puppet>();
    Puppet& hand = *copy.child("hand")->Get<Puppet>();
    // The name is the last part of the path "show/Puppet".
    EXPECT_EQ(copy.name, "Puppet");
    EXPECT_EQ(puppet.mood, Mood::Merry);
    EXPECT_EQ(puppet.color.ToText(), "#ff0000ff");
    EXPECT_EQ(puppet.body.weight, 2);
    ASSERT_EQ(puppet.parts.size(), 2u);
    EXPECT_EQ(puppet.parts[0].marks, (std::vector{3, 4}));
    // The reference must lead to the hand of this copy and not to the one in the template.
    EXPECT_EQ(puppet.other.get(), &hand);
    EXPECT_EQ(puppet.shared->marks, (std::vector{1, 2}));
    EXPECT_EQ(Copy(*puppet.row).Get<Puppet>()->mood, Mood::Merry);
    EXPECT_EQ(copy.child("hand")->Get<Place>()->anchor, Vector2(0.5f, 1));
    // The event was bound to the parent's Wave, so the count goes up on puppet and not on hand.
    hand.moved();
    EXPECT_EQ(puppet.waves, 1);
}

TEST_F(TemplatesTest, ExtendsNestsAndBuildsScenes)
{
    Write("templates/Base.xml", R"(<template><object name="head"><Puppet mood="Merry" color="#00ff00"/></object>
        <Puppet other="head"/></template>)");
    // The head has the same name as the one in Base, so the two are merged: the colour is replaced
    // and the mood stays. The hat is a new child and holds a whole Base of its own.
    Write("templates/Tall.xml", R"(<template extends="Base"><object name="head"><Puppet color="#0000ff"/></object>
        <object name="hat" template="Base"/></template>)");
    Write("scenes/stage.xml", R"(<scene><object name="one" template="Tall" position="5 0 0"/>
        <object name="two"><Puppet other="../one/hat"/></object></scene>)");
    Open();
    // The runtime asks this function to fill a scene, so it must be set before LoadScene.
    runtime.buildScene = [&](auto& name, SceneObject& root) { templates.BuildScene(name, root); };
    runtime.LoadScene("stage");
    runtime.Frame(0);
    SceneObject& one = *runtime.sceneRoot().child("one");
    EXPECT_EQ(one.position().x, 5);
    // Head and hat. A third child would mean that the head was added again and not merged.
    EXPECT_EQ(one.children().size(), 2u);
    EXPECT_EQ(one.child("head")->Get<Puppet>()->mood, Mood::Merry);
    EXPECT_EQ(one.child("head")->Get<Puppet>()->color.ToText(), "#0000ffff");
    EXPECT_EQ(one.Get<Puppet>()->other->object().name, "head");
    EXPECT_EQ(runtime.sceneRoot().child("two")->Get<Puppet>()->other->object().name, "hat");
    EXPECT_TRUE(one.activeInTree());
}

TEST_F(TemplatesTest, NamesFileAndLineOfEachFault)
{
    struct Case
    {
        const char* text;
        const char* fault;
    };
    // Lines count from 1, so each \n before the fault moves it down by one. The file is Self.xml,
    // so the case with template='Self' shows that a template can't contain itself.
    const Case cases[] = {
        {"<template>\n<Pupet/></template>", ":2: there is no component <Pupet>"},
        {"<template>\n\n<Puppet mod='Calm'/></template>", ":3: <Puppet> has no field 'mod'"},
        {"<template>\n<Puppet mood='Sad'/></template>", "2: mood=\"Sad\" can't be read"},
        {"<template>\n<Puppet other='nobody'/></template>", ":2: other=\"nobody\" names no object"},
        {"<template>\n<Puppet moved='. Dance'/></template>", "no component with the operation 'Dance'"},
        {"<template>\n<object extends='x' colour='red'/></template>", ":2: an object has no 'colour'"},
        {"<template>\n<object template='Self'/></template>", ":2: there is no template 'Self'"},
        {"<template>\n<object></template>", ":2: "},
        {"<template>\n<Puppet/>\n<Puppet mood='Merry'/></template>", ":3: <Puppet> stands twice in one object"},
    };
    for (const Case& one : cases)
    {
        SCOPED_TRACE(one.text);
        Write("templates/Self.xml", one.text);
        // Each case overwrites the same file, so it gets a reader of its own that has kept nothing
        // of the text before.
        Resources fresh;
        fresh.AddFolder(folder);
        Templates reader;
        reader.placement = &ComponentType::Of<Place>();
        LogCapture log;
        EXPECT_EQ(reader.CheckAll(), 1);
        EXPECT_TRUE(log.Has("Self.xml:"));
        EXPECT_TRUE(log.Has(one.fault)) << (log.lines().empty() ? "" : log.lines()[0].text);
    }
}
