/*
 * Sets up the gallery's panels with a made-up profile and then creates the listed people in a
 * routine. Picking somebody in the browser opens the banishment question with that person's
 * display name.
 */
#include "client/wings/people/PeopleShow.h"

#include "client/lobby/experiences/SkillGroups.h"
#include "client/objects/animals/AnimalController.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/ObjectManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/session/SkillNames.h"

using Data::Actions::SkillType;
using Game::PlayerManager;

void PeopleShow::Describe(engine::Fields& fields)
{
    fields("person", people);
    fields(NAMED(browser, curse, profile, progress));
}

void PeopleShow::OnStart()
{
    Listen(
        browser->observeTargetPicked, [this](HumanoidController& person) { curse->DisplayInfo(person.displayName()); });
    // The profile view and the text beside it draw on this one account, so both show the same
    // levels and experience.
    const Game::PlayerProfile account{
        .lives = 12, .skills = {{SkillType::Farming, 3, 420}, {SkillType::Woodworking, 1, 35}}};
    profile->Init(account);
    const SkillCatalogue catalogue = SkillCatalogue::LoadSkills();
    std::string text;
    for (const auto& skill : account.skills)
        text += fmt::format("{}: {} %\n", GetLocalizedSkillType(skill.type),
            catalogue.experienceLevels().CalculateProgressAsPercent(skill.level, skill.experience));
    progress->text(text);
    Start(BringPeople());
}

engine::Routine PeopleShow::BringPeople()
{
    // People and mounts are created only once the templates have been loaded.
    co_await engine::Until(&ObjectManager::preloadTemplatesComplete);
    uint64_t id = 0;
    // People and mounts draw their ids from one counter. If the first person rides, they get 1,
    // the mount 2 and the next person 3. A person who can't be created still uses up an id.
    for (const Inhabitant& each : people)
        if (auto* person = PlayerManager::Current().CreatePlayer(++id, 0, each.type, nullptr))
        {
            person->object().active(false); // nobody looks at them
            person->SetGivenName(each.givenName);
            person->SetFamilyName(each.familyName, false);
            person->SetCurrentAge(each.age);
            // The state follows from the age: 2 is still a baby, 3 an adult.
            person->SetState(each.age < 3 ? "baby" : "adult");
            if (!each.mount.empty())
                if (auto* mount = ObjectManager::Current().CreateNewObject<AnimalController>(each.mount, ++id, nullptr))
                {
                    mount->object().active(false);
                    mount->SetRiders({person});
                }
        }
}
