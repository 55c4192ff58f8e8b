#pragma once

#include "client/hud/help/HelperLabelController.h"
#include "client/interaction/actions/ContextController.h"

// Help mode: names the things around the own character that something can be done with, and whatever the pointer is on.
class ObjectUIController : public engine::Component
{
public:
    engine::Event<const SelectionTarget&, engine::Vector2> labelClicked;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { ClearHelperLabels(); }
    void OnAfterFrame() override;

    void ShowHoverFor(const SelectionTarget& target);
    void ClearHelperLabels();

private:
    using Key = uint64_t; // of a tile, or of a person
    struct Label
    {
        Key key;
        engine::Ref<HelperLabelController> view;
        engine::Connection clicking;
    };

    void Refresh(); // around the own character
    void OnTileChanged(ISelectableObject* thing, TilePosition tile);
    void ShowObjectUI(TilePosition tile, const SelectionTarget& target);
    const ActionContext* LabelActionFor(const SelectionTarget& target);
    void Add(Key key, const SelectionTarget& target, const std::string& name, engine::Color color);
    void Remove(Key key);
    void Recycle(const Label& label);
    void Place(const Label& label) const;

    engine::Ref<HelperLabelController> labelTemplate;
    std::vector<Label> labels;
    ContextController offers;
    std::optional<Key> hoverKey;
    TilePosition lastPos{0, 0};
};
