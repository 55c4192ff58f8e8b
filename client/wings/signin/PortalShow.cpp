#include "client/wings/signin/PortalShow.h"

#include "client/wings/signin/StandInProvider.h"

void PortalShow::Describe(engine::Fields& fields)
{
    fields("log", log);
    fields.Operation("Try", &PortalShow::Try);
}

static Asking<TokenDTO> Ask(const std::string& provider)
{
    constexpr EAccountIntent intent = EAccountIntent::create;
    if (provider == "Steam")
        return PortalRequests::SignInWithSteam({.id = 471, .ticket = "practice", .intent = intent});
    const std::string token = StandInProvider::IdTokenOf(provider + " player");
    return provider == "Apple" ? PortalRequests::SignInWithApple(token, intent, {})
                               : PortalRequests::SignInWithGoogle(token, intent, {});
}

engine::Routine PortalShow::SignIn(std::string provider)
{
    const auto answer = co_await Ask(provider);
    log->text(log->text() + provider + ": " + std::string(engine::EnumNames<EHeadError>::Of(answer.error())) + "\n");
}
