#pragma once

#include "client/head/records/TribeRecords.h"
#include "engine/scene/Singleton.h"

// The tribes that the player sees, owns and belongs to, as the head server last listed them. HeadService fills it; the
// lobby changes single tribes after the player's own actions.
class TribeSlotManager : public engine::Singleton<TribeSlotManager>
{
public:
    using Tribe = std::shared_ptr<TribeInfo>;
    using Tribes = std::vector<Tribe>;
    using Membership = std::optional<PlayersOwnMembership>;

    TribeSlotManager();

    std::optional<Tribes> allVisibleTribes; // none before the first list
    Tribes ownedTribes;                     // by their ids
    Tribes memberTribes;                    // by their slots
    Tribes ownerlessTribes;                 // everybody's
    Tribes ownerfulPublicOnlineTribes;
    Tribe cachedGuestTribe; // that the saved code opens
    PublicGameOptions publicGameOptions;
    const std::vector<BeginnerPart>& beginnerProgress() const { return publicGameOptions.beginnerProgress; }
    bool allowApplyMembership = true;
    bool hasAnyUnviewedMemberApplication() const { return unviewedApplication; }
    engine::Event<bool> anyUnviewedMemberApplicationChanged;

    // The code of the last tribe that the player has visited as a guest; kept on the disk.
    const std::string& cachedGuestInvitationCode() const { return guestCode; }
    void cachedGuestInvitationCode(std::string code);
    void ClearCachedGuest();

    void Reset();
    void Update(const PlayerAwareTribesDTO& list);
    void UpdateTribes(std::optional<Tribes> tribes, const std::vector<int>& ownerlessIds, bool allowApplyMembership);
    void UpdatePublicGameOptions(PublicGameOptions options) { publicGameOptions = std::move(options); }
    void UpdateCachedGuest(const std::string& guestCode, int tribeId);

    bool IsOwnedTribe(int tribeId, Membership* own = nullptr) const { return Has(ownedTribes, tribeId, own); }
    bool IsMemberTribe(int tribeId, Membership* own = nullptr) const { return Has(memberTribes, tribeId, own); }
    bool IsOwnerlessTribe(const TribeInfo& tribe) const { return Has(ownerlessTribes, tribe.tribeId); }
    bool IsOwnerfulPublicOnlineTribe(const TribeInfo& tribe) const
    {
        return Has(ownerfulPublicOnlineTribes, tribe.tribeId);
    }

    void AddOrUpdateOwnedTribe(const Tribe& tribe) { AddOrUpdate(ownedTribes, tribe); }
    void AddOrUpdateMemberTribe(const Tribe& tribe) { AddOrUpdate(memberTribes, tribe); }
    void RemoveOwnedTribe(const TribeInfo& tribe) { Remove(ownedTribes, tribe.tribeId); }
    void RemoveMemberTribe(const TribeInfo& tribe) { Remove(memberTribes, tribe.tribeId); }

private:
    static bool Has(const Tribes& tribes, int tribeId, Membership* own = nullptr);
    void Sort();
    void AddOrUpdate(Tribes& tribes, const Tribe& tribe);
    void Remove(Tribes& tribes, int tribeId);
    void LookForApplications();

    std::string guestCode;
    bool unviewedApplication = false;
};
