#include "practice/head/HeadState.h"

#include "engine/base/Log.h"
#include "engine/store/File.h"

#include <fstream>
#include <random>

namespace practice
{

std::string Now(std::chrono::seconds later)
{
    return engine::DateTime{std::chrono::system_clock::now() + later}.ToText();
}

bool IsPast(const Json& time, std::chrono::seconds later)
{
    auto read = time.is_string() ? engine::DateTime::Parse(time.get<std::string>()) : std::nullopt;
    return read && read->time <= std::chrono::system_clock::now() + later;
}

void Add(Json& object, const char* key, int64_t amount) { object[key] = object.value(key, int64_t(0)) + amount; }

std::string RandomWord(size_t length)
{
    static std::random_device source;
    constexpr std::string_view letters = "ABCDEFGHJKLMNPQRSTUVWXYZabcdefghijkmnpqrstuvwxyz23456789";
    std::string word;
    while (word.size() < length)
        word += letters[source() % letters.size()];
    return word;
}

HeadState::HeadState(const std::filesystem::path& path, std::filesystem::path keptFile)
    : kept(std::move(keptFile)), keeping(kept.string() + ".lock")
{
    std::ifstream file(path);
    if (!file)
        throw std::runtime_error("no file " + path.string());
    document = beginning = Json::parse(file, nullptr, true, true); // with comments
    CountDays();

    keeps = !kept.empty() && keeping.try_lock();
    if (!kept.empty() && !keeps)
        engine::Log::Warning("The game is open twice: what happens to the practice accounts in this one is forgotten "
                             "at its end");
    if (auto before = engine::ReadFile(this->kept))
        GoOn(*before);
}

void HeadState::CountDays()
{
    for (Json& tribe : document["tribes"])
        if (const Json days = std::exchange(tribe["paidDays"], nullptr); !days.is_null())
            tribe["paidUntil"] = Now(std::chrono::days(days));
    for (Json& account : document["accounts"])
        if (const Json membership = std::exchange(account["subscription"], nullptr); !membership.is_null())
            GiveDays(account, membership["type"], membership["remained_days"]);
}

static bool AreRecords(const Json& list, const char* number)
{
    return std::ranges::all_of(list, [&](const Json& each)
        { return each.is_object() && each.contains(number) && each[number].is_number_integer(); });
}

static bool HasFormOf(const Json& beginning, const Json& now)
{
    for (auto& [name, first] : beginning.items())
        if (!now.is_object() || !now.contains(name) || (!first.is_null() && now[name].type() != first.type()))
            return false;
    return AreRecords(now["accounts"], "id") && AreRecords(now["tribes"], "tribeId");
}

void HeadState::GoOn(const std::string& text)
{
    const Json before = Json::parse(text, nullptr, false);
    if (!before.is_object() || !before.contains("beginning") || !before.contains("now"))
        return engine::SetAside(kept);
    // Whoever edits that file wants to see it, so what was kept holds only for the same beginning.
    if (before["beginning"] != beginning)
        return;
    if (!HasFormOf(beginning, before["now"]))
        return engine::SetAside(kept);
    document = before["now"];
    for (Json& account : document["accounts"])
        account["openLifeIn"] = nullptr; // the islands begin anew
}

void HeadState::Keep() const
{
    if (keeps && !engine::WriteFile(kept, Json{{"beginning", beginning}, {"now", document}}.dump()))
        engine::Log::Warning("The practice head server won't remember what has just happened");
}

// --- Players

Json* HeadState::AccountOf(const std::string& token)
{
    auto known = tokens.find(token);
    return known == tokens.end() ? nullptr : &Account(known->second);
}

Json* HeadState::AccountWithLogin(const std::string& login)
{
    for (Json& account : document["accounts"])
        if (!login.empty() && (account.value("login", "") == login || account.value("secondLogin", "") == login))
            return &account;
    return nullptr;
}

Json& HeadState::Account(int id)
{
    for (Json& account : document["accounts"])
        if (account["id"] == id)
            return account;
    throw std::out_of_range(fmt::format("there is no account {}", id));
}

Json& HeadState::NewAccount(const std::string& login)
{
    Json account = document["newAccount"];
    int id = 1;
    for (const Json& other : document["accounts"])
        id = std::max(id, other["id"].get<int>() + 1);
    account["id"] = id;
    account["login"] = login;
    document["accounts"].push_back(account);
    return document["accounts"].back();
}

std::string HeadState::NewToken(const Json& account)
{
    std::string token = RandomWord(32);
    tokens[token] = account["id"];
    return token;
}

void HeadState::Forget(int id)
{
    std::erase_if(tokens, [&](auto& token) { return token.second == id; });
    std::erase_if(
        *document["accounts"].get_ptr<Json::array_t*>(), [&](const Json& account) { return account["id"] == id; });
}

Json HeadState::BanOf(const Json& account)
{
    const Json& ban = account["ban"];
    return ban.is_null() || IsPast(ban.value("liftTime", Json())) ? Json() : ban;
}

void HeadState::GiveDays(Json& account, int type, int days)
{
    account["subscription"] = {{"type", type}, {"start_date", Now()}, {"end_date", Now(std::chrono::days(days))}};
}

Json HeadState::MembershipOf(const Json& account)
{
    Json membership = account["subscription"];
    if (membership.is_null())
        return membership;
    const auto end = engine::DateTime::Parse(membership["end_date"].get<std::string>()).value().time;
    const auto left = std::chrono::ceil<std::chrono::days>(end - std::chrono::system_clock::now());
    membership["remained_days"] = std::max<int64_t>(left.count(), 0); // today is one
    return membership;
}

void HeadState::PassTime(Json& account)
{
    const std::string hour = Now().substr(0, 13), day = hour.substr(0, 10);
    const std::string before = account.value("lastSeen", hour);
    account["lastSeen"] = hour;
    if (before != hour)
        account["ads"]["currCount"] = 0;
    if (before.starts_with(day))
        return;
    account["codesMade"] = 0;
    if (!account["signin"].is_null())
        account["signin"]["signedToday"] = false;
    const Json membership = MembershipOf(account);
    account["claimableSpRewardFromSubscription"] = membership.is_null() || membership["remained_days"] == 0 ? 0 : 20;
}

// --- Tribes

Json* HeadState::Tribe(int id)
{
    for (Json& tribe : document["tribes"])
        if (tribe["tribeId"] == id)
            return &tribe;
    return nullptr;
}

Json* HeadState::Member(Json& tribe, int account)
{
    for (Json& member : tribe["members"])
        if (member["playerId"] == account)
            return &member;
    return nullptr;
}

bool HeadState::IsAccepted(Json& tribe, int account)
{
    Json* member = Member(tribe, account);
    return member && (*member)["state"] == "accepted";
}

bool HeadState::IsBanned(const Json& tribe, int account)
{
    auto& banned = tribe["bannedPlayers"];
    return std::any_of(banned.begin(), banned.end(), [&](const Json& each) { return each["playerId"] == account; });
}

// A member learns of it, and clears the slot himself.
void HeadState::Banish(Json& tribe, const Json& account)
{
    tribe["bannedPlayers"].push_back({{"playerId", account["id"]}, {"name", account["name"]}, {"banishTime", Now()}});
    if (Json* member = Member(tribe, account["id"]))
        member->update({{"role", "member"}, {"state", "removed"}, {"stateTime", Now()}});
}

bool HeadState::IsClosed(const Json& tribe) { return !tribe["bannedUntil"].is_null() || IsPast(tribe["paidUntil"]); }

bool HeadState::IsInvited(const Json& tribe, const std::string& code)
{
    const Json& guests = tribe["guestCode"];
    return !code.empty() && guests["enabled"] && guests["code"] == code;
}

bool HeadState::IsOwnerless(const Json& tribe)
{
    auto& members = tribe["members"];
    return tribe["gameMode"] == "normal" &&
           std::none_of(members.begin(), members.end(), [](const Json& each) { return each["role"] == "owner"; });
}

// --- The game server's side

// A join token names a role, a part of the tutorial or a clan.
static bool Fits(const std::string& joinToken, Json& tribe, const Json& player)
{
    const int account = player["id"];
    if (HeadState::IsAccepted(tribe, account))
        return (*HeadState::Member(tribe, account))["role"] == joinToken;
    const bool asMember = joinToken != "guest" && engine::EnumNames<EPlayerRole>::Find(joinToken);
    if (player["openLifeIn"] == tribe["tribeId"] && !asMember)
        return true; // it goes on, whatever has become of the invitation
    if (joinToken == "guest")
        return tribe["gameMode"] == "normal" &&
               (!tribe["requireInvitation"] || HeadState::IsInvited(tribe, player.value("invitation", "")));
    if (asMember)
        return false;
    if (joinToken.empty())
        return HeadState::IsOwnerless(tribe);
    if (isdigit(joinToken[0])) // the one he was last in, while it lives
        return HeadState::IsOwnerless(tribe) && player.value("wandersWith", 0) == tribe["tribeId"] &&
               std::ranges::any_of(tribe["clans"], [&](const Json& clan)
                   { return !clan["ended"] && std::to_string(clan["id"].get<int64_t>()) == joinToken; });
    return tribe["gameMode"] == "beginner";
}

std::optional<Accounts::Player> HeadState::Find(const std::string& token, const std::string& joinToken, int wanted)
{
    std::lock_guard guard(lock);
    Json* found = AccountOf(token);
    if (!found)
        found = AccountWithLogin(token); // somebody who comes past the lobby
    if (!found || !BanOf(*found).is_null())
        return std::nullopt;
    const Json& account = *found;
    auto& tribes = document["tribes"];
    auto tribe = std::find_if(tribes.begin(), tribes.end(),
        [&](Json& each) { return (!wanted || each["tribeId"] == wanted) && Fits(joinToken, each, account); });
    if (tribe == tribes.end() || IsClosed(*tribe) || IsBanned(*tribe, account["id"]))
        return std::nullopt;

    Player player{.account = account["id"],
        .name = account["name"],
        .tribe = (*tribe)["tribeId"],
        .techAge = (*tribe)["techAge"]};
    if (IsAccepted(*tribe, player.account))
        player.role = *engine::EnumNames<EPlayerRole>::Find(joinToken);
    player.openLife = account["openLifeIn"] == player.tribe;
    player.lives = account["lives"];
    player.soulPoints = account["soulPoints"];
    player.karma = account["karma"];
    player.medals = {account["survivalMedals"], account["prosperityMedals"], account["cultureMedals"]};
    for (const Json& skill : account["skills"])
        player.skills.push_back({skill["type"], skill["level"], skill["experience"]});
    for (const Json& quest : account["quests"])
        player.quests.push_back({quest["name"], quest["goalValue"], quest["currValue"], quest["spRewards"]});
    return player;
}

Json HeadState::NextQuest()
{
    Json& waiting = document["questsToCome"]; // the first one goes to the end
    std::rotate(waiting.begin(), waiting.begin() + 1, waiting.end());
    return waiting.back();
}

void HeadState::BeginLife(const Player& player)
{
    std::lock_guard guard(lock);
    Json& account = Account(player.account);
    account["openLifeIn"] = player.tribe;
    if (IsOwnerless(*Tribe(player.tribe)))
        account["wandersWith"] = player.tribe;
    Keep();
}

// The entry of a list that is told by this value, made when it is missing.
static Json& Entry(Json& list, const char* key, const Json& value)
{
    for (Json& each : list)
        if (each[key] == value)
            return each;
    list.push_back({{key, value}});
    return list.back();
}

void HeadState::EndLife(const Player& player, const Life& life)
{
    std::lock_guard guard(lock);
    Json& account = Account(player.account);
    account["openLifeIn"] = nullptr;
    Add(account, "lives", 1);
    Add(account, "karma", life.karma);
    Add(account, "survivalMedals", life.medals.survival);
    Add(account, "prosperityMedals", life.medals.prosperity);
    Add(account, "cultureMedals", life.medals.culture);
    Json& scalars = account["scalars"];
    scalars["staminaUsed"] = scalars["staminaUsed"].get<double>() + life.stamina;
    Add(scalars, "walkingDistance", life.walkSteps);
    Add(scalars, "runningDistance", life.dashSteps);
    for (auto& [name, count] : life.creations)
        Add(Entry(account["createdObjects"], "name", name), "count", count);
    for (const Skill& skill : life.skills)
    {
        Json& known = Entry(account["skills"], "type", skill.type);
        known.update({{"level", known.value("level", 0)}, {"experience", skill.experience}}); // levels are bought
    }
    for (Json& quest : account["quests"]) // done in an earlier life
        if (quest["currValue"] >= quest["goalValue"])
            quest = NextQuest();
    for (auto& [name, progress] : life.quests)
        for (Json& quest : account["quests"])
            if (quest["name"] == name && quest["currValue"] < quest["goalValue"])
            {
                Add(quest, "currValue", progress);
                if (quest["currValue"] >= quest["goalValue"])
                    Add(account, "soulPoints", quest["spRewards"]); // whether or not the player stays to see it
            }
    Keep();
}

void HeadState::Ban(const Player& player)
{
    std::lock_guard guard(lock);
    Json& tribe = *Tribe(player.tribe);
    if (IsBanned(tribe, player.account))
        return;
    Banish(tribe, Account(player.account));
    Keep();
}

int HeadState::FinishPart(const Player& player, const std::string& name)
{
    std::lock_guard guard(lock);
    Json& account = Account(player.account);
    for (const Json& part : document["publicGameOptions"]["beginnerProgress"])
        if (part["part"] == name && !account["tutorial"].contains(name))
        {
            account["tutorial"][name] = true;
            Add(account, "soulPoints", part["reward"]);
            Keep();
            return part["reward"];
        }
    return 0;
}

bool HeadState::Pay(const Player& player, int soulPoints)
{
    std::lock_guard guard(lock);
    Json& account = Account(player.account);
    if (account["soulPoints"] < soulPoints)
        return false;
    Add(account, "soulPoints", -soulPoints);
    Keep();
    return true;
}

} // namespace practice
