#include "client/wings/people/PeopleShow.h"

#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/ObjectManager.h"
#include "client/objects/registry/PlayerManager.h"

using Data::Actions::SkillType;
using Game::PlayerManager;

void PeopleShow::Describe(engine::Fields& fields)
{
    fields("person", people);
    fields(NAMED(browser, curse, profile));
}

void PeopleShow::OnStart()
{
    Listen(
        browser->observeTargetPicked, [this](HumanoidController& person) { curse->DisplayInfo(person.displayName()); });
    profile->Init({.lives = 12, .skills = {{SkillType::Farming, 3, 420}, {SkillType::Woodworking, 1, 35}}});
    Start(BringPeople());
}

engine::Routine PeopleShow::BringPeople()
{
    co_await engine::Until(&ObjectManager::preloadTemplatesComplete);
    uint64_t id = 0;
    for (const Inhabitant& each : people)
        if (auto* person = PlayerManager::Current().CreatePlayer(++id, 0, each.type, nullptr))
        {
            person->object().active(false); // nobody looks at them
            person->SetGivenName(each.givenName);
            person->SetFamilyName(each.familyName, false);
            person->SetCurrentAge(each.age);
        }
}
