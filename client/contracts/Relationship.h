#pragma once

#include "engine/base/Standard.h"

namespace Game
{

// What another character is to the own one, as the server numbers it.
enum class Relationship
{
    Unknown,
    Self,
    Spouse,
    Mother,
    Father,
    Son,
    Daughter,
    Sister_Older,
    Sister_Younger,
    Brother_Older,
    Brother_Younger,
    Mothers_Mother,
    Fathers_Mother,
    Mothers_Father,
    Fathers_Father,
    Daughters_Son,
    Sons_Son,
    Daughters_Daughter,
    Sons_Daughter,
    Mothers_Brother,
    Fathers_Brother,
    Mothers_Sister,
    Fathers_Sister,
    Sisters_Daughter,
    Brothers_Daughter,
    Sisters_Son,
    Brothers_Son,
    Cousin_Female_Older,
    Cousin_Female_Younger,
    Cousin_Male_Older,
    Cousin_Male_Younger,
};

// Their names in that order, which are also the keys of their translations.
inline constexpr std::array<std::string_view, 31> relationshipNames{"Unknown", "Self", "Spouse", "Mother", "Father",
    "Son", "Daughter", "Sister_Older", "Sister_Younger", "Brother_Older", "Brother_Younger", "Mothers_Mother",
    "Fathers_Mother", "Mothers_Father", "Fathers_Father", "Daughters_Son", "Sons_Son", "Daughters_Daughter",
    "Sons_Daughter", "Mothers_Brother", "Fathers_Brother", "Mothers_Sister", "Fathers_Sister", "Sisters_Daughter",
    "Brothers_Daughter", "Sisters_Son", "Brothers_Son", "Cousin_Female_Older", "Cousin_Female_Younger",
    "Cousin_Male_Older", "Cousin_Male_Younger"};

} // namespace Game
