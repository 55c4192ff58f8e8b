#pragma once

#include "engine/store/DateTime.h"
#include "engine/store/FileLock.h"
#include "practice/Accounts.h"

#include <nlohmann/json.hpp>

namespace practice
{

using Json = nlohmann::ordered_json;

// All that the practice head server knows: one JSON document, begun from a file that a person can edit. Each player is
// an entry of "accounts", each tribe one of "tribes" with its members inside. Hold the lock while you look into it.
// Only one at a time keeps what happens: the first.
class HeadState : public Accounts
{
public:
    HeadState(const std::filesystem::path& file, std::filesystem::path kept);

    std::mutex lock;
    Json document;
    void Keep() const; // after each change

    // --- Players
    Json* AccountOf(const std::string& token); // none for an unknown one
    Json* AccountWithLogin(const std::string& login);
    Json& Account(int id);
    Json& NewAccount(const std::string& login);
    std::string NewToken(const Json& account);
    void Forget(int id);
    static Json BanOf(const Json& account);        // null when there is none, or no longer
    static void PassTime(Json& account);           // what there is each day or each hour is there again
    static Json MembershipOf(const Json& account); // what is paid for; null without one, with 0 days once it has ended
    static void GiveDays(Json& account, int type, int days);

    Json NextQuest(); // takes the place of a completed one

    // --- Tribes
    Json* Tribe(int id);
    static Json* Member(Json& tribe, int account); // also one who only applies, or was refused
    static bool IsAccepted(Json& tribe, int account);
    static bool IsBanned(const Json& tribe, int account);
    static void Banish(Json& tribe, const Json& account);
    static bool IsClosed(const Json& tribe); // banned from the game, or nobody has paid for it
    static bool IsInvited(const Json& tribe, const std::string& code); // as long as the code is good
    static bool IsOwnerless(const Json& tribe);

    // --- The game server's side
    std::optional<Player> Find(const std::string& token, const std::string& joinToken, int tribe) override;
    void BeginLife(const Player& player) override;
    void EndLife(const Player& player, const Life& life) override;
    void Ban(const Player& player) override;
    int FinishPart(const Player& player, const std::string& part) override;
    bool Pay(const Player& player, int soulPoints) override;

private:
    void GoOn(const std::string& before); // from what was kept
    void CountDays();                     // that are left at the beginning, from now on

    const std::filesystem::path kept;
    engine::FileLock keeping; // as long as this lives
    bool keeps = false;
    Json beginning;
    std::map<std::string, int> tokens; // to the account's id
};

std::string Now(std::chrono::seconds later = std::chrono::seconds(0)); // as the records have it
bool IsPast(const Json& time, std::chrono::seconds later = std::chrono::seconds(0));
void Add(Json& object, const char* key, int64_t amount);
std::string RandomWord(size_t length); // letters and digits

} // namespace practice
