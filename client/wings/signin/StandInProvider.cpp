/*
 * Plays a sign-in provider inside the client: opening an address shows a page, and Confirm or Deny
 * hides it and answers with a deep link. OpenUrl has to come first, since the answer carries the
 * query that it kept.
 */
#include "client/wings/signin/StandInProvider.h"

#include "client/core/cipher/Base64.h"
#include "client/wings/signin/OpenIdTokenUtils.h"
#include "engine/store/Json.h"

void StandInProvider::Describe(engine::Fields& fields)
{
    fields(NAMED(page, name));
    fields.Operation("Confirm", &StandInProvider::Confirm);
    fields.Operation("Deny", &StandInProvider::Deny);
}

void StandInProvider::OpenUrl(const std::string& url)
{
    // Without a question mark find gives npos, npos + 1 is 0, and the whole address is kept.
    query = url.substr(url.find('?') + 1);
    name->text("");
    page->active(true);
}

void StandInProvider::Confirm() { LeadBack("id_token=" + IdTokenOf(name->text())); }

std::string StandInProvider::IdTokenOf(const std::string& name)
{
    const auto end = std::chrono::system_clock::now() + std::chrono::hours(1);
    const OpenIdTokenUtils::Payload content{
        name, std::chrono::duration_cast<std::chrono::seconds>(end.time_since_epoch()).count()};
    std::string code = Base64::Encode(engine::ToJson(content));
    // Base64 becomes its form for URLs: two characters are swapped, and the padding from the first
    // = on is cut off below.
    std::ranges::replace(code, '+', '-');
    std::ranges::replace(code, '/', '_');
    return "e30." + code.substr(0, code.find('=')) + ".practice";
}

void StandInProvider::Deny() { LeadBack("error=access_denied"); }

void StandInProvider::LeadBack(const std::string& answer)
{
    page->active(false);
    deeplinkReceived("island://signin?" + answer + "&" + query);
}
