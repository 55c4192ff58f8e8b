/*
 * Each operation reads the text of the input field, puts it to one of the program's own lookups
 * and replaces the log with the answer. Describe offers them by name, and none depends on another
 * having run before. Category and Container write one line for each id they get; the others write
 * a single line.
 */
#include "client/wings/blocks/NameQuestions.h"

#include "client/core/actions/ActionManager.h"
#include "client/core/actions/SingleTargetActionDefinition.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/core/settings/VersionManager.h"
#include "client/core/text/CultureManager.h"
#include "client/core/text/StringManager.h"
#include "client/wings/blocks/CjkCharacters.h"

using Data::StringManager;

void NameQuestions::Describe(engine::Fields& fields)
{
    fields(NAMED(field, log));
    fields.Operation("Person", &NameQuestions::Person);
    fields.Operation("Language", &NameQuestions::Language);
    fields.Operation("Version", &NameQuestions::Version);
    fields.Operation("Category", &NameQuestions::Category);
    fields.Operation("Chinese", &NameQuestions::Chinese);
    fields.Operation("Container", &NameQuestions::Container);
}

void NameQuestions::Person()
{
    // The call needs somewhere to put the two parts of the name, but only what it returns is
    // shown.
    std::string familyName, givenName;
    log->text(CultureManager::ConvertNameFromServer(field->text(), "zh", familyName, givenName));
}

void NameQuestions::Language() { log->text(CultureManager::GetFullLanguageName(field->text())); }

// An empty field counts as having none.
void NameQuestions::Chinese()
{
    log->text(CjkCharacters::ContainsCJKCharacter(field->text()) ? "Chinese characters" : "none of them Chinese");
}

void NameQuestions::Version()
{
    // Only the sign of the result matters. The word describes our own version, which stands first
    // in the line.
    const int order = VersionManager::Current().CompareToServerVersion(field->text());
    log->text(
        fmt::format("{} ({}): {}", VersionManager::Current().fullVersion(), VersionManager::GetBundleVersionCode(),
            order < 0   ? "older"
            : order > 0 ? "newer"
                        : "the same"));
}

void NameQuestions::Category()
{
    // Claims to know every id, so that no member is passed over merely because it is unknown.
    struct : IKnowledge
    {
        bool HasKnowledgeOf(uint32_t) const override { return true; }
    } everything;
    const Data::CategoriesByName& categories = DataObjectManager::Current().CategoriesByName();
    Data::Actions::SingleTargetActionDefinition definition;
    // The definition carries the typed name as its tool, and each member is then tried against it
    // as the tool of an action.
    definition.toolName = field->text();
    std::vector<uint32_t> members;
    Game::ActionManager::GetClassNames(StringManager::Id(field->text()), categories, members);
    std::string text;
    for (uint32_t member : members)
    {
        const Data::Actions::SingleTargetAction action({.toolId = member});
        // Members that pass as the highest rank get an arrow; the others are listed without one.
        const bool best = definition.ActionHasHighestKnownRanks(action, categories, everything);
        text += CultureManager::GetLocalizedObjectName(StringManager::GetString(member)) + (best ? " ←\n" : "\n");
    }
    log->text(text);
}

void NameQuestions::Container()
{
    std::string text;
    // An id of 0 is written as an ellipsis instead of being looked up as a name.
    for (uint32_t id : Game::ActionManager::GetWhitelist(
             StringManager::Id(field->text()), DataObjectManager::Current().CategoriesByName()))
        text += (id ? CultureManager::GetLocalizedObjectName(StringManager::GetString(id)) : "…") + "\n";
    log->text(text);
}
