#include "client/wings/signin/PortalShow.h"

#include "client/wings/signin/StandInProvider.h"

void PortalShow::Describe(engine::Fields& fields)
{
    fields(NAMED(log));
    fields.Operation("Try", &PortalShow::Try);
}

static Asking<TokenDTO> Ask(const std::string& provider)
{
    constexpr EAccountIntent intent = EAccountIntent::create;
    if (provider == "Desktop")
        return PortalRequests::SignInWithDesktop({.id = 471, .ticket = "practice", .intent = intent});
    const std::string token = StandInProvider::IdTokenOf(provider + " player");
    return provider == "Tablet" ? PortalRequests::SignInWithTablet(token, intent, {})
                                : PortalRequests::SignInWithPhone(token, intent, {});
}

engine::Routine PortalShow::SignIn(std::string provider)
{
    const auto answer = co_await Ask(provider);
    log->text(log->text() + provider + ": " + std::string(engine::EnumNames<EHeadError>::Of(answer.error())) + "\n");
}
