#pragma once

#include "client/lobby/tribes/TBaseTribeViewer.h"

// The tab with the player's own tribes: those that he leads, and those that he belongs to or would like to.
class PrivateTribeViewer : public TBaseTribeViewer
{
public:
    void Show(Tribes tribes) override;
    void Describe(engine::Fields& fields) override;

    void OnOpenShopMenuClicked() { lobby->OnOpenStoreMenu(EProductType::private_server); }
    void OnAddMemberClicked() { lobby->BrowseMemberTribeCandidates(); }

private:
    engine::Ref<engine::Text> ownedTextInfo, memberTextInfo;
    engine::Ref<engine::SceneObject> ownedRoot, memberRoot, addMemberButton;
};
