#pragma once

#include "client/wings/people/CursePlayerUIController.h"
#include "client/wings/people/PlayerBrowserUIController.h"
#include "client/wings/people/PlayerProfileViewController.h"

// Brings a few people into the gallery for the browser to list.
class PeopleShow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnStart() override;

private:
    struct Inhabitant
    {
        std::string type, givenName, familyName, mount;
        int age = 0;
        void Describe(engine::Fields& fields) { fields(NAMED(type, givenName, familyName, mount, age)); }
    };
    engine::Routine BringPeople();

    std::vector<Inhabitant> people;
    engine::Ref<PlayerBrowserUIController> browser;
    engine::Ref<CursePlayerUIController> curse;
    engine::Ref<PlayerProfileViewController> profile;
    engine::Ref<engine::Text> progress; // of the same skills
};
