#pragma once

#include "engine/store/Json.h"

// What the publisher's notice service is asked and answers.

struct NoticeRequest
{
    int64_t now = 0; // in seconds
    std::string region, sign;
    void Describe(engine::Fields& fields) { fields(NAMED(now, region, sign)); }
};

struct LoginRequest
{
    std::string zqpid_uid;
    int64_t login_time = 0;
    int session_count = 0;
    int64_t now = 0;
    std::string region, sign, name;
    void Describe(engine::Fields& fields)
    {
        fields(NAMED(zqpid_uid, login_time, session_count, now, region, sign, name));
    }
};

// Where an announcement is shown, and what its picture leads to there.
struct ChannelData
{
    std::string channel, link;
    void Describe(engine::Fields& fields) { fields(NAMED(channel, link)); }
};

struct NoticeData
{
    enum class ENoticeType
    {
        BothImageAndContent,
        OnlyContent,
        OnlyImage,
    };
    std::string _id, title, sidebar, content;
    int priority = 0;             // the lowest first
    std::string hor_url, ver_url; // pictures for a lying and an upright screen
    int status = 0;               // 1: to be shown
    ENoticeType type{};
    std::vector<ChannelData> channels;
    void Describe(engine::Fields& fields)
    {
        fields(NAMED(_id, title, sidebar, content, priority, hor_url, ver_url, status, type, channels));
    }
};

struct AnnouncementResponse
{
    std::vector<NoticeData> result;
    void Describe(engine::Fields& fields) { fields(NAMED(result)); }
};

struct MaintenanceData // there is one while the servers are under maintenance
{
    std::string content;
    void Describe(engine::Fields& fields) { fields(NAMED(content)); }
};

struct MaintenanceResponse
{
    std::optional<MaintenanceData> result;
    void Describe(engine::Fields& fields) { fields(NAMED(result)); }
};
