#pragma once

#include "client/lobby/tribes/ATribeViewer.h"
#include "client/lobby/tribes/BasicTribeInfoController.h"

// A list of tribe cards. Cards are used again from one Show to the next:
//     for (const Tribe& tribe : tribes)
//         NextCard(*root, tribe->tribeId).SetAsOwner(tribe, *lobby);
//     RemoveOtherCards();
class TBaseTribeViewer : public ATribeViewer
{
public:
    void FocusOn(const TribeInfo& tribe) override;
    void Describe(engine::Fields& fields) override { fields(NAMED(infoTemplate)); }

protected:
    BasicTribeInfoController& NextCard(engine::SceneObject& parent, int tribeId);
    void RemoveOtherCards();

    // The least advanced tribes first, then those with the fewest players.
    static void Sort(Tribes& tribes);

private:
    engine::Ref<BasicTribeInfoController> infoTemplate;
    std::vector<engine::Ref<BasicTribeInfoController>> cards;
    size_t next = 0; // of them
};
