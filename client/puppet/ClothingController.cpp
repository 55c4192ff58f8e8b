/*
 * Keeps the worn pieces in six fixed slots and passes the body's animation on to them. The
 * template fills the slots through Describe, OnCreate then switches the pieces to their worn look
 * and starts listening to the body, and Remove empties slots one by one. A slot may be empty at
 * any time, so the loops and lookups allow for null.
 */
#include "client/puppet/ClothingController.h"

#include "client/objects/registry/ObjectManager.h"

void ClothingController::Describe(engine::Fields& fields)
{
    // The position of a name is its slot, and the lookup by EClothing relies on the same order.
    constexpr std::array names{"hat", "tunic", "frontShoe", "backShoe", "bottom", "backpack"};
    for (size_t i = 0; i < names.size(); i++)
        fields.Optional(names[i], pieces[i]);
}

void ClothingController::OnCreate()
{
    Listen(Get<DeprecatedObjectController>()->animEvent, &ClothingController::OnAnimTypeChange);
    for (auto& piece : pieces)
        if (piece)
            piece->WearMode(true);
}

void ClothingController::OnAnimTypeChange(EAnimType type)
{
    // Pieces know just two states here: anything the body does other than moving is held for them.
    for (auto& piece : pieces)
        if (piece)
            piece->SetAnimationType(type == EAnimType::moving ? EAnimType::moving : EAnimType::held);
}

int ClothingController::FindIndex(const DeprecatedObjectController& piece) const
{
    auto found = std::ranges::find_if(pieces, [&](auto& worn) { return worn.get() == &piece; });
    return found == pieces.end() ? -1 : int(found - pieces.begin());
}

DeprecatedObjectController* ClothingController::GetWearable(int index) const
{
    return index >= 0 && index < maxNumPieces ? pieces[size_t(index)].get() : nullptr;
}

DeprecatedObjectController* ClothingController::GetWearable(EClothing type, int offset) const
{
    switch (type)
    {
        case EClothing::Hat: return GetWearable(0);
        case EClothing::Tunic: return GetWearable(1);
        // Offset 0 is the front shoe, any other the back one. The other types ignore the offset.
        case EClothing::Shoe: return GetWearable(offset == 0 ? 2 : 3);
        case EClothing::Bottom: return GetWearable(4);
        case EClothing::Backpack: return GetWearable(5);
        default: return nullptr;
    }
}

void ClothingController::ForeachWearable(
    const std::function<bool(DeprecatedObjectController& piece, int index)>& call) const
{
    // The slot is read anew at each step, so the callback may remove the piece it was given.
    // Returning false ends the walk.
    for (int i = 0; i < maxNumPieces; i++)
        if (auto* piece = GetWearable(i); piece && !call(*piece, i))
            return;
}

bool ClothingController::HasContainable() const
{
    return std::ranges::any_of(pieces, [](auto& piece) { return piece && piece->IsContainer(); });
}

void ClothingController::Remove(int index)
{
    // An empty slot or an index out of range ends here, so removing twice does no harm.
    auto* piece = GetWearable(index);
    if (!piece)
        return;
    // The worn look must end before recycling, since ResetInstance doesn't undo it.
    piece->WearMode(false);
    ObjectManager::Recycle(*piece);
    pieces[size_t(index)] = nullptr;
}

void ClothingController::Clear()
{
    for (int i = 0; i < maxNumPieces; i++)
        Remove(i);
}
