#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/SceneObject.h"

// Gives a body the looks of one of many people. Whose they are is drawn by lot, and stays from scene to scene until
// somebody draws anew.
class PersonLook : public engine::Component
{
public:
    static void DrawAnew() { drawn.reset(); }
    static void Choose(int id) { drawn = id; } // of an unknown one it is the first

    void Describe(engine::Fields& fields) override { fields("person", people); }
    void OnCreate() override; // before the parts that colour the body
    void OnStart() override;

private:
    struct Person
    {
        int id = 0;
        engine::Color skin, eyes;
        int hair = 0; // as PlayerHairSpecializer numbers it
        engine::Sprite hat, top, bottom, shoes, bag;
        void Describe(engine::Fields& fields);
    };
    const Person& Shown() const;

    static inline std::optional<int> drawn; // the id
    std::vector<Person> people;
};
