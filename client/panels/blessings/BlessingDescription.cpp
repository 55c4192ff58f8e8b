/*
 * Builds the text that explains a blessing: the translated effect with its numbers filled in, then
 * a line on how much an activation adds. Either part may be empty.
 */
#include "client/panels/blessings/BlessingDescription.h"

#include "client/core/text/CultureManager.h"
#include "client/kit/widgets/TextIcons.h"

using namespace Game::Blessing;
using Tr = CultureManager::Tr;

// {0} is a line break in all of them.
static std::string DescribeEffect(const BlessingDef& def)
{
    // The arguments below go by position, so their order has to match the placeholders of the
    // translations.
    const std::string pattern = Tr::blessingDescription(def.name);
    const engine::Vector3 more = def.value3f;
    switch (def.effect)
    {
        case BlessingEffect::BoostMedalGain:
        {
            auto medal = [](int which) { return TextIcons::PrintCurrencySprite(which, /*sizeBump*/ 8); };
            return CultureManager::Format(pattern, "\n", more.x, more.y, more.z, medal(0), medal(1), medal(2));
        }
        case BlessingEffect::SurvivalAggregation:
            return CultureManager::Format(pattern, "\n", def.value, more.x, more.y);
        case BlessingEffect::FamilyExpSharePlaceholder:
            // Rounded to a whole number, unlike in the other cases.
            return CultureManager::Format(pattern, "\n", std::nearbyint(def.value), more.x, more.y);
        default: return CultureManager::Format(pattern, "\n", def.value);
    }
}

static std::string DescribeExtension(const BlessingDef& def)
{
    // Whole minutes: 5400 seconds give 90, and 90 seconds give 1.
    const int minutes = def.durationSecs / 60;
    // Tested first, so a tribe blessing gets its line even if it lasts for one life.
    if (def.type == BlessingType::Tribe)
        return CultureManager::Format(Tr::ui("Every activation adds {0} minutes to this blessing."), minutes);
    if (def.isFromFood() || def.lastForOneLife)
        return "";
    return CultureManager::Format(Tr::ui("Every activation adds {0} minutes to this trait."), minutes);
}

std::string DescribeBlessing(const BlessingDef& def)
{
    std::string effect = DescribeEffect(def), extension = DescribeExtension(def);
    // The line break goes in when both parts have text.
    return effect + (effect.empty() || extension.empty() ? "" : "\n") + extension;
}
