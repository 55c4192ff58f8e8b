/*
 * Compares names by the collation rules of the player's first language.
 */
#include "client/wings/people/NameOrder.h"

#include "client/core/settings/GlobalSettingsManager.h"

#include <unicode/ucol.h>

static int Compare(const std::string& a, const std::string& b)
{
    UErrorCode error = U_ZERO_ERROR;
    // Made at the first comparison and kept, so a later change of language doesn't alter the
    // order. Without a collator the names are compared byte by byte.
    static const std::unique_ptr<UCollator, void (*)(UCollator*)> rules(
        ucol_open(GlobalSettingsManager::Current().firstLanguage().c_str(), &error), ucol_close);
    const int order =
        rules ? ucol_strcollUTF8(rules.get(), a.data(), int(a.size()), b.data(), int(b.size()), &error) : 0;
    return order ? order : a.compare(b); // what sounds alike is still two names
}

bool NameOrder::operator()(const std::string& a, const std::string& b) const
{
    return a.empty() || b.empty() ? !a.empty() && b.empty() : Compare(a, b) < 0;
}
