#pragma once

#include "client/head/HeadService.h"
#include "client/kit/theme/SkinnableButton.h"
#include "client/lobby/tribes/BasicTribeInfoController.h"
#include "engine/ui/InputField.h"

// A tribe's member to be: a slot that a member code can be saved into.
class ServerSlotRowController : public engine::Component
{
public:
    engine::Ref<engine::Text> serverName;
    engine::Ref<SkinnableButton> confirmButton;
    void Describe(engine::Fields& fields) override { fields(NAMED(serverName, confirmButton)); }
};

// The panel in which the player types an invitation code. It finds the tribe, and keeps asking while it is open, so
// that the card is up to date. A guest plays from the card; a member saves the tribe into one of his slots.
class RedeemInvitationCodePopupController : public engine::Component
{
public:
    static constexpr int kCodeLength = 6;

    void Show(ILobby& lobby);
    void OnRedeemCodeClicked();

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    engine::Routine Redeem(std::string code);
    bool OnRedeemed(const std::string& code, const HeadAnswer<TribeRedeemed>& redeemed); // whether to go on asking
    void OnReceiveError(const std::string& error);
    void SetupMemberSlots(const std::string& code);
    engine::Routine SaveInSlot(std::string code, int slotIndex);
    void AddSlot(const std::string& code, int slotIndex, const std::string& tribe, const char* button);

    engine::Ref<ILobby> lobby;
    engine::Ref<engine::Text> codeInputDescription, outputMessage, slotDescription;
    engine::Ref<engine::InputField> codeInputField;
    engine::Ref<SkinnableButton> redeemButton;
    engine::Ref<engine::SceneObject> outputsRoot, slotOptions, slotRowRoot;
    engine::Ref<BasicTribeInfoController> tribeRow;
    engine::Ref<ServerSlotRowController> slotRowTemplate;
    engine::RoutineHandle repeating;
    std::vector<engine::Connection> saves; // one for each slot
};
