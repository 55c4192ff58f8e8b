#pragma once

#include "client/kit/theme/SkinnableButton.h"
#include "client/wings/people/EFamilyRelation.h"
#include "engine/ui/Text.h"

// A family by generations. A click on somebody tells what all the others are to that one.
class FamilyTree : public engine::Component
{
public:
    struct Member
    {
        std::string name, mother; // only those who came first have no mother
        bool isMale = false;
        void Describe(engine::Fields& fields);
    };

    void Describe(engine::Fields& fields) override;
    void OnStart() override;

    EFamilyRelation GetRelationToSelf(const std::string& other, const std::string& self) const;

private:
    using Lineage = std::vector<const Member*>;
    Lineage GetFullLineage(const std::string& name) const; // the person, the mother, her mother and so on
    void ShowFor(const std::string& self);

    std::vector<Member> members; // mothers before their children
    engine::Ref<engine::SceneObject> generationPrefab, memberPrefab;
    std::vector<engine::Ref<engine::Text>> labels; // of the members
};
