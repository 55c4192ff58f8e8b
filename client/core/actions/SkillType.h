#pragma once

#include "client/contracts/GeneralCurrency.h"
#include "engine/base/Standard.h"

namespace Data::Actions
{

// What characters get better at. The numbers are those of the server.
enum class SkillType
{
    None = 0,
    Primitive_toolmaking = 1,
    Firestarting = 2,
    Forestry = 3,
    Woodworking = 4,
    Weaving = 5,
    Primitive_cooking = 7,
    Hunting = 10,
    Butchering = 11,
    Sewing = 12,
    Farming = 13,
    Building = 14,
    Gathering = 15,
    Pottery = 16,
    Bronze_working = 17,
    Mining = 19,
    Blacksmithing = 20,
    Husbandry = 21,
};

std::string ToText(SkillType skill); // "Primitive_toolmaking"; the number when there is no such skill

} // namespace Data::Actions

namespace Data
{

// The currency that work of a skill earns; none for None.
std::optional<CurrencyCategory> ToCurrencyCategory(Actions::SkillType skill);

} // namespace Data
