#include "practice/head/Routes.h"

namespace practice
{

using State = HeadState;

static constexpr int memberSlots = 5; // for the tribes of others, a player

// --- What a player sees of a tribe

static EPlayerRole RankOf(const Json& member)
{
    return engine::EnumNames<EPlayerRole>::Find(member["role"].get<std::string>()).value();
}

static bool IsLeader(Json& tribe, int account)
{
    return State::IsAccepted(tribe, account) && RankOf(*State::Member(tribe, account)) <= EPlayerRole::admin;
}

static bool HasNewApplication(const Json& tribe, const Json& membership)
{
    auto& members = tribe["members"];
    return std::any_of(members.begin(), members.end(),
        [&](const Json& each)
        {
            return each["state"] == "applying" &&
                   (membership["viewTime"].is_null() || each["stateTime"] > membership["viewTime"]);
        });
}

Json MembershipIn(Json& tribe, int account)
{
    const Json* member = State::Member(tribe, account);
    if (!member)
        return nullptr;
    const bool leads = IsLeader(tribe, account);
    return {
        {"tribeId", tribe["tribeId"]},
        {"role", (*member)["role"]},
        {"state", (*member)["state"]},
        {"stateTime", (*member)["stateTime"]},
        {"slotIndex", member->value("slotIndex", 0)},
        {"hasUnviewedApplication", leads && HasNewApplication(tribe, *member)},
        {"guestCode", leads ? tribe["guestCode"] : Json()},
        {"viewTime", (*member)["viewTime"]},
    };
}

Json TribeAsSeenBy(State& state, Json& tribe, const Json& account)
{
    if (tribe["status"] == "starting" && IsPast(tribe["startedAt"]))
        tribe["status"] = "online";
    Json seen = tribe;
    for (const char* ours :
        {"members", "bannedPlayers", "clans", "memberCode", "guestCode", "startedAt", "createTime", "paidDays"})
        seen.erase(ours);
    if (account["openLifeIn"] == tribe["tribeId"])
        seen["status"] = "open_session";
    seen["endpoint"] =
        fmt::format("{}/{}", state.document["settings"]["gameServer"].get<std::string>(), tribe["tribeId"].get<int>());
    // Everybody's clans are listed for those who have lived in them.
    const bool knows = !State::IsOwnerless(tribe) || account.value("wandersWith", 0) == tribe["tribeId"];
    seen["latestClan"] = tribe["clans"].empty() || !knows ? Json() : tribe["clans"].front();
    seen["banned"] = !tribe["bannedUntil"].is_null(); // the tribe itself
    return seen;
}

static bool IsVisible(Json& tribe, const Json& account, const std::string& guestCode)
{
    const bool open = tribe["gameMode"] == "normal" && !tribe["requireInvitation"].get<bool>();
    return State::Member(tribe, account["id"]) || account["openLifeIn"] == tribe["tribeId"] ||
           ((open || State::IsInvited(tribe, guestCode)) && !State::IsBanned(tribe, account["id"]));
}

Json ListOfTribes(Call& call)
{
    const std::string guestCode = call.question.Header("guest_code");
    Json list = {{"publicGameOptions", nullptr}, {"pollTime", 5}, {"tribes", Json::array()},
        {"ownMemberships", Json::array()}, {"ownerlessIds", Json::array()}, {"queryCode", guestCode},
        {"queryTribeId", -1}, {"allowApplyMembership", true}};
    if (call.question.Header("pub_options") == "true")
    {
        list["publicGameOptions"] = call.state.document["publicGameOptions"];
        for (Json& part : list["publicGameOptions"]["beginnerProgress"])
            part["complete"] = call.account()["tutorial"].contains(part["part"].get<std::string>());
        if (!call.account().contains("wandersWith")) // has helped no clan yet
            list["publicGameOptions"]["techProgress"] = {{"techAge", "stone_age_1"}, {"ageProgress", 0}};
    }
    for (Json& tribe : call.state.document["tribes"])
    {
        if (!IsVisible(tribe, call.account(), guestCode))
            continue;
        list["tribes"].push_back(TribeAsSeenBy(call.state, tribe, call.account()));
        if (Json own = MembershipIn(tribe, call.id()); !own.is_null())
            list["ownMemberships"].push_back(own);
        if (State::IsOwnerless(tribe))
            list["ownerlessIds"].push_back(tribe["tribeId"]);
        if (State::IsInvited(tribe, guestCode))
            list["queryTribeId"] = tribe["tribeId"];
    }
    return list;
}

Json UpdatedTribe(Call& call, Json& tribe, const char* error)
{
    return {{"error", error}, {"updatedTribe", TribeAsSeenBy(call.state, tribe, call.account())},
        {"updatedOwnMembership", MembershipIn(tribe, call.id())}};
}

// --- Finding the tribe that is meant

static Json& TribeWithId(Call& call, const Json& id)
{
    Json* tribe = id.is_number() ? call.state.Tribe(id) : nullptr;
    if (!tribe)
        throw Refusal{404};
    return *tribe;
}

// In which the player may do what needs this role.
static Json& TribeAs(Call& call, EPlayerRole least)
{
    Json& tribe = TribeWithId(call, call.Number("tribeId"));
    if (!State::IsAccepted(tribe, call.id()) || RankOf(*State::Member(tribe, call.id())) > least)
        throw Refusal{403};
    return tribe;
}

// Nothing is changed in a tribe that is banned from the game.
static Json& TribeToChange(Call& call, EPlayerRole least)
{
    Json& tribe = TribeAs(call, least);
    if (!tribe["bannedUntil"].is_null())
        throw Refusal{403};
    return tribe;
}

static Json& TribeWithCode(Call& call, const std::string& code, std::string& role)
{
    if (code.empty()) // some tribes have none
        throw Refusal{410};
    for (Json& tribe : call.state.document["tribes"])
    {
        role = tribe["memberCode"] == code ? "member" : "guest";
        if (tribe["memberCode"] != code && tribe["guestCode"]["code"] != code)
            continue;
        if (role == "guest" && !tribe["guestCode"]["enabled"].get<bool>())
            throw Refusal{423};
        return tribe;
    }
    throw Refusal{410};
}

// --- Coming in

static Json WakeUp(Call& call)
{
    Json& tribe = TribeAs(call, EPlayerRole::guest);
    if (State::IsClosed(tribe))
        throw Refusal{403};
    if (tribe["status"] == "offline")
    {
        tribe["status"] = "starting";
        tribe["startedAt"] = Now(std::chrono::seconds(3));
    }
    return ListOfTribes(call);
}

static Json FindRandomClan(Call& call)
{
    static const std::map<std::string, const char*> options = {{"beginner", nullptr},
        {"progressing", "randomClanProgressing"}, {"stone_age", "randomClanStoneAge"},
        {"bronze_age", "randomClanBronzeAge"}, {"iron_age", "randomClanIronAge"}};
    const std::string option = call.Text("option");
    const char* offer = options.at(option);
    const bool offered = !offer || call.state.document["publicGameOptions"][offer];
    for (Json& tribe : call.state.document["tribes"])
    {
        bool beginner = tribe["gameMode"] == "beginner";
        bool fits = option == "beginner"
                        ? beginner
                        : State::IsOwnerless(tribe) &&
                              (option == "progressing" || tribe["techAge"].get<std::string>().starts_with(option));
        if (fits && offered && !State::IsBanned(tribe, call.id()))
            return {{"error", "none"}, {"tribe", TribeAsSeenBy(call.state, tribe, call.account())}};
    }
    return {{"error", "no_matching"}, {"tribe", nullptr}};
}

static Json RedeemCode(Call& call)
{
    std::string role;
    Json& tribe = TribeWithCode(call, call.Text("code"), role);
    if (role == "guest")
        call.account()["invitation"] = call.Text("code");
    return {{"role", role}, {"tribe", TribeAsSeenBy(call.state, tribe, call.account())}};
}

static Json SaveMembership(Call& call)
{
    std::string role;
    Json& saved = TribeWithCode(call, call.Text("code"), role);
    const int slot = call.Number("slotIndex");
    if (role != "member" || State::IsBanned(saved, call.id()) || State::IsAccepted(saved, call.id()))
        throw Refusal{403};
    if (slot < 0 || slot >= memberSlots)
        throw Refusal{409};
    for (Json& tribe : call.state.document["tribes"]) // the slot may hold another one
        std::erase_if(*tribe["members"].get_ptr<Json::array_t*>(),
            [&](const Json& member)
            {
                bool sameSlot = member["role"] != "owner" && member["slotIndex"] == slot;
                return member["playerId"] == call.id() && (sameSlot || tribe["tribeId"] == saved["tribeId"]);
            });
    Json member = NewMember(call.id(), "member", "accepted");
    member["slotIndex"] = slot;
    saved["members"].push_back(member);
    return ListOfTribes(call);
}

// --- The leaders' settings

static bool Switch(Call& call) // as it is asked for
{
    const std::string argument = call.Text("argument");
    if (argument != "true" && argument != "false")
        throw Refusal{400};
    return argument == "true";
}

static Json ChangeGuests(Call& call)
{
    Json& tribe = TribeToChange(call, EPlayerRole::owner);
    const std::string action = call.Text("action");
    if (action == "gen_guest_code")
        tribe["guestCode"]["code"] = RandomWord(6);
    else if (action == "enable_guest_access")
        tribe["guestCode"]["enabled"] = Switch(call);
    else if (action == "enable_public_access")
        tribe["requireInvitation"] = !Switch(call);
    else
        throw Refusal{400};
    return ListOfTribes(call);
}

static Json MakeMemberCode(Call& call)
{
    constexpr int mostADay = 5;
    Json& tribe = TribeToChange(call, EPlayerRole::owner);
    if (call.Text("action") != "gen_member_code")
        throw Refusal{400};
    if (call.account().value("codesMade", 0) >= mostADay)
        throw Refusal{429};
    Add(call.account(), "codesMade", 1);
    tribe["memberCode"] = RandomWord(6);
    return {{"invitationCode", tribe["memberCode"]}};
}

static Json ChangeSettings(Call& call)
{
    const std::string action = call.Text("action"), name = call.Text("argument");
    if (action == "enable_public_access")
    {
        Json& tribe = TribeToChange(call, EPlayerRole::admin);
        tribe["requireInvitation"] = !Switch(call);
        return UpdatedTribe(call, tribe);
    }
    if (action != "name")
        throw Refusal{400};
    Json& tribe = TribeToChange(call, EPlayerRole::owner);
    if (tribe["tribeName"] != "")
        return UpdatedTribe(call, tribe, "already_named");
    if (const char* fault = FaultOfName(call.state.document["tribes"], "tribeName", name))
        return UpdatedTribe(call, tribe, fault);
    tribe["tribeName"] = name;
    return UpdatedTribe(call, tribe);
}

// --- Members

Json NewMember(int account, const char* role, const char* state)
{
    return {{"playerId", account}, {"role", role}, {"state", state}, {"stateTime", Now()}, {"slotIndex", 0},
        {"viewTime", nullptr}, {"latestStartTime", nullptr}, {"totalPlayHours", 0}, {"totalBlessings", 0}};
}

// The first one that holds no tribe of which the player is a member.
static int FreeSlot(State& state, int account)
{
    std::set<int> taken;
    for (Json& tribe : state.document["tribes"])
        if (const Json* member = State::Member(tribe, account); member && (*member)["role"] != "owner")
            taken.insert((*member)["slotIndex"].get<int>());
    int free = 0;
    while (taken.contains(free))
        free++;
    return free;
}

static Json ClanPage(const Json& tribe, int64_t from)
{
    constexpr size_t most = 10;
    Json page = {{"clans", Json::array()}, {"idForNextChunk", -1}};
    for (const Json& clan : tribe["clans"]) // the newest first
    {
        if (clan["id"] > from)
            continue;
        if (page["clans"].size() == most)
        {
            page["idForNextChunk"] = clan["id"];
            break;
        }
        page["clans"].push_back(clan);
    }
    return page;
}

static int MembersIn(const Json& tribe, const char* state)
{
    auto& members = tribe["members"];
    return int(
        std::count_if(members.begin(), members.end(), [&](const Json& member) { return member["state"] == state; }));
}

// Who is no member, or no longer, sees nobody; and only leaders see who is banned.
static Json Details(Call& call, Json& tribe)
{
    const bool isMember = State::IsAccepted(tribe, call.id()), leads = IsLeader(tribe, call.id());
    Json members = Json::array();
    for (Json member : isMember ? tribe["members"] : Json::array())
    {
        const Json& account = call.state.Account(member["playerId"]);
        member["name"] = account["name"];
        member["mortalLevel"] = account["mortalLevel"];
        member["karma"] = account["karma"];
        if (member["state"] == "accepted" || member["state"] == "applying")
            members.push_back(member);
    }
    if (leads)
        (*State::Member(tribe, call.id()))["viewTime"] = Now();
    return {{"createTime", tribe["createTime"]}, {"numMembers", MembersIn(tribe, "accepted")}, {"members", members},
        {"bannedPlayers", leads ? tribe["bannedPlayers"] : Json::array()},
        {"topClanChunk",
            isMember ? ClanPage(tribe, INT64_MAX) : Json{{"clans", Json::array()}, {"idForNextChunk", -1}}}};
}

static Json GetDetails(Call& call)
{
    Json& tribe = TribeWithId(call, Json::parse(call.question.Header("tribe_id"), nullptr, false));
    if (!State::Member(tribe, call.id()))
        throw Refusal{403};
    return Details(call, tribe);
}

static Json GetClans(Call& call)
{
    int64_t id = std::atoll(call.question.Header("chunk_id").c_str());
    for (Json& tribe : call.state.document["tribes"])
        for (const Json& clan : tribe["clans"])
            if (clan["id"] == id && State::IsAccepted(tribe, call.id()))
                return ClanPage(tribe, id);
    throw Refusal{404};
}

static bool TakesMembers(const Json& tribe) { return tribe["gameMode"] == "normal" && !State::IsOwnerless(tribe); }

static Json GetCandidates(Call& call)
{
    Json tribes = Json::array();
    for (Json& tribe : call.state.document["tribes"])
        if (TakesMembers(tribe))
            tribes.push_back({{"tribeId", tribe["tribeId"]}, {"name", tribe["tribeName"]},
                {"techAge", tribe["techAge"]}, {"ageProgress", tribe["ageProgress"]},
                {"createTime", tribe["createTime"]}, {"paidOn", tribe["createTime"]},
                {"numMembers", MembersIn(tribe, "accepted")}, {"avgMortalLevel", 2.5}, {"avgPlayerHoursPerDay", 1.5}});
    return {{"tribes", tribes}};
}

static Json Apply(Call& call)
{
    constexpr int mostApplicants = 20;
    Json& tribe = TribeWithId(call, call.Number("tribeId"));
    if (!TakesMembers(tribe))
        throw Refusal{403};
    if (State::IsBanned(tribe, call.id()))
        return UpdatedTribe(call, tribe, "banned");
    if (const Json* member = State::Member(tribe, call.id()))
        return UpdatedTribe(call, tribe, ("conflict_" + (*member)["state"].get<std::string>()).c_str());
    if (MembersIn(tribe, "applying") >= mostApplicants)
        return UpdatedTribe(call, tribe, "too_many_applicants");
    Json applicant = NewMember(call.id(), "member", "applying");
    applicant["slotIndex"] = FreeSlot(call.state, call.id());
    if (applicant["slotIndex"] >= memberSlots)
        return UpdatedTribe(call, tribe, "slots_full");
    tribe["members"].push_back(applicant);
    return UpdatedTribe(call, tribe);
}

static void Remove(Json& tribe, int account)
{
    std::erase_if(
        *tribe["members"].get_ptr<Json::array_t*>(), [&](const Json& member) { return member["playerId"] == account; });
}

static Json Quit(Call& call)
{
    Json& tribe = TribeWithId(call, call.Number("tribeId"));
    const Json* member = State::Member(tribe, call.id());
    if (!member)
        throw Refusal{403};
    if ((*member)["role"] == "owner") // who first has to give it away
        throw Refusal{409};
    Remove(tribe, call.id());
    return Json::object();
}

// The old leader gets back what the days cost that are left.
static Json Refund(Json& account, Json& tribe)
{
    constexpr int soulPointsADay = 5;
    const auto paid =
        tribe["paidUntil"].is_string() ? engine::DateTime::Parse(tribe["paidUntil"].get<std::string>()) : std::nullopt;
    if (!paid)
        return nullptr;
    const auto days = std::chrono::floor<std::chrono::days>(paid->time - std::chrono::system_clock::now());
    if (days.count() <= 0)
        return nullptr;
    tribe["paidUntil"] = engine::DateTime{paid->time - days}.ToText();
    Add(account, "soulPoints", days.count() * soulPointsADay);
    return {{"refundSoulPoints", days.count() * soulPointsADay}, {"totalSoulPoints", account["soulPoints"]},
        {"paidUntil", tribe["paidUntil"]}};
}

// What a leader does to another player. Answers the error.
static const char* Manage(Call& call, Json& tribe, int action, int player, Json& refund)
{
    enum // as the client counts them
    {
        promote,
        demote,
        remove,
        accept,
        reject,
        banish,
        lift_ban,
        transfer
    };
    auto& banned = *tribe["bannedPlayers"].get_ptr<Json::array_t*>();
    if (action < promote || action > transfer)
        throw Refusal{400};
    if (action == lift_ban)
        return std::erase_if(banned, [&](const Json& each) { return each["playerId"] == player; }), "none";

    Json *own = State::Member(tribe, call.id()), *other = State::Member(tribe, player);
    const bool applying = action == accept || action == reject;
    if (!other || (*other)["state"] != (applying ? "applying" : "accepted"))
    {
        if (applying)
            return other && (*other)["state"] == "accepted" ? "already_accepted" : "player_not_applying";
        if (action != banish || !other)
            return "player_not_accepted";
    }
    bool needsOwner = action == promote || action == demote || action == transfer;
    if (RankOf(*own) >= RankOf(*other) || (needsOwner && RankOf(*own) != EPlayerRole::owner))
        return "no_privilege";

    if (action == accept)
        other->update({{"state", "accepted"}, {"stateTime", Now()}});
    else if (action == promote || action == demote)
        (*other)["role"] = action == promote ? "admin" : "member";
    else if (action == transfer)
    {
        (*own)["slotIndex"] = FreeSlot(call.state, call.id());
        (*other)["role"] = "owner";
        (*own)["role"] = "member";
        refund = Refund(call.account(), tribe);
    }
    else if (action == banish)
        State::Banish(tribe, call.state.Account(player));
    else // he learns of it, and clears the slot himself
        other->update({{"role", "member"}, {"state", action == reject ? "rejected" : "removed"}, {"stateTime", Now()}});
    return "none";
}

static Json ManageMember(Call& call)
{
    Json& tribe = TribeAs(call, EPlayerRole::guest);
    Json refund;
    const char* error = IsLeader(tribe, call.id())
                            ? Manage(call, tribe, call.Number("action"), call.Number("playerId"), refund)
                            : "no_privilege";
    return {{"error", error}, {"details", Details(call, tribe)},
        {"updatedOwnMembership", MembershipIn(tribe, call.id())}, {"refund", refund}};
}

static Json GetNotice(Call& call)
{
    const Json& notice = call.state.document["notice"];
    return notice.is_null() || notice["id"] == call.Number("excludeId") ? Json() : notice;
}

const Routes tribeRoutes = {
    {"GET /gameserver/list", &ListOfTribes},
    {"POST /gameserver/wakeup", &WakeUp},
    {"POST /gameserver/randomclan", &FindRandomClan},
    {"POST /gameserver/redeem", &RedeemCode},
    {"POST /gameserver/save", &SaveMembership},
    {"POST /gameserver/guest", &ChangeGuests},
    {"POST /gameserver/member", &MakeMemberCode},
    {"POST /gameserver/changesettings", &ChangeSettings},
    {"GET /gameserver/tribedetails", &GetDetails},
    {"GET /gameserver/clanchunk", &GetClans},
    {"GET /gameserver/tribecandidates", &GetCandidates},
    {"POST /gameserver/applymembership", &Apply},
    {"POST /gameserver/quitmembership", &Quit},
    {"POST /gameserver/managemembership", &ManageMember},
    {"POST /gameserver/notices", &GetNotice},
};

} // namespace practice
