/*
 * Keeps the rows in step with the permanent files of CustomAnimManager. Refresh does the matching:
 * it reuses, makes, orders and removes rows, then selects the one that toBeSelectedGuid asks for.
 * A row that is clicked is first announced through trySelectAnimationEvent, whose listener calls
 * SelectAnimation when it is ready. Dragging reorders the rows at once, but the order is stored
 * only when the drag stops.
 */
#include "client/customanim/files/CustomAnimSelectionUIController.h"

#include "client/core/text/CultureManager.h"
#include "client/customanim/store/CustomAnimManager.h"
#include "client/kit/dialogs/NativeDialogs.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Canvas.h"

using CustomAnimData::AnimDataPack;
using engine::Canvas;
using engine::Element;
using Tr = CultureManager::Tr;

static void TellOfFailure()
{
    NativeDialogs::Ask(Tr::ui("Something went wrong. Please try again."), Tr::ui("OK"), "", [](bool) {});
}

void CustomAnimSelectionUIController::Describe(engine::Fields& fields)
{
    fields("row", rowTemplate);
    fields(NAMED(fileListRoot));
    fields("overlayRoot", overlay);
    fields(NAMED(scrollView));
    fields.Operation("Close", &CustomAnimSelectionUIController::Close);
}

void CustomAnimSelectionUIController::open(bool value)
{
    object().active(value);
    if (value && current)
        scrollView->Reveal(Element::Of(*current));
}

void CustomAnimSelectionUIController::Initialize()
{
    CustomAnimManager::Current().TakeOver();
    auto guids = CustomAnimManager::Current().animGuids();
    toBeSelectedGuid = guids.empty() ? "" : guids.front();
    Refresh();
}

// --- Rows

std::vector<AnimationFileRowController*> CustomAnimSelectionUIController::Rows() const
{
    std::vector<Row*> rows;
    for (auto& child : fileListRoot->children())
        rows.push_back(child->Get<Row>());
    return rows;
}

AnimationFileRowController* CustomAnimSelectionUIController::FindRow(std::string_view guid) const
{
    engine::SceneObject* found = guid.empty() ? nullptr : fileListRoot->child(guid);
    return found ? found->Get<Row>() : nullptr;
}

void CustomAnimSelectionUIController::NumberRows()
{
    int number = 0;
    for (Row* row : Rows())
        row->number(++number);
}

void CustomAnimSelectionUIController::Refresh()
{
    const auto& files = CustomAnimManager::Current();
    int place = 0;
    for (const std::string& guid : files.animGuids())
    {
        auto info = files.GetAnimationInfo(guid);
        if (!info || !info->permanent)
            continue;
        // Rows are found by guid, so a known file keeps its row and with it the selection.
        Row* row = FindRow(guid);
        if (!row)
        {
            row = engine::Copy(*rowTemplate, fileListRoot.get()).Get<Row>();
            row->Initialize(*this, guid, info->name);
        }
        row->fileName(info->name);
        row->object().siblingIndex(place++);
    }
    // Rows whose file is gone have been pushed behind the placed ones. With rows A, B, C and files
    // A, C, row B ends at index 2 and place is 2, so B goes. Destroy has to take the row out of
    // children() at once for the loop to end.
    while (int(fileListRoot->children().size()) > place)
        engine::Destroy(fileListRoot->children().back().get());
    NumberRows();
    // The wish is spent here, so a later refresh leaves the player's selection alone.
    if (Row* row = FindRow(std::exchange(toBeSelectedGuid, "")))
        SelectAnimation(row);
}

void CustomAnimSelectionUIController::SelectAnimation(Row* row)
{
    if (current == row)
        return;
    if (current)
        current->selected(false);
    current = row;
    if (row)
        row->selected(true);
    selectedChangedEvent();
}

// Loads the packs in list order until one has no tracks. One that can't be read doesn't count as
// empty; without a match the selection stays.
void CustomAnimSelectionUIController::SelectEmptyFile()
{
    auto rows = Rows();
    auto isEmpty = [](Row* row)
    {
        auto pack = CustomAnimManager::Current().LoadPack(row->guid());
        return pack && pack->tracks.empty();
    };
    if (auto empty = std::ranges::find_if(rows, isEmpty); empty != rows.end())
        SelectAnimation(*empty);
}

