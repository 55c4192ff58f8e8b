#pragma once

#include "client/head/HeadService.h"
#include "client/kit/widgets/ButtonWithSoulPointCost.h"
#include "client/lobby/tribes/ATribeViewer.h"
#include "client/lobby/tribes/ClanStatsViewController.h"
#include "engine/ui/Toggle.h"

// The tab of the clans that belong to nobody: back to the last one, or into any other that still lives.
class RandomClanViewer : public ATribeViewer
{
public:
    void Show(Tribes systemTribes) override; // the player's last one comes first
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    void OnClickPlayProgressing() { Ask(&HeadService::GetProgressingRandomClanToPlay); }
    void OnClickPlayStoneAge() { Ask(&HeadService::GetStoneAgeRandomClanToPlay); }
    void OnClickPlayBronzeAge() { Ask(&HeadService::GetBronzeAgeRandomClanToPlay); }
    void OnClickPlayIronAge() { Ask(&HeadService::GetIronAgeRandomClanToPlay); }

private:
    void ShowLastClan(const Tribe& tribe);
    void ShowLastClanButton(const std::string& description, const std::string& label, bool interactable);
    void Ask(engine::Routine (*find)(HeadService::ClanFound));

    engine::Ref<engine::Text> menuDescriptionHeaderText, playerTechProgressText, lastPlayDescriptionText,
        playSpecificTechAgeDescText;
    engine::Ref<ClanStatsViewController> lastClanViewer;
    engine::Ref<engine::Toggle> lastClanDetailExpandToggle;
    engine::Ref<ButtonWithSoulPointCost> playLastClanButton, playProgressingButton, playStoneAgeButton,
        playBronzeAgeButton, playIronAgeButton;
    engine::Connection playLast;
};
