#pragma once

#include "client/china/NoticeRecords.h"
#include "engine/draw/Sprite.h"
#include "engine/net/HttpClient.h"
#include "engine/scene/Singleton.h"
#include "engine/store/DateTime.h"

// Asks the publisher's notice service for announcements and maintenance, and tells it who has signed in.
class ChinaSpecificAnnouncementManager : public engine::Singleton<ChinaSpecificAnnouncementManager>
{
public:
    struct Service // of the deployment: content/NoticeService.xml
    {
        std::string address, key;
        void Describe(engine::Fields& fields) { fields(NAMED(address, key)); }
    };
    static inline std::optional<std::string> otherAddress; // in its place, for this run

    void OnCreate() override;

    const std::string& address() const { return service.address; }

    void Fetch() // announcements; then look at these
    {
        if (!fetching && isOn())
            Start(FetchAnnouncements());
    }
    bool isFetching() const { return fetching; }
    bool fetchSuccess() const { return succeeded; }
    engine::DateTime fetchedTime() const { return lastTime; }
    const std::string& fetchRegion() const { return lastRegion; }
    const std::vector<NoticeData>& data() const { return announcements; } // the last good answer's

    struct Maintenance
    {
        bool fetched = false;
        std::optional<MaintenanceData> notice; // none: there is no maintenance
    };
    engine::RoutineOf<Maintenance> PollMaintenance();
    void PostPlayerLogin(const std::string& loginId, int session_count, const std::string& name);

    // The picture at a web address, once it is there; not at all when it can't be had. Those of the last half hour are
    // at hand. Without `waitOnMissing` only they are given.
    using PictureReady = std::function<void(const engine::Sprite&)>;
    void GetImageFromUrl(const std::string& url, PictureReady callback, bool waitOnMissing);

    void OnFrame() override;

    static std::string GetCurrentFetchRegion(); // the host of the head server

private:
    struct Download
    {
        double began = 0;
        engine::Sprite picture; // none while it is on its way
        std::vector<PictureReady> waiting;
    };
    void TakePicture(const std::string& url, const engine::HttpAnswer& answer);

    engine::Routine FetchAnnouncements();
    bool isOn() const { return !service.address.empty() && !service.key.empty(); }
    int64_t Now() const { return clock().utcMilliseconds() / 1000; }
    NoticeRequest NewRequest() const;

    Service service;
    bool fetching = false, succeeded = true;
    engine::DateTime lastTime;
    std::string lastRegion;
    std::vector<NoticeData> announcements;
    std::map<std::string, Download> downloads; // by address
};
