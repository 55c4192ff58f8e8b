#include "client/wings/signin/DevAuthenticator.h"

#include "engine/store/Preferences.h"

#include <random>

using namespace zell::authentication;
using engine::Preferences;

static constexpr std::string_view userLabel = "UserUid";

engine::RoutineOf<LoginResult> DevAuthenticator::Login()
{
    constexpr std::chrono::days validity(3650);
    const std::string id = GetDevPCUserId();
    co_return LoginResult{EFailure::None, {id, {std::chrono::system_clock::now() + validity}, id}};
}

std::string DevAuthenticator::GetDevPCUserId() const
{
    Preferences& preferences = Preferences::Player();
    std::string id = preferences.GetText(userLabel);
    if (!id.empty() || !allowCreate)
        return id;
    engine::Log::Information("Create new dev user id");
    id = CreateUserUid(store);
    preferences.SetText(userLabel, id);
    preferences.Save();
    return id;
}

void DevAuthenticator::WipeStoredUserId() const
{
    Preferences::Player().SetText(userLabel, "");
    Preferences::Player().Save();
}

static std::string RandomId()
{
    std::random_device random;
    std::array<uint32_t, 4> parts{random(), random(), random(), random()};
    parts[1] = (parts[1] & 0xffff0fff) | 0x4000; // the version and the variant of a random one
    parts[2] = (parts[2] & 0x3fffffff) | 0x80000000;
    return fmt::format("{:08x}-{:04x}-{:04x}-{:04x}-{:04x}{:08x}", parts[0], parts[1] >> 16, parts[1] & 0xffff,
        parts[2] >> 16, parts[2] & 0xffff, parts[3]);
}

std::string DevAuthenticator::CreateUserUid(EAppStore store, std::string rawId)
{
    static constexpr std::array prefixes{"pc", "google", "apple"};
    return prefixes.at(size_t(store)) + (rawId.empty() ? RandomId() : rawId);
}
