#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/SceneObject.h"

// Gives a body the hair that the server names by number.
class PlayerHairSpecializer : public engine::Component
{
public:
    struct Variant
    {
        engine::Sprite hair;
        engine::Sprite back; // what falls behind the body; may be none
        engine::Color color;
        void Describe(engine::Fields& fields);
    };
    std::vector<Variant> variants;

    void Describe(engine::Fields& fields) override;
    void SetHair(int code); // a number beyond the variants changes nothing
};
