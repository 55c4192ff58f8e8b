// Shows how a figure moves: one row of pictures for each change of parameters, in one going after the other.
//     film ART_FOLDER OUT.png person/adult person "" isMoving,WalkSpeedMultiplier=2 Eat !isMoving
// The figure is a rig of content/art, the word after it an animation of content/animations. In place of a rig it can be
// a template, whatever moves in it; the animation is then "-". "hold=objects/axe_stone" puts a thing into its hand:
//     film ART_FOLDER OUT.png effects/Splash - ""

#include "engine/base/Text.h"
#include "engine/content/Resources.h"
#include "engine/content/Templates.h"
#include "engine/draw/Cameras.h"
#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Window.h"
#include "engine/motion/Animator.h"
#include "engine/motion/RegisterMotion.h"
#include "engine/scene/Runtime.h"
#include "engine/sound/RegisterSound.h"

#include <pugixml.hpp>

using namespace engine;

// Each row is 12 pictures of 200 pixels, so the film is 2400 pixels wide; each change of
// parameters adds 250 to its height.
static constexpr int columns = 12, cellWidth = 200, cellHeight = 250;
static constexpr double step = 1.0 / 60;
// Six steps of 1/60 second put 0.1 seconds between pictures, so a row covers 1.2 seconds.
static constexpr int stepsPerPicture = 6;

// Reads into its own copy of the default, so a bone without "scale" gets 1, 1 and one without "at"
// gets 0, 0.
static Vector2 Pair(const char* text, Vector2 otherwise)
{
    FieldText<Vector2>::Read(text, otherwise);
    return otherwise;
}

// Builds the bones below node and calls itself for the bones inside them, so the nesting in the
// XML becomes that of the objects. The rig is passed along unchanged, because tints are looked up
// on it at any depth.
static void AddBones(SceneObject& parent, const pugi::xml_node& node, const pugi::xml_node& rig)
{
    for (const pugi::xml_node& bone : node.children("bone"))
    {
        SceneObject& object = NewObject(bone.attribute("name").value(), &parent);
        object.position(Vector3(Pair(bone.attribute("at").value(), Vector2(0)), 0));
        object.scale(Vector3(Pair(bone.attribute("scale").value(), Vector2(1)), 1));
        object.angles({0, 0, bone.attribute("turn").as_float()});
        // Added even for a bone without a picture; Hold reads the sorting order of the hand's
        // renderer without checking that there is one.
        auto& sprite = object.Add<SpriteRenderer>();
        if (const char* picture = bone.attribute("picture").value(); *picture)
            sprite.sprite(Sprite::Find(picture));
        sprite.sortingOrder(int16_t(bone.attribute("order").as_int()));
        // The tint is the name of an attribute on the rig, not a colour itself, so several bones
        // can share one. A colour that cannot be parsed becomes white.
        if (const char* tint = bone.attribute("tint").value(); *tint)
            sprite.color(Color::Parse(rig.attribute(tint).value()).value_or(Color::white));
        AddBones(object, bone, rig);
    }
}

// A template of that name goes before a rig. Null means that neither was found, which ends main
// with 1.
static SceneObject* MakeFigure(const std::string& name)
{
    if (Resources::Current().Find(fmt::format("templates/{}.xml", name)))
        return &Copy(*Templates::Current().Get(name));
    // "person/adult" splits at 6 into the folder "person" and the rig "adult".
    size_t slash = std::min(name.find('/'), name.size());
    pugi::xml_document document;
    // The result is not checked: a document that failed to load has no rigs, so the loop is
    // skipped. The path is relative to the working folder.
    document.load_file(fmt::format("content/art/{}/rig.xml", name.substr(0, slash)).c_str());
    for (const pugi::xml_node& rig : document.first_child().children("rig"))
        if (name.substr(slash + 1) == rig.attribute("name").value())
        {
            SceneObject& figure = NewObject(name);
            figure.Add<SortingGroup>();
            AddBones(figure, rig, rig);
            return &figure;
        }
    return nullptr;
}

