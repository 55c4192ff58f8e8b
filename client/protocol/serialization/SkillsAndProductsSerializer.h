#pragma once

#include "client/core/actions/SkillType.h"

namespace zell::servermsg
{
struct SkillsAndProducts;
}

namespace Protocol::Serialization
{

// Reads the packaged list of what each skill makes and how much experience its levels take.
struct SkillsAndProductsSerializer
{
    struct SkillsAndProducts
    {
        std::map<Data::Actions::SkillType, std::vector<std::string>> products;
        std::vector<int32_t> experienceLevels; // where each level begins
    };

    static SkillsAndProducts Deserialize(const zell::servermsg::SkillsAndProducts& dto);
};

} // namespace Protocol::Serialization
