#pragma once

#include "client/head/HeadService.h"

// How the head server lets in whom another provider vouches for.

struct AccountBinding
{
    std::string devLoginString, storeLoginString; // of the account that gets a second way in
    void Describe(engine::Fields& fields)
    {
        fields(NAMED(devLoginString));
        fields("steamLoginString", storeLoginString);
    }
};

struct OpenIDAuthDTO
{
    std::string idToken;
    int apiVersion = 0;
    EAccountIntent intent{};
    AccountBinding binding;
    void Describe(engine::Fields& fields) { fields(NAMED(idToken, apiVersion, intent, binding)); }
};

struct DesktopTicketDTO
{
    uint64_t id = 0;
    std::string ticket;
    int apiVersion = 0;
    EAccountIntent intent{};
    AccountBinding binding;
    bool isPaidUser = false;
    void Describe(engine::Fields& fields) { fields(NAMED(id, ticket, apiVersion, intent, binding, isPaidUser)); }
};

struct PortalRequests
{
    static Asking<TokenDTO> SignInAsDeveloper(std::string login, EAccountIntent intent);
    static Asking<TokenDTO> SignInWithPhone(std::string idToken, EAccountIntent intent, AccountBinding binding);
    static Asking<TokenDTO> SignInWithTablet(std::string idToken, EAccountIntent intent, AccountBinding binding);
    static Asking<TokenDTO> SignInWithDesktop(DesktopTicketDTO ticket);
    static Asking<> DeleteAccount(std::string bearerToken); // of whoever was let in with that
};