static void Hold(SceneObject& hand, std::string_view picture)
{
    SceneObject& thing = Copy(*Templates::Current().Get("poses/InHand"), &hand);
    auto& sprite = thing.Add<SpriteRenderer>();
    sprite.sprite(Sprite::Find(picture));
    // One above the hand, so that the thing is drawn over it. The sum is an int and has to be
    // narrowed again.
    sprite.sortingOrder(int16_t(hand.Get<SpriteRenderer>()->sortingOrder() + 1));
}

// Applies one change: "WalkSpeedMultiplier=2" sets a number, "Eat" sets a bool to true and
// "!isMoving" sets it to false. "hold=" is tested first, since it contains an equals sign too.
// Text that is not a number counts as 0.
static void Set(Animator& animator, std::string_view change)
{
    size_t sign = change.find('=');
    SceneObject* hand = animator.object().FindDeep("frontHand");
    if (change.starts_with("hold=") && hand)
        Hold(*hand, change.substr(sign + 1));
    else if (sign != change.npos)
        animator.SetFloat(change.substr(0, sign), ParseFloat(change.substr(sign + 1)).value_or(0));
    else if (change.starts_with('!'))
        animator.SetBool(change.substr(1), false);
    else
        animator.SetBool(change, true);
}

int main(int count, char** words)
{
    if (count < 6)
    {
        fmt::print(stderr, "film ART_FOLDER OUT.png RIG ANIMATION CHANGES...\n");
        return 2;
    }
    Resources resources;
    resources.AddFolder("content");
    resources.AddFolder(std::filesystem::path(words[1]).parent_path());
    Templates templates;
    // The component types are made known before MakeFigure copies a template that may contain
    // them.
    ComponentType::Register<SpriteRenderer, SortingGroup>();
    RegisterMotion();
    RegisterSound();
    std::string error;
    auto window = Window::Open({.width = cellWidth, .height = cellHeight, .kind = WindowKind::Offscreen}, error);
    if (!window || !Sprite::OpenAtlas(words[1]))
    {
        fmt::print(stderr, "{}\n", error);
        return 1;
    }

    // The program's name and four words come before the changes. With the four changes of the
    // first example count is 9, which gives 4 rows and 1000 pixels of height.
    Picture film(columns * cellWidth, (count - 5) * cellHeight);
    {
        // The scene ends with this block, while the film outside it remains to be saved.
        Runtime runtime;
        auto& camera = NewObject("camera").Add<Camera>();
        camera.object().position({0, 0.85f, -10});
        camera.projectionKind = Projection::Orthographic;
        camera.orthographicSize = 1;
        camera.background = {0.78f, 0.85f, 0.6f, 1};
        SceneObject* figure = MakeFigure(words[3]);
        if (!figure)
            return 1;
        auto& animator = figure->Add<Animator>();
        if (std::string_view(words[4]) != "-")
            animator.machine(StateMachine::Load(words[4]));
        // Scales the motion to the figure: a body at a height of 1.032 gives a size of 2. Without
        // a child named "body" the animator keeps its default.
        if (SceneObject* body = figure->child("body"))
            animator.size = body->position().y / 0.516f;

        for (int row = 0; row < count - 5; row++)
        {
            // The same animator runs through all rows, so a parameter stays set until a later row
            // changes it.
            for (std::string_view change : Split(words[5 + row], ','))
                Set(animator, change);
            for (int column = 0; column < columns; column++)
            {
                // Time passes before the picture is taken, so the first one in a row shows the
                // figure 0.1 seconds after the change.
                for (int i = 0; i < stepsPerPicture; i++)
                    runtime.Frame(step);
                Cameras::Draw();
                Picture picture = window->Capture();
                for (int y = 0; y < cellHeight; y++)
                    for (int x = 0; x < cellWidth; x++)
                        film.at(column * cellWidth + x, row * cellHeight + y) = picture.at(x, y);
            }
        }
    }
    return film.SavePng(words[2]) ? 0 : 1;
}
