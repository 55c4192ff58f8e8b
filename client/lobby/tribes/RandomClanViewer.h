/*
 * Declares the tab for ownerless clans. The age buttons and the progress button each ask the head
 * server for a clan of their kind and leave the outcome to PlayFoundClan; the button for the last
 * clan goes to the lobby directly.
 */
#pragma once

#include "client/head/HeadService.h"
#include "client/kit/widgets/ButtonWithSoulPointCost.h"
#include "client/lobby/tribes/ATribeViewer.h"
#include "client/lobby/tribes/ClanStatsViewController.h"
#include "client/lobby/tribes/EnterTribe.h"
#include "engine/ui/Toggle.h"

// The tab of the clans that belong to nobody: back to the last one, or into any other that still lives.
class RandomClanViewer : public ATribeViewer
{
public:
    void Show(Tribes systemTribes) override; // the player's last one comes first
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    void OnClickPlayProgressing() { PlayFoundClan(*lobby, HeadService::GetProgressingRandomClanToPlay()); }
    void OnClickPlayStoneAge() { PlayFoundClan(*lobby, HeadService::GetStoneAgeRandomClanToPlay()); }
    void OnClickPlayBronzeAge() { PlayFoundClan(*lobby, HeadService::GetBronzeAgeRandomClanToPlay()); }
    void OnClickPlayIronAge() { PlayFoundClan(*lobby, HeadService::GetIronAgeRandomClanToPlay()); }

private:
    // Takes null when no last clan is found, and then shows the button disabled.
    void ShowLastClan(const Tribe& tribe);
    void ShowLastClanButton(const std::string& description, const std::string& label, bool interactable);

    engine::Ref<engine::Text> menuDescriptionHeaderText, playerTechProgressText, lastPlayDescriptionText,
        playSpecificTechAgeDescText;
    engine::Ref<ClanStatsViewController> lastClanViewer;
    // Read at each draw to decide whether lastClanViewer is visible.
    engine::Ref<engine::Toggle> lastClanDetailExpandToggle;
    engine::Ref<ButtonWithSoulPointCost> playLastClanButton, playProgressingButton, playStoneAgeButton,
        playBronzeAgeButton, playIronAgeButton;
    // Set while the last clan is alive and has room, otherwise empty. It is a member so that the
    // next draw can replace the handler together with the tribe it captured.
    engine::Connection playLast;
};
