/*
 * Looks up the policy and registration pages by the names that links use, and opens them outside
 * the game. LegalPageLink connects clicks to LegalPages::Open, which reads the record anew for
 * each click.
 */
#include "client/china/LegalPages.h"

#include "client/china/ChinaSpecificAnnouncementManager.h"
#include "client/kit/dialogs/Outside.h"
#include "engine/content/Templates.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

void LegalPages::Describe(engine::Fields& fields)
{
    fields(NAMED(childPolicy, privacyPolicy, userAgreement, icpCode, icpNumber));
}

LegalPages LegalPages::Read()
{
    LegalPages pages;
    engine::Templates::Current().ReadRecord("LegalPages", pages);
    return pages;
}

// "/privacy" becomes the notice service's address followed by "/privacy"; other text, even empty,
// is returned unchanged.
std::string LegalPages::Whole(const std::string& address)
{
    return address.starts_with("/") ? ChinaSpecificAnnouncementManager::Current().address() + address : address;
}

void LegalPages::Open(const std::string& name)
{
    const LegalPages pages = Read();
    // Links say "icp_code", unlike the field's name, so these keys must match the texts.
    const std::map<std::string, std::string> addresses = {{"childPolicy", pages.childPolicy},
        {"privacyPolicy", pages.privacyPolicy}, {"userAgreement", pages.userAgreement}, {"icp_code", pages.icpCode}};
    auto address = addresses.find(name);
    Outside::OpenPage(address == addresses.end() ? "" : Whole(address->second));
}

void LegalPageLink::OnCreate()
{
    // With both parts present, each works: the button uses `page`, the text its link.
    if (auto* button = Get<engine::Button>())
        Listen(button->clicked, [this] { LegalPages::Open(page); });
    if (auto* text = Get<engine::Text>())
        Listen(text->linkClicked, [](const std::string& link) { LegalPages::Open(link); });
}
