#pragma once

#include "client/hud/status/BlessingIconConfiguration.h"
#include "engine/content/Templates.h"

// The pictures of what a membership brings: content/SubscriptionIcons.xml.
struct SubscriptionProductConfig
{
    struct KeyWithIcon
    {
        std::string key;
        engine::Sprite icon;
        void Describe(engine::Fields& fields) { fields(NAMED(key, icon)); }
    };
    std::vector<KeyWithIcon> keyedIcons;
    engine::Asset<BlessingIconConfiguration> blessingIconConfig;
    void Describe(engine::Fields& fields)
    {
        fields("icon", keyedIcons);
        fields(NAMED(blessingIconConfig));
    }

    // By its key, or that of a blessing: "Blessing.BoostMaxAge". May be none.
    engine::Sprite FindIconByKey(std::string_view iconKey) const;
};
