/*
 * Fills a help section from its term, which is the key of the header and, with "#desc_mob" added,
 * the key of the description; the picture is set directly.
 */
#include "client/kit/help/ControlSectionUIController.h"

#include "client/core/text/CultureManager.h"

using Tr = CultureManager::Tr;

void ControlSectionUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(image, header, description, term, picture));
}

std::string ControlSectionUIController::title() const { return Tr::ui(term); }

void ControlSectionUIController::OnCreate()
{
    image->sprite(picture);
    header->text(title());
    const std::string text = term + "#desc_mob";
    description->text(CultureManager::Format(Tr::ui(text), "\n"));
}
