/*
 * Shows the account's name and lets a player without one choose it. The popup hands the entered
 * name to SetAccountName, which sends it to the server and, if it is refused for its length or as
 * taken, opens the popup again with the complaint.
 */
#include "client/core/text/CultureManager.h"
#include "client/head/UserAccountManager.h"
#include "client/lobby/AskPlayer.h"
#include "client/lobby/experiences/LifeExperiencesController.h"

using Tr = CultureManager::Tr;

void LifeExperiencesController::UpdateAccountName(const std::string& name)
{
    const int id = UserAccountManager::Current().accountId();
    // With neither a name nor a known id, which is negative until then, the field stays blank.
    accountNameValue->text(name.empty() && id < 0 ? "" : CultureManager::GetAccountName(name, id));
    setNameButton->object().active(name.empty());
}

void LifeExperiencesController::AskForAccountName(const char* complaint)
{
    AskForName(*lobby,
        {"Choose a Permanent Name", "You cannot change it later!",
            [this](const std::string& name) { lobby->Start(SetAccountName(name)); }},
        complaint);
}

engine::Routine LifeExperiencesController::SetAccountName(std::string name)
{
    using Error = SetAccountNameResultDTO::Error;
    const auto result = co_await lobby->Wait(HeadService::SetAccountName(std::move(name)), 10);
    if (!result)
        co_return lobby->Tell(result.reason());
    switch (result->error)
    {
        case Error::name_bad_length: AskForAccountName("The name is not in the valid range of length"); break;
        case Error::name_not_unique: AskForAccountName("That name is already in use"); break;
        case Error::already_named: lobby->Tell("There is already a name for this account"); break;
        case Error::none: break;
    }
    // Taken over whatever the error says, so a name that the server returns along with
    // already_named reaches the account too.
    if (!result->name.empty())
        UserAccountManager::Current().accountName(result->name);
}
