#pragma once

#include "client/puppet/DeprecatedObjectController.h"

enum class EClothing
{
    NotWearable,
    Shoe,
    Tunic,
    Hat,
    Bottom,
    Backpack
};

// What a body wears: pieces that its template has put on it. They follow its steps. A piece can be taken off; there is
// no way to put one on.
class ClothingController : public engine::Component
{
public:
    static constexpr int maxNumPieces = 6; // hat, tunic, front shoe, back shoe, bottom, backpack

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    int FindIndex(const DeprecatedObjectController& piece) const; // -1: it isn't worn here
    DeprecatedObjectController* GetWearable(int index) const;
    DeprecatedObjectController* GetWearable(EClothing type, int offset = 0) const; // 1: the back shoe
    bool HasWearable(EClothing type) const { return GetWearable(type) || GetWearable(type, 1); }
    bool HasContainable() const;
    void ForeachWearable(const std::function<bool(DeprecatedObjectController& piece, int index)>& call) const;

    void Remove(int index);
    void Clear();

private:
    void OnAnimTypeChange(EAnimType type);

    std::array<engine::Ref<DeprecatedObjectController>, maxNumPieces> pieces;
};
