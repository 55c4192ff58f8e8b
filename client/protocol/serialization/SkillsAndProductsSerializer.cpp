/*
 * Builds a map from each skill to the names of its products, along with the list of experience
 * levels.
 */
#include "client/protocol/serialization/SkillsAndProductsSerializer.h"

#include "client/protocol/serialization/TypeConversion.h"
#include "client/protocol/serialization/Wire.h"

namespace Protocol::Serialization
{

SkillsAndProductsSerializer::SkillsAndProducts SkillsAndProductsSerializer::Deserialize(
    const zell::servermsg::SkillsAndProducts& dto)
{
    SkillsAndProducts result;
    // Assignment replaces, so a skill listed twice keeps only the products of its last entry.
    for (const zell::servermsg::SkillProducts* skill : Each(dto.skills()))
        result.products[TypeConversion::Convert(skill->skill())] = ToTexts(skill->products());
    result.experienceLevels = ToList(dto.experience_levels());
    return result;
}

} // namespace Protocol::Serialization
