/*
 * Keeps a store of cards that is reused between draws. NextCard hands them out in turn and creates
 * one when the store runs out; RemoveOtherCards destroys the rest and rewinds, so it must end each
 * draw.
 */
#include "client/lobby/tribes/TBaseTribeViewer.h"

#include "engine/scene/Runtime.h"
#include "engine/ui/ScrollView.h"

static std::string NameOf(int tribeId) { return fmt::format("tribe_{}", tribeId); }

BasicTribeInfoController& TBaseTribeViewer::NextCard(engine::SceneObject& parent, int tribeId)
{
    if (next == cards.size())
        cards.push_back(&engine::Copy(*infoTemplate, &parent));
    BasicTribeInfoController& card = *cards[next++];
    engine::SceneObject& place = card.object();
    if (place.parent() != &parent)
        place.SetParent(&parent, engine::Placement::KeepLocal);
    // Counted after the move, so the card becomes the last child: with four children its index is
    // 3. Thus cards appear in the order of the calls.
    place.siblingIndex(int(parent.children().size()) - 1);
    place.name = NameOf(tribeId);
    return card;
}

void TBaseTribeViewer::RemoveOtherCards()
{
    for (; cards.size() > next; cards.pop_back())
        engine::Destroy(&cards.back()->object());
    next = 0;
}

void TBaseTribeViewer::FocusOn(const TribeInfo& tribe)
{
    // Cards are found by the name that NextCard gave them.
    for (auto& card : cards)
        if (card->object().name == NameOf(tribe.tribeId))
            if (auto* list = object().GetInChildren<engine::ScrollView>())
                return list->Reveal(*card->Get<engine::Element>());
}

void TBaseTribeViewer::Sort(Tribes& tribes)
{
    std::stable_sort(tribes.begin(), tribes.end(),
        [](const Tribe& x, const Tribe& y) { return TribeInfoComparer::Compare(x.get(), y.get()) < 0; });
}
