/*
 * Works the list of animation files as a user does, by selecting, saving, deleting and dragging
 * rows, and then the list shown in the game. Both lists draw on the one CustomAnimManager, so what
 * is saved through one side or directly appears on the other. The fixture fills the list up to its
 * capacity with empty files and stands in for the editor by agreeing to each selection. Rows are
 * addressed by their place, which changes with a deletion or a drag.
 */
#include "client/customanim/RegisterCustomanim.h"
#include "client/customanim/files/CustomAnimSelectionUIController.h"
#include "client/customanim/files/InGameCustomAnimUIController.h"
#include "client/customanim/store/CustomAnimManager.h"
#include "engine/store/Preferences.h"
#include "tests/client/kit/KitFixture.h"

using namespace engine;
using CustomAnimData::AnimDataPack;

namespace
{

// The list of files, with an editor that always agrees.
struct Files : KitTest
{
    CustomAnimSelectionUIController* list = nullptr;
    // Holds the connections for as long as the fixture lives, since the handlers use its members.
    std::vector<Connection> heard;
    int changes = 0;

    Files() : KitTest({720, 1558})
    {
        RegisterCustomanim();
        resources.AddFolder(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../content");
        Preferences::Player().SetBool("DefaultAnimationInstalled", true); // and deleted since
        Show(R"(<object name="list" template="customanim/InGameList"/>
            <object name="files" template="customanim/FileList"/>)");
        list = canvas->child("files")->Get<CustomAnimSelectionUIController>();
        // The list asks before it selects. Without somebody who answers by selecting, a tap would
        // change nothing.
        heard.push_back(list->trySelectAnimationEvent.Add([this](auto* row) { list->SelectAnimation(row); }));
        heard.push_back(list->selectedChangedEvent.Add([this] { changes++; }));
        list->Initialize();
        list->FillupFileCapacity();
        list->open(true);
        Frame();
    }
    CustomAnimManager& store() { return CustomAnimManager::Current(); }
    SceneObject& rows() { return *canvas->child("files/panel/inside/list/view/content"); }
    AnimationFileRowController& Row(int place)
    {
        // Looked up anew on each call, because a place may hold another row after a change.
        return *rows().children()[size_t(place)]->Get<AnimationFileRowController>();
    }
    Vector2 PlaceOf(int place, std::string_view part = "visual/grip")
    {
        auto& element = *Row(place).object().child(part)->Get<Element>();
        // Gives the middle of a part on the screen, by default the grip that a drag has to start
        // from.
        return Canvas::LocalToScreen(element, element.rectangle().center());
    }
    void Save(int place, const std::string& name)
    {
        list->SelectAnimation(&Row(place));
        // The pack is empty, so the file has a name but nothing to perform.
        EXPECT_TRUE(list->SetSelectedDataPack(AnimDataPack(), name));
    }
    // Gives the names in the order shown, and checks on the way that the store has the same order.
    // Unnamed files leave just a space, and the run of these at the end is cut to one, so twelve
    // empty files after "a b c" still read as "a b c ".
    std::string Names()
    {
        std::string names, stored;
        for (auto& row : rows().children())
            names += row->Get<AnimationFileRowController>()->fileName() + " ";
        for (const std::string& guid : store().animGuids())
            stored += store().GetAnimationInfo(guid)->name + " ";
        EXPECT_EQ(names, stored);
        while (names.ends_with("  "))
            names.pop_back();
        return names;
    }
};

} // namespace

TEST_F(Files, ThereAreAlwaysFifteenAlsoAfterTheSelectedOneIsDeleted)
{
    ASSERT_EQ(rows().children().size(), 15u);
    EXPECT_EQ(list->selected(), &Row(14)) << "the one that was made last";
    for (int i = 0; i < 3; i++)
        Save(i, std::string(1, char('a' + i)));
    Save(14, "z");
    list->SelectAnimation(&Row(1));
    // Deleting the selected file passes the selection to the one that moves up into its place,
    // "c". An empty file fills the list at the end, so "z" moves from 14 to 13 and is the next to
    // go.
    list->DoDeleteAnimation(Row(1));
    EXPECT_EQ(list->selectedName(), "c");
    EXPECT_EQ(rows().children().size(), 15u);
    list->SelectAnimation(&Row(13));
    list->DoDeleteAnimation(Row(13));
    list->DoDeleteAnimation(Row(0));
    EXPECT_EQ(rows().children().size(), 15u);
    EXPECT_EQ(Names(), "c ");
    // The last deletion was of a row that wasn't selected, and there must still be a selection
    // that can be used.
    EXPECT_TRUE(list->selectedValid());
}

TEST_F(Files, RowsAreDraggedIntoAnotherOrder)
{
    for (int i = 0; i < 4; i++)
        Save(i, std::string(1, char('a' + i)));
    Frame();
    // The target lies 25 units beyond the grip of the third row, so the row is carried clearly
    // past its new neighbours.
    Vector2 from = PlaceOf(0), to = PlaceOf(2), beyond = to - from - Vector2(0, 25);
    Press(from);
    Frame();
    // Moved in small steps with a frame after each, so that the list can make room on the way.
    for (int step = 1; step <= 10; step++)
    {
        Move(from + beyond * (float(step) / 10));
        Frame();
    }
    Release();
    // Gives the rows time to come to rest before their places are measured.
    for (int i = 0; i < 5; i++)
        Frame(0.1);
    EXPECT_EQ(Names(), "b c a d ");
    EXPECT_NEAR(PlaceOf(2).y, to.y, 1);
    EXPECT_EQ(Row(2).fileName(), "a");

    Press(PlaceOf(1));
    Frame();
    // 20 units are too little to reach the next place.
    Move(PlaceOf(1) + Vector2(0, 20));
    Frame();
    Release();
    Frame();
    EXPECT_EQ(Names(), "b c a d ") << "dropped in its own place";
}

TEST_F(Files, TheInGameListShowsWhatCanBePerformed)
{
    AngleAnimData span;
    // One second long, though without a key. That is enough for the file to count as something to
    // perform.
    span.timeDiv = span.length = 60;
    AnimDataPack nod{.tracks = {{ECustomAnimatable::Head, {ToMessagePack(std::vector{span})}}}};
    list->Close();
    auto& actions = *canvas->child("list")->Get<InGameCustomAnimUIController>();
    std::string shown, played;
    auto read = [&]
    {
        shown.clear();
        // Buttons that are hidden are left out, so the text shows what a player would see.
        canvas->child("list/buttons")->ForEach<Text>(Inactive::Leave, [&](Text& text) { shown += text.text() + " "; });
        return shown;
    };
    EXPECT_EQ(read(), "");
    EXPECT_TRUE(canvas->child("list/hint")->activeInTree());
    for (const char* name : {"a", "b", "c", "", "e", "f", "g"})
        ASSERT_TRUE(store().SaveAnimation("", nod.SerializeToBytes(), AnimDataPack::version, name));
    // Closed and opened again so that the list takes up the files saved since.
    actions.open(false);
    actions.open(true);
    // The fifteen empty files aren't offered. The one without a name shows its place among all
    // files, 15 + 4 = 19. A tab holds five, so "f" and "g" go to the next.
    EXPECT_EQ(read(), "a b c 19 e ");
    actions.ActivateTab(1);
    EXPECT_EQ(read(), "f g ");
    heard.push_back(actions.animPlayedEvent.Add([&](const std::string& guid) { played = guid; }));
    Frame();
    // The second button on the second tab, so the place on the tab must be translated into the
    // right file.
    Click(*canvas->child("list/buttons")->children()[1]->Get<Button>());
    EXPECT_EQ(store().GetAnimationInfo(played)->name, "g");
    actions.ActivateTab(2);
    EXPECT_EQ(read(), "");
}
