/*
 * Looks up the picture for one line of a membership's description, first among the icons listed by
 * key, then among those of the blessings. A listed key therefore wins over a blessing of the same
 * name.
 */
#include "client/lobby/shop/SubscriptionProductConfig.h"

engine::Sprite SubscriptionProductConfig::FindIconByKey(std::string_view iconKey) const
{
    if (auto found = std::ranges::find(keyedIcons, iconKey, &KeyWithIcon::key); found != keyedIcons.end())
        return found->icon;

    // Split at the first dot: "Blessing.BoostMaxAge" gives the type "Blessing" and the effect
    // "BoostMaxAge".
    const size_t point = iconKey.find('.');
    if (point == iconKey.npos)
        return {};
    auto type = engine::EnumNames<BlessingIconConfiguration::Type>::Find(iconKey.substr(0, point));
    auto effect = engine::EnumNames<Game::Blessing::BlessingEffect>::Find(iconKey.substr(point + 1));
    for (const auto& mapping : blessingIconConfig->mappings)
        if (mapping.type == type && mapping.effect == effect)
            return mapping.icon;
    return {};
}
