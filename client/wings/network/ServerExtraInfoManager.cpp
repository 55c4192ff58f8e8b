/*
 * Answers requests for a server's description from memory, then from disk, and downloads it only
 * if neither holds one with the wanted check sum. Each download replaces the entry in memory, and
 * the callback gets a pointer into that entry.
 */
#include "client/wings/network/ServerExtraInfoManager.h"

#include "client/core/cipher/Signatures.h"
#include "engine/net/WebRequest.h"
#include "engine/store/DataFolder.h"
#include "engine/store/File.h"
#include "engine/store/Json.h"

void ServerExtraInfoManager::ServerExtraInfo::Describe(engine::Fields& fields)
{
    fields(NAMED(nameOverride, priority, shortDescription, longDescription, beginTimeMillis, endTimeMillis));
}

std::string ServerExtraInfoManager::GetMD5Hash(std::string_view input) { return UpperCaseMd5(input); }

static std::filesystem::path FileOf(const std::string& url)
{
    // An address holds characters such as slashes that can't stand in a file name, but its hash
    // has none.
    return engine::DataFolder() / ServerExtraInfoManager::GetMD5Hash(url);
}

const ServerExtraInfoManager::Hosted* ServerExtraInfoManager::Find(const std::string& url)
{
    auto found = cached.find(url);
    if (found == cached.end())
        if (auto written = engine::ReadFile(FileOf(url)))
        {
            // A file that no longer parses is removed, so the next search doesn't stumble over it
            // again.
            if (auto hosted = engine::FromJson<Hosted>(*written))
                found = cached.emplace(url, std::move(*hosted)).first;
            else
                std::filesystem::remove(FileOf(url));
        }
    return found == cached.end() ? nullptr : &found->second;
}

void ServerExtraInfoManager::RetrieveExtraInfo(
    const std::string& url, const std::string& checkSum, RetrieveCB retrieveCB)
{
    if (const Hosted* known = Find(url); known && known->checkSum == checkSum)
        return retrieveCB(&known->extra, "");
    cached.erase(url);
    Start(Download(url, checkSum, std::move(retrieveCB)));
}

// The parameters are taken by value because the routine outlives the call that started it, and
// references would dangle after the first wait.
engine::Routine ServerExtraInfoManager::Download(std::string url, std::string checkSum, RetrieveCB retrieveCB)
{
    engine::HttpAnswer answer = co_await engine::WebRequest::Send({.address = url});
    if (!answer.succeeded())
        co_return retrieveCB(nullptr, answer.error);
    std::string fault;
    auto info = engine::FromJson<ServerExtraInfo>(answer.body, &fault);
    if (!info)
        co_return retrieveCB(nullptr, fault);
    const Hosted& hosted = cached[url] = {std::move(*info), checkSum};
    if (!checkSum.empty() && !engine::WriteFile(FileOf(url), engine::ToJson(hosted)))
        engine::Log::Warning("What {} tells can't be kept", url);
    retrieveCB(&hosted.extra, "");
}
