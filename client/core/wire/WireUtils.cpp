#include "client/core/wire/WireUtils.h"

namespace Protocol::Serialization::Utils
{

static constexpr int ages = 30;

TechLevel ToTechLevel(zell::objdef::ETechAge techAge)
{
    int age = int(techAge);
    if (age < 0 || age >= ages)
        throw std::out_of_range(fmt::format("techAge: {}", age));
    return TechLevel(age + 1);
}

zell::objdef::ETechAge ToTechAge(TechLevel level)
{
    if (int(level) < 1 || int(level) > ages)
        throw std::out_of_range(fmt::format("fail to convert TechLevel.{} to any ETechAge", ToText(level)));
    return zell::objdef::ETechAge(int(level) - 1);
}

} // namespace Protocol::Serialization::Utils
