#pragma once

#include "engine/ui/Text.h"

class HumanoidController;
namespace Game::Services
{
struct PlayerEnvironment;
}

// A gauge with two marks: how warm the own character is, and how warm it will become here.
class PlayerHeatViewController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(currPointer, tarPointer, currText, rangeArea, rangeMin, rangeMax));
    }
    void Refresh(const Game::Services::PlayerEnvironment& environment, const HumanoidController& character);

private:
    void Place(engine::Element& pointer, int heat) const;

    engine::Ref<engine::Element> currPointer, tarPointer, rangeArea;
    engine::Ref<engine::Text> currText;
    int rangeMin = -100, rangeMax = 100;
};
