#pragma once

#include "client/customanim/data/AnimDataPack.h"
#include "client/customanim/files/AnimationFileRowController.h"
#include "engine/ui/ScrollView.h"

// The files of the player's animations, in the order that the player gives them. There are always as many as are
// allowed: those that are missing are made, empty. One is selected; who edits it says when that may change.
class CustomAnimSelectionUIController : public engine::Component
{
public:
    using Row = AnimationFileRowController;
    static constexpr int maxFilesAllowed = 15;

    void Describe(engine::Fields& fields) override;
    void OnEnable() override { Refresh(); }
    void Initialize(); // selects the first file
    void Refresh();

    bool open() const { return object().active(); }
    void open(bool value);
    void Close() { open(false); }

    // --- Selecting
    engine::Event<Row*> trySelectAnimationEvent; // asks whoever edits to save, and to call SelectAnimation
    engine::Event<> selectedChangedEvent;
    void TrySelectAnimation(Row* row) { trySelectAnimationEvent(row); }
    void SelectAnimation(Row* row);
    void SelectEmptyFile();                               // the first one, if there is any
    void CreateNewFile() { TrySelectAnimation(nullptr); } // with the next save
    void FillupFileCapacity();
    Row* selected() const { return current.get(); }
    std::string selectedGuid() const { return current ? current->guid() : ""; }
    std::string selectedName() const { return current ? current->fileName() : ""; }
    bool selectedValid() const { return !selectedGuid().empty(); }

    // --- The selected file. A new one is made when none is selected. False when it can't be written.
    [[nodiscard]] bool SetSelectedDataPack(
        const CustomAnimData::AnimDataPack& pack, const std::optional<std::string>& nameOverride);
    std::optional<CustomAnimData::AnimDataPack> GetSelectedDataPack() const;

    // --- What rows do
    void DeleteAnimation(Row& row); // asks first
    void DoDeleteAnimation(Row& row);
    bool TryStartShuffle(Row& row);             // one at a time
    void ShuffleAround(Row& row, float height); // its middle on the screen, in pixels
    void StopShuffle(Row& row);
    engine::SceneObject& overlayRoot() const { return *overlay; } // over all rows

private:
    std::vector<Row*> Rows() const;
    Row* FindRow(std::string_view guid) const;
    void NumberRows();

    engine::Ref<engine::SceneObject> rowTemplate, fileListRoot, overlay;
    engine::Ref<engine::ScrollView> scrollView;
    engine::Ref<Row> current, dragged;
    std::string toBeSelectedGuid; // at the next refresh
};
