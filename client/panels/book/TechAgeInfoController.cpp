/*
 * Tells what the tribe still lacks for a thing and opens the technology graph at that place. Show
 * decides whether the panel appears and stores the node, which ShowTechnology uses when the button
 * is clicked later.
 */
#include "client/panels/book/TechAgeInfoController.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/CultureManager.h"
#include "client/hud/ITechnologyGraph.h"
#include "client/interaction/GameUi.h"
#include "client/services/ServiceLocator.h"

using Tr = CultureManager::Tr;

namespace HintBook
{

void TechAgeInfoController::Describe(engine::Fields& fields) { fields(NAMED(info, mission)); }

void TechAgeInfoController::OnCreate() { Listen(mission->onClick, &TechAgeInfoController::ShowTechnology); }

void TechAgeInfoController::Show(uint32_t nameId)
{
    auto data = DataObjectManager::Current().getObjectData(nameId);
    auto* player = Game::ServiceLocator::Get<Game::Services::IPlayerService>();
    // Asks for the tribe's knowledge, not the player's own: a thing that the tribe knows hides the
    // panel even if this player hasn't learnt it.
    const bool toDiscover = data && player && !player->TribeHasKnowledgeOf(nameId);
    object().active(toDiscover);
    if (!toDiscover)
        return;
    // May be null. The text then names only the age to reach, and the button opens the graph at
    // the present instead of at a node.
    node = data->techNodeDef();
    const std::string age = CultureManager::Localize(data->techLevel(), CultureManager::Stage::Show),
                      name = CultureManager::GetLocalizedObjectName(data->fullname());
    const std::string needed =
        node ? CultureManager::Format(
                   Tr::ui("Your tribe must discover {0:node_name} in {1:tech_age} before you can create {2:obj_name}."),
                   Tr::tech(*node), age, name)
             : CultureManager::Format(
                   Tr::ui("Your tribe must reach {0:tech_age} before you can create {1:obj_name}."), age, name);
    info->text(needed + "\n" + Tr::ui("Research technology to help your tribe advance."));
}

void TechAgeInfoController::ShowTechnology()
{
    if (node)
        GameUi<ITechnologyGraph>()->Show(*node);
    else
        GameUi<ITechnologyGraph>()->ShowPresent();
}

} // namespace HintBook
