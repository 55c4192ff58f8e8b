/*
 * Keeps a list of command buttons and a hunger bar in step with one animal. Target chooses the
 * animal and listens to its changes: a new name or new abilities rebuild the buttons, and a new
 * satiety moves the bar. A click on a command shows its speech and hides the list.
 */
#include "client/wings/people/PetCommandsUIController.h"

#include "client/core/text/CultureManager.h"
#include "engine/base/Log.h"

using Tr = CultureManager::Tr;

void PetCommandsUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(button, commandList, buttonRoot, commandButton, hungerIndicator, said));
}

void PetCommandsUIController::OnCreate()
{
    Listen(button->onClick, &PetCommandsUIController::ToggleCommandList);
    ShowCommandList(false);
}

void PetCommandsUIController::Target(ControlledObjectController* animal)
{
    target = animal;
    // The handles for the former animal are let go first. With no new animal, the list is then
    // left empty and nothing is listened to.
    changes = {};
    RebuildCommandList();
    if (!animal)
        return;
    changes = {animal->nameChanged.Add([this](auto&) { RebuildCommandList(); }),
        animal->abilitiesChanged.Add([this](auto&) { RebuildCommandList(); }),
        animal->satietyChanged.Add(this, &PetCommandsUIController::UpdateHungerIndicator)};
    // The event tells only of later changes, so the present values are shown by hand.
    UpdateHungerIndicator(animal->Satiety, animal->FoodCapacity);
}

void PetCommandsUIController::RebuildCommandList()
{
    engine::DestroyChildren(*buttonRoot);
    if (!target)
        return;
    // The speech is put together here with the animal's name in it, which is why a new name needs
    // a rebuild. Abilities other than these three get no button.
    for (int ability : target->abilities)
        if (ability == kStayCmdId)
            AddButton(Tr::ui("Stay"), ability, CultureManager::Format(Tr::ui("{0:pet}, stay here!"), target->Name));
        else if (ability == kFollowCmdId)
            AddButton(
                Tr::ui("Follow"), ability, CultureManager::Format(Tr::ui("{0:pet}, come with me!"), target->Name));
        else if (ability == kProtectCmdId)
            AddButton(Tr::ui("Protect"), ability, CultureManager::Format(Tr::ui("{0:pet}, protect me!"), target->Name));
}

void PetCommandsUIController::AddButton(const std::string& cmdName, int cmdId, const std::string& speech)
{
    SkinnableButton& made = engine::Copy(*commandButton, buttonRoot.get());
    made.object().name = cmdName;
    made.object().GetInChildren<engine::Text>()->text(cmdName);
    made.onClick.Add([=, this] { InvokeCommand(cmdId, speech); }).Release();
}

void PetCommandsUIController::InvokeCommand(int, const std::string& speech)
{
    said->text(speech);
    ShowCommandList(false);
}

void PetCommandsUIController::UpdateHungerIndicator(int amount, int capacity)
{
    engine::Log::Information("Food: {}/{}", amount, capacity);
    // The casts keep the fraction: 3 of 4 gives 0.75, where whole numbers would give 0. A capacity
    // of 0 or less shows a full bar instead of dividing by it.
    hungerIndicator->fill(capacity > 0 ? float(amount) / float(capacity) : 1);
}
