/*
 * Fades the whole wall out over its cut one and back. Decide turns mode and viewing centre into
 * isCut and enables the component when that changes; OnFrame then moves share towards it until
 * Show finds the end reached and disables it.
 */
#include "client/objects/parts/SeeThroughController.h"

#include "client/objects/InstancedObject.h"

void SeeThroughController::Initialize(InstancedObject& root)
{
    view = &root;
    whole = Get<engine::SpriteRenderer>();
    // A sprite set beforehand stays. If there is none either way, Decide leaves the wall whole.
    if (std::string low = "objects/" + root.name() + "_low"; !cutAway->sprite() && engine::Sprite::Exists(low))
        cutAway->sprite(engine::Sprite::Find(low));
    Listen(root.onPositionChanged, [this](IObject&, engine::Vector3) { Decide(); });
    Show();
}

void SeeThroughController::SetMode(ESeeThroughMode value)
{
    mode = value;
    Decide();
}

void SeeThroughController::SetViewingCenterPos(TilePosition tile)
{
    viewingCenter = tile;
    Decide();
}

// A wall that runs north hides hardly anything.
bool SeeThroughController::HidesSomething() const
{
    constexpr int behind = 4, aside = 5; // tiles
    TilePosition way = viewingCenter - view->gridPosition();
    // For a wall at (10, 10) a centre at (12, 13) is hidden, one at (10, 9) is not, as it lies on
    // the other side.
    return view->layer() != "wall_v" && way.y >= 0 && way.y <= behind && std::abs(way.x) <= aside;
}

void SeeThroughController::Decide()
{
    // Mode and centre may be set before Initialize; they are kept and count at the next Decide.
    if (!view || !cutAway->sprite())
        return;
    bool wanted = mode == ESeeThroughMode::all || (mode == ESeeThroughMode::automatic && HidesSomething());
    if (std::exchange(isCut, wanted) != wanted)
        enabled(true);
}

void SeeThroughController::OnFrame()
{
    constexpr float seconds = 0.2f;
    // A frame of 0.05 s moves the share by 0.25. A change of mind halfway goes on from the present
    // share.
    share = std::clamp(share + (isCut ? -1 : 1) * clock().delta() / seconds, 0.f, 1.f);
    Show();
}

void SeeThroughController::Show()
{
    engine::Color color = whole->color();
    color.a = share;
    whole->color(color);
    whole->enabled(share > 0);
    cutAway->object().active(share < 1);
    // The exact comparison works because the clamp ends at exactly 0 or 1.
    enabled(share != (isCut ? 0 : 1));
}
