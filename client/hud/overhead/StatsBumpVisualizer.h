/*
 * Declares a component with handlers for changes of several values, a queue of pending bumps and a
 * pool of views that are free for use.
 */
#pragma once

#include "client/hud/overhead/ValueBumpVFXController.h"
#include "client/services/IPlayerService.h"

// Shows what the own character gains or pays, one thing after the other.
class StatsBumpVisualizer : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnFrame() override;

    void OnSoulPointChanged(int value, int delta);
    void OnKarmaChanged(int value, int delta);
    void OnMedalChanged(Data::CurrencyCategory category, int delta);
    void OnSkillExpBumped(Game::Services::SkillExpBumpParams gained);

private:
    struct Bump
    {
        std::string text;
        engine::Sprite icon;
        // ClearAndRestart divides a value by its high value, hence a default of 1 and not 0.
        int value = 0, highValue = 1;
        double seconds = 1;
    };
    ValueBumpVFXController& TakeView();

    engine::Ref<ValueBumpVFXController> bumpTemplate;
    engine::Sprite spIcon, karmaIcon, expIcon;
    // There are three pictures, so a category is a valid index only with a number from 0 to 2.
    std::array<engine::Sprite, 3> medalIcons; // by CurrencyCategory

    std::deque<Bump> changes;
    std::vector<engine::Ref<ValueBumpVFXController>> pool; // those that have faded
    double popTime = -1;
};
