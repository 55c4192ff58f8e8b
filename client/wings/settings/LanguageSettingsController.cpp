/*
 * Fills one dropdown for either of two uses: the main language must be one of the supported ones,
 * while an extra one may also be none. Show sets the title, the entries and the selection first
 * and listens last; from then on each choice reaches the caller as a language code.
 */
#include "client/wings/settings/LanguageSettingsController.h"

#include "client/core/text/CultureManager.h"
#include "engine/base/Log.h"

using Tr = CultureManager::Tr;

void LanguageSettingsController::Show(bool firstLanguage, const std::string& code, Changed changed)
{
    titleText->text(firstLanguage ? Tr::ui("Main Language:") : Tr::ui("Extra Language:"));
    std::vector<engine::DropdownOption> texts;
    if (!firstLanguage)
        texts.push_back({Tr::ui("None")});
    // How many entries stand before the languages, 0 or 1. With "None" in front, "es" has place 1
    // in kAllOptions and entry 2 here, and a choice of 2 leads back to 2 - 1 = 1.
    const int none = int(texts.size());
    for (const LanguageOption& option : kAllOptions)
        texts.push_back({std::string(option.language)});
    options->options(std::move(texts));

    // An empty code means English for the main language, but "None" for the extra one.
    const std::string wanted = firstLanguage && code.empty() ? "en" : code;
    const auto found = std::ranges::find(kAllOptions, wanted, &LanguageOption::code);
    if (found == kAllOptions.end() && !wanted.empty())
        engine::Log::Error("Unsupported language code: {}", wanted);
    // An unknown code falls back to the first language in both uses, so an extra one then shows
    // English and not "None".
    const int place = found == kAllOptions.end() ? 0 : int(found - kAllOptions.begin());
    // Without a notification, as showing the stored language is not a choice of the player.
    options->value(wanted.empty() ? 0 : none + place, engine::Notify::No);
    listener = options->changed.Add(
        [=](int choice) { changed(firstLanguage, choice < none ? "" : std::string(kAllOptions[choice - none].code)); });
}
