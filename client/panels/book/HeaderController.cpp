/*
 * Fills the top of a page from one name id. The full name behind the id is the key for both
 * translated texts, while the catalogue entry is looked up by the id itself.
 */
#include "client/panels/book/HeaderController.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/CultureManager.h"
#include "client/core/text/StringManager.h"

namespace HintBook
{

void HeaderController::Describe(engine::Fields& fields) { fields(NAMED(preview, nameLabel, descriptionField, expand)); }

void HeaderController::Show(uint32_t nameId)
{
    const std::string& fullName = Data::StringManager::GetString(nameId);
    nameLabel->text(CultureManager::GetLocalizedObjectName(fullName));
    auto data = DataObjectManager::Current().getObjectData(nameId);
    // A thing without a catalogue entry still gets its name and picture, only with an empty
    // description.
    descriptionField->text(data ? data->getDescription(CultureManager::GetLocalizedObjectDescription(fullName)) : "");
    preview->Init(nameId);
}

} // namespace HintBook
