/*
 * Gives a body the colours, hair and clothes of one entry in people. Shown finds the entry by the
 * static id in drawn, which all instances share, and draws one by lot if there is none. OnCreate
 * sets colours and hair, and OnStart goes through the clothes.
 */
#include "client/puppet/PersonLook.h"

#include "client/objects/animation/RandomBetween.h"
#include "client/objects/people/PlayerHairSpecializer.h"
#include "client/objects/people/PlayerRigSpecializer.h"
#include "client/puppet/ClothingController.h"
#include "engine/draw/SpriteRenderer.h"

void PersonLook::Person::Describe(engine::Fields& fields)
{
    fields(NAMED(id, skin, eyes, hair, hat, top, bottom, shoes, bag));
}

const PersonLook::Person& PersonLook::Shown() const
{
    if (!drawn)
        drawn = people[size_t(RandomBetween(0, float(people.size()))) % people.size()].id;
    // The remainder catches a draw that reaches the upper end: of 3 people, 2.7 gives index 2 and
    // 3.0 gives 0. The list must not be empty.
    auto found = std::ranges::find(people, *drawn, &Person::id);
    return found == people.end() ? people.front() : *found;
}

void PersonLook::OnCreate()
{
    auto* body = Get<PlayerRigSpecializer>();
    body->color = Shown().skin;
    body->eyeColor = Shown().eyes;
    Get<PlayerHairSpecializer>()->SetHair(Shown().hair);
}

// What isn't worn is taken off; without clothes there are leaves.
void PersonLook::OnStart()
{
    using enum EClothing;
    auto& clothes = *object().GetInParents<ClothingController>();
    const Person& person = Shown();
    // Slots 2 and 3 share the picture of the shoes. A picture shows only where a piece is there to
    // carry it.
    for (auto [slot, picture] : {std::pair(0, &person.hat), {1, &person.top}, {2, &person.shoes}, {3, &person.shoes},
             {4, &person.bottom}, {5, &person.bag}})
        if (DeprecatedObjectController* piece = clothes.GetWearable(slot))
        {
            if (*picture)
                piece->visualRoot().GetInChildren<engine::SpriteRenderer>()->sprite(*picture);
            else
                clothes.Remove(slot);
        }
    // This is asked after the loop, which may have taken pieces off.
    object().FindDeep("leaf_body")->active(!clothes.HasWearable(Tunic));
    object().FindDeep("leaf_bottom")->active(!clothes.HasWearable(Bottom));
}