void CustomAnimSelectionUIController::FillupFileCapacity()
{
    auto& files = CustomAnimManager::Current();
    if (files.permanentCount() >= maxFilesAllowed)
        return;
    engine::Ref<Row> remembered = current; // its guid changes when it is saved
    TrySelectAnimation(nullptr);
    std::string latest;
    while (files.permanentCount() < maxFilesAllowed)
    {
        auto guid = files.SaveAnimation("", AnimDataPack().SerializeToBytes(), AnimDataPack::version, {});
        if (!guid)
            break;
        // Counted again after the save: if it was 14 and one was added elsewhere meanwhile, it is
        // now 16, and the file just made is deleted.
        if (files.permanentCount() > maxFilesAllowed && files.DeleteAnimation(*guid))
            break; // another program has just filled it up, too
        latest = *guid;
    }
    // The guid is read only now, after the save. If nothing was selected before, the last file
    // made is.
    toBeSelectedGuid = remembered ? remembered->guid() : latest;
    Refresh();
}

// --- The selected file

bool CustomAnimSelectionUIController::SetSelectedDataPack(
    const AnimDataPack& pack, const std::optional<std::string>& nameOverride)
{
    // With no row selected the guid is empty and a new file is made. A save may return another
    // guid, which the row must take over, or the next Refresh wouldn't find it.
    auto guid = CustomAnimManager::Current().SaveAnimation(
        selectedGuid(), pack.SerializeToBytes(), AnimDataPack::version, nameOverride);
    if (!guid)
        return false;
    if (!current)
    {
        toBeSelectedGuid = *guid;
        Refresh();
        return true;
    }
    current->guid(*guid);
    if (nameOverride)
        current->fileName(*nameOverride);
    return true;
}

std::optional<AnimDataPack> CustomAnimSelectionUIController::GetSelectedDataPack() const
{
    return CustomAnimManager::Current().LoadPack(selectedGuid());
}

// --- Deleting

void CustomAnimSelectionUIController::DeleteAnimation(Row& row)
{
    // The answer may come after the list or the row is gone, so both references are checked first.
    NativeDialogs::Ask(Tr::ui("This will delete the file!"), Tr::ui("Delete"), Tr::ui("Cancel"),
        [list = engine::Ref(this), row = engine::Ref(&row)](bool accepted)
        {
            if (accepted && list && row)
                list->DoDeleteAnimation(*row);
        });
}

void CustomAnimSelectionUIController::DoDeleteAnimation(Row& row)
{
    if (!CustomAnimManager::Current().DeleteAnimation(row.guid()))
        return TellOfFailure();
    // The neighbour is chosen while the row still has its place: the next one, or the one before
    // when the last goes. Of three rows, deleting place 2 selects place 1.
    if (current == &row)
    {
        auto rows = Rows();
        size_t place = size_t(row.object().siblingIndex());
        SelectAnimation(place + 1 < rows.size() ? rows[place + 1] : place > 0 ? rows[place - 1] : nullptr);
    }
    engine::Destroy(&row.object());
    FillupFileCapacity();
}

// --- Reordering

bool CustomAnimSelectionUIController::TryStartShuffle(Row& row)
{
    if (dragged)
        return false;
    dragged = &row;
    return true;
}

// The free place goes past every row whose middle the dragged one has passed. Those make room.
void CustomAnimSelectionUIController::ShuffleAround(Row& row, float height)
{
    constexpr float slideTime = 0.1f;
    auto rows = Rows();
    auto middle = [](const Row& other)
    {
        // The row itself is measured, not its visuals, so a slide under way doesn't count.
        const Element& place = Element::Of(other);
        return Canvas::LocalToScreen(place, place.rectangle().center()).y;
    };
    // Height grows upwards while indices grow downwards. With middles at 500, 460 and 420, the
    // last row dragged to 470 passes 460 but not 500, and goes to place 1.
    int from = row.object().siblingIndex(), to = from;
    while (to > 0 && middle(*rows[size_t(to) - 1]) <= height)
        to--;
    while (to + 1 < int(rows.size()) && middle(*rows[size_t(to) + 1]) >= height)
        to++;
    if (to == from)
        return;

    float step = rows.size() < 2 ? 0 : rows[0]->object().position().y - rows[1]->object().position().y;
    int way = to > from ? 1 : -1;
    // Each passed row starts where it was seen before the move. With a step of 40 and the dragged
    // row going down, it starts 40 below its new place and slides up.
    for (int passed = from; passed != to; passed += way)
        rows[size_t(passed + way)]->SnapVisuals(-step * float(way), slideTime);
    row.object().siblingIndex(to);
    scrollView->Reveal(Element::Of(*rows[size_t(to)]), step);
    NumberRows();
}

void CustomAnimSelectionUIController::StopShuffle(Row&)
{
    dragged = nullptr;
    std::vector<std::string> guids;
    for (Row* row : Rows())
        guids.push_back(row->guid());
    // The whole order is stored in one go. If that fails, Refresh puts the rows back into the
    // order of the files.
    if (!CustomAnimManager::Current().ShuffleIndexBasedOn(guids))
    {
        TellOfFailure();
        Refresh();
    }
}
