#pragma once

#include "client/wings/people/ExpandableFamilyGroupController.h"
#include "client/wings/people/InteractionEvents.h"

// Who lives in the world, by families. Families without a name come last, and so do people in theirs.
class PlayerBrowserUIController : public engine::Component
{
public:
    InteractionEvents::ObserveTargetPickedEvent observeTargetPicked;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    void Display();
    void Close();
    void SelectPlayer(uint64_t playerId, bool watched); // from now on this one is watched, or nobody any more
    bool isWatched(uint64_t playerId) const { return playerId == watchedPlayer; }

private:
    engine::Ref<ExpandableFamilyGroupController> familyGroupPrefab;
    engine::Ref<SkinnableButton> closeButton;
    engine::Ref<engine::SceneObject> listRoot;
    uint64_t watchedPlayer = 0;
};
