#pragma once

#include "client/china/ZQSDK.h"

// Stands in for the publisher's SDK where there is none: it signs in whom it is told to, at once, and every payment
// succeeds without money.
class StandInSdk : public ZQSDK
{
public:
    enum class Mood
    {
        good,
        refuse, // every login fails
        cancel, // as if the player closed the login
        update, // there is a newer version, which the player doesn't want
        silent, // no login ever ends
        unpaid, // no payment does
    };
    StandInSdk(std::string login, Mood mood) : login(std::move(login)), mood(mood) {}

    std::string invoke(const std::string& apiName, const ZQParam& param, Back callback) override;
    bool isSupport(const std::string& apiName) const override { return apiName == "logout" || apiName == "switchUser"; }

    std::string login; // who signs in next

private:
    void CheckUpdate(const Back& callback);
    void Login(int successCode);

    const Mood mood;
    Back loginState;
};
