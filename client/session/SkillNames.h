#pragma once

#include "client/core/actions/SkillType.h"
#include "client/core/text/CultureManager.h"

// The skill's name as the player reads it.
inline std::string GetLocalizedSkillType(Data::Actions::SkillType type)
{
    using Data::Actions::SkillType;
    std::string name = ToText(type);
    if (type == SkillType::None || std::isdigit(uint8_t(name[0])))
        name = "Unknown skill";
    else if (type == SkillType::Bronze_working)
        name = "BronzeWorking"; // the key of its translation
    return CultureManager::Tr::ui(name);
}
