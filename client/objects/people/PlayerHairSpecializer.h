#pragma once

#include "client/objects/people/PlayerRigSpecializer.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/SceneObject.h"

// Gives a body the looks that the server names by the number of its hair.
class PlayerHairSpecializer : public engine::Component
{
public:
    struct Variant
    {
        engine::Sprite hair;
        engine::Sprite underHat; // none: the same hair
        engine::Sprite back;     // what falls behind the body; may be none
        engine::Color color;
        engine::Color skin = PlayerRigSpecializer::usualSkin, eyes = PlayerRigSpecializer::usualEyes; // that go with it
        void Describe(engine::Fields& fields);
    };
    std::vector<Variant> variants;

    void Describe(engine::Fields& fields) override;
    void SetHair(int code, bool withHat = false); // a number beyond the variants changes nothing
};
