/*
 * Shows one object as a button with a text below its localized name. An id without a name reads as
 * "Nothing" and can't be clicked.
 */
#include "client/wings/transitions/TransElementController.h"

#include "client/core/text/CultureManager.h"
#include "client/core/text/StringManager.h"
#include "client/wings/transitions/OlderModel.h"

void TransElementController::Display(int objectId, const Clicked& clicked, bool eventually)
{
    const std::string thing = OlderModel::Current().NameOf(objectId);
    std::string name =
        thing.empty() ? CultureManager::Tr::ui("Nothing") : CultureManager::GetLocalizedObjectName(thing);
    std::function<void()> click;
    // Copies the callback and the id, since the click comes long after this call. Otherwise
    // `click` stays empty.
    if (clicked && !thing.empty())
        click = [=] { clicked(objectId); };
    button->Init(thing.empty() ? 0 : Data::StringManager::StringId(thing), name, click);
    name = CultureManager::CJLangReformat(name, 8, 3, " ");
    descText->text(eventually ? name + " " + CultureManager::Tr::ui("(Eventually)") : name);
}
