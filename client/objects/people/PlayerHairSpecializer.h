#pragma once

#include "engine/scene/SceneObject.h"

// Gives a body the hair that the server names by number.
class PlayerHairSpecializer : public engine::Component
{
public:
    struct Variant
    {
        std::string hair; // name of a sprite
        std::string back; // what falls behind the body; may be none
        void Describe(engine::Fields& fields);
    };
    std::vector<Variant> variants;
    engine::Ref<engine::SceneObject> hair, back; // the bones that show it

    void Describe(engine::Fields& fields) override;
    void SetHair(int code); // a number beyond the variants changes nothing
};
