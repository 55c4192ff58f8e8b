/*
 * Keeps one constant table that gives each listed skill its text and the currency it earns. ToText
 * and ToCurrencyCategory both go through Find, so a skill without a row has neither a name nor a
 * currency. They differ in what they make of a miss: one falls back to a text, the other to no
 * value. Nothing here changes at run time.
 */
#include "client/core/actions/SkillType.h"

namespace Data
{

using Actions::SkillType;

namespace
{
struct Skill
{
    SkillType type;
    std::string_view name;
    CurrencyCategory earns;
};
} // namespace

// The enum's numbers have gaps, such as 6 and 18, so a row is found by its type and not by its
// position. The order of rows is free, but a new skill needs a row here as well as its enumerator.
static constexpr std::array skills{
    Skill{SkillType::Primitive_toolmaking, "Primitive_toolmaking", CurrencyCategory::Prosperity},
    Skill{SkillType::Firestarting, "Firestarting", CurrencyCategory::Survival},
    Skill{SkillType::Forestry, "Forestry", CurrencyCategory::Prosperity},
    Skill{SkillType::Woodworking, "Woodworking", CurrencyCategory::Culture},
    Skill{SkillType::Weaving, "Weaving", CurrencyCategory::Culture},
    Skill{SkillType::Primitive_cooking, "Primitive_cooking", CurrencyCategory::Culture},
    Skill{SkillType::Hunting, "Hunting", CurrencyCategory::Survival},
    Skill{SkillType::Butchering, "Butchering", CurrencyCategory::Survival},
    Skill{SkillType::Sewing, "Sewing", CurrencyCategory::Culture},
    Skill{SkillType::Farming, "Farming", CurrencyCategory::Prosperity},
    Skill{SkillType::Building, "Building", CurrencyCategory::Culture},
    Skill{SkillType::Gathering, "Gathering", CurrencyCategory::Survival},
    Skill{SkillType::Pottery, "Pottery", CurrencyCategory::Culture},
    Skill{SkillType::Bronze_working, "Bronze_working", CurrencyCategory::Prosperity},
    Skill{SkillType::Mining, "Mining", CurrencyCategory::Prosperity},
    Skill{SkillType::Blacksmithing, "Blacksmithing", CurrencyCategory::Prosperity},
    Skill{SkillType::Husbandry, "Husbandry", CurrencyCategory::Prosperity},
};

// The pointer leads into the constant table and stays valid for the whole run. Null means no row,
// which is also the case for None.
static const Skill* Find(SkillType type)
{
    auto found = std::find_if(skills.begin(), skills.end(), [&](const Skill& skill) { return skill.type == type; });
    return found == skills.end() ? nullptr : &*found;
}

std::string Actions::ToText(SkillType type)
{
    const Skill* skill = Find(type);
    // None has no row and is named here; a number the enum doesn't know, say 6, becomes "6".
    return skill ? std::string(skill->name) : type == SkillType::None ? "None" : std::to_string(int(type));
}

std::optional<CurrencyCategory> ToCurrencyCategory(SkillType type)
{
    const Skill* skill = Find(type);
    return skill ? std::optional(skill->earns) : std::nullopt;
}

} // namespace Data
