/*
 * Exchanges signed JSON with the notice service and keeps a store of downloaded pictures.
 * Announcements stay here for later readers, a maintenance answer goes straight to the routine
 * that awaits it, and the answer to a login report is dropped. Pictures go their own way:
 * callbacks queue in a Download, TakePicture serves them, and OnFrame clears out old entries.
 * Without an address or a key the service counts as off, while pictures can still be loaded.
 */
#include "client/china/ChinaSpecificAnnouncementManager.h"

#include "client/core/cipher/Signatures.h"
#include "client/head/HttpUtils.h"
#include "client/head/UrlUtils.h"
#include "engine/content/Templates.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Texture.h"

using engine::HttpAnswer;
using engine::Log;

static constexpr int patience = 10; // seconds

void ChinaSpecificAnnouncementManager::OnCreate()
{
    engine::Templates::Current().ReadRecord("NoticeService", service);
    if (otherAddress)
        service.address = *otherAddress;
    if (!isOn())
        Log::Information("There is no notice service");
}

// Everything through "://" is cut first, because its colon would otherwise end the name right
// after the scheme. What follows is cut at the first colon or slash, so port and path go too.
// Without a head server the region is empty.
std::string ChinaSpecificAnnouncementManager::GetCurrentFetchRegion()
{
    const auto* server = UrlUtils::getCurrentHeadServer();
    std::string host = server ? server->domain : "";
    if (size_t scheme = host.find("://"); scheme != host.npos)
        host.erase(0, scheme + 3);
    return host.substr(0, host.find_first_of(":/"));
}

NoticeRequest ChinaSpecificAnnouncementManager::NewRequest() const
{
    NoticeRequest request{Now(), GetCurrentFetchRegion(), ""};
    // The order of the parts counts: region "head" at second 1700000000 is signed as
    // "head1700000000" followed by the key.
    request.sign = Md5(request.region + std::to_string(request.now) + service.key);
    return request;
}

engine::Routine ChinaSpecificAnnouncementManager::FetchAnnouncements()
{
    const NoticeRequest request = NewRequest();
    // Until the answer is in, Fetch starts no second request.
    fetching = true;
    lastRegion = request.region;
    const HttpAnswer exchange = co_await HttpUtils::PostJson(service.address + "/announcement", request, {}, patience);
    fetching = false;
    lastTime = {clock().utc()};
    // A failed exchange and an unreadable body both leave the old announcements in place. lastTime
    // has moved on by then, so it tells of the last try and not of the last success.
    auto answer = exchange.succeeded() ? engine::FromJson<AnnouncementResponse>(exchange.body) : std::nullopt;
    succeeded = answer.has_value();
    if (!succeeded)
        co_return Log::Warning("The announcements could not be fetched: {} {}", exchange.status, exchange.error);
    announcements = std::move(answer->result);
    // Lower numbers come first, and equals keep the order of the service: priorities 2, 1, 2
    // become 1, then the first 2, then the second.
    std::ranges::stable_sort(announcements, {}, &NoticeData::priority);
}

engine::RoutineOf<ChinaSpecificAnnouncementManager::Maintenance> ChinaSpecificAnnouncementManager::PollMaintenance()
{
    // No service counts as a good answer without a notice, so that CheckMaintenance lets the
    // player in.
    if (!isOn())
        co_return Maintenance{true};
    const HttpAnswer exchange =
        co_await HttpUtils::PostJson(service.address + "/maint_notice", NewRequest(), {}, patience);
    if (!exchange.succeeded() || exchange.status != 200)
        co_return Maintenance{false};
    std::string fault;
    // An unreadable answer is logged and then treated as no maintenance; only a failed exchange or
    // a status other than 200 counts as not fetched.
    auto answer = engine::FromJson<MaintenanceResponse>(exchange.body, &fault);
    if (!answer)
        Log::Error("The maintenance notice {}", fault);
    co_return Maintenance{true, answer ? answer->result : std::nullopt};
}

static engine::Routine Finish(HttpUtils::Request request) { co_await std::move(request); }

void ChinaSpecificAnnouncementManager::PostPlayerLogin(
    const std::string& loginId, int session_count, const std::string& name)
{
    if (!isOn())
        return;
    LoginRequest request{loginId, Now(), session_count, Now(), GetCurrentFetchRegion(), "", name};
    // Here the key stands between the region and the name, not at the end as in NewRequest.
    request.sign = Md5(fmt::format("{}{}{}{}{}{}{}", request.zqpid_uid, request.login_time, request.session_count,
        request.now, request.region, service.key, request.name));
    Start(Finish(HttpUtils::PostJson(service.address + "/login", request, {}, patience)));
}

// --- Pictures

void ChinaSpecificAnnouncementManager::GetImageFromUrl(
    const std::string& url, PictureReady callback, bool waitOnMissing)
{
    // An address is unknown, on its way (an entry without a picture) or at hand. For one on its
    // way the callback only joins the queue, so many askers cause one download.
    auto known = downloads.find(url);
    if (known != downloads.end() && known->second.picture)
        return callback(engine::Sprite(known->second.picture)); // the callback may change the list
    if (!waitOnMissing)
        return;
    if (known == downloads.end())
    {
        known = downloads.emplace(url, Download{clock().realTime()}).first;
        // The answer may come after this component is gone, hence the check of the reference.
        auto answered = [self = engine::Ref(this), url](const HttpAnswer& answer)
        {
            if (self)
                self->TakePicture(url, answer);
        };
        engine::HttpClient::Current().Send({.address = url, .timeout = std::chrono::seconds(30)}, answered);
    }
    known->second.waiting.push_back(std::move(callback));
}

void ChinaSpecificAnnouncementManager::TakePicture(const std::string& url, const HttpAnswer& answer)
{
    std::string fault = answer.error;
    auto picture =
        answer.succeeded() ? engine::Picture::TryDecode(std::as_bytes(std::span(answer.body)), fault) : std::nullopt;
    if (!picture)
    {
        Log::Warning("fail to download the image from url {}: {}", url, fault);
        // Forgets the waiting callbacks uncalled, and lets the next request for this address try
        // again.
        downloads.erase(url);
        return;
    }
    Download& download = downloads[url];
    engine::Sprite sprite(std::make_shared<engine::Texture>(*picture));
    // The picture is stored and the queue taken out before the first callback runs. A callback may
    // thus ask for pictures again without disturbing the loop, and gets this one at once.
    download.picture = sprite;
    for (const PictureReady& ready : std::exchange(download.waiting, {}))
        ready(sprite);
}

void ChinaSpecificAnnouncementManager::OnFrame()
{
    // The age counts from the request: a picture asked for at second 100 goes in the first frame
    // after second 1900. Entries on their way stay, since callbacks wait in them.
    constexpr double validSeconds = 1800; // whoever still shows a picture keeps it
    if (!downloads.empty())
        std::erase_if(downloads, [now = clock().realTime()](const auto& each)
            { return each.second.picture && now - each.second.began > validSeconds; });
}
