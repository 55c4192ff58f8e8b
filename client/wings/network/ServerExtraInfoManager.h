#pragma once

#include "client/core/text/LanguageVariedText.h"
#include "engine/scene/Singleton.h"

// What a server's owner tells of it on a page of its own. It is kept for as long as the check sum stays the same, also
// on the disk.
class ServerExtraInfoManager : public engine::Singleton<ServerExtraInfoManager>
{
public:
    struct ServerExtraInfo
    {
        LanguageVariedText nameOverride, shortDescription, longDescription;
        int priority = 0;
        std::string beginTimeMillis, endTimeMillis;
        void Describe(engine::Fields& fields);
    };
    // Either what was found, or what was wrong.
    using RetrieveCB = std::function<void(const ServerExtraInfo* info, const std::string& error)>;

    // With an empty check sum it is kept for this run alone.
    void RetrieveExtraInfo(const std::string& url, const std::string& checkSum, RetrieveCB retrieveCB);
    static std::string GetMD5Hash(std::string_view input); // 32 upper-case digits

private:
    struct Hosted
    {
        ServerExtraInfo extra;
        std::string checkSum;
        void Describe(engine::Fields& fields) { fields(NAMED(extra, checkSum)); }
    };
    const Hosted* Find(const std::string& url);
    engine::Routine Download(std::string url, std::string checkSum, RetrieveCB retrieveCB);

    std::map<std::string, Hosted> cached; // by address
};
