#include "client/wings/signin/RegionDropdown.h"

#include "client/contracts/RegionName.h"
#include "client/core/settings/GlobalSettingsManager.h"
#include "client/core/text/CultureManager.h"
#include "client/head/UrlUtils.h"

void RegionDropdown::Setup(engine::Dropdown& dropdown)
{
    const std::string current = GetNonPreviewRegion(GlobalSettingsManager::Current().region());
    std::vector<engine::DropdownOption> options;
    int chosen = 0;
    for (const auto* server : HeadServerManager::Current().GetVisibleHeadServers())
    {
        if (server->name == current)
            chosen = int(options.size());
        options.push_back({CultureManager::GetLocalizedRegionName(server->name)});
    }
    dropdown.options(std::move(options));
    dropdown.value(chosen, engine::Notify::No);
}

std::string RegionDropdown::Current()
{
    const auto* server = UrlUtils::getCurrentHeadServer();
    return server ? CultureManager::GetLocalizedRegionName(server->name) : "";
}

std::string RegionDropdown::RegionAt(int option)
{
    return HeadServerManager::Current().GetVisibleHeadServers().at(size_t(option))->name;
}
