/*
 * Builds a row for each generation and a button for each member, then labels all of them in
 * relation to one chosen person. Both the rows and the relations come from the line of mothers
 * that GetFullLineage collects. A click on a button runs the labelling again with that member as
 * oneself.
 */
#include "client/wings/people/FamilyTree.h"

#include "client/core/text/CultureManager.h"
#include "client/wings/people/GenerationRowController.h"
#include "engine/scene/EnumNames.h"

void FamilyTree::Member::Describe(engine::Fields& fields)
{
    fields(NAMED(name));
    fields.Optional(NAMED(mother, isMale));
}

void FamilyTree::Describe(engine::Fields& fields)
{
    fields("member", members);
    fields(NAMED(generationPrefab, memberPrefab));
}

void FamilyTree::OnStart()
{
    std::vector<engine::SceneObject*> generations;
    for (const Member& member : members)
    {
        // Somebody whose mother isn't listed has a lineage of one and stands in generation 1, and
        // her children in generation 2. As mothers come before their children, a new generation is
        // at most one beyond the last row, so adding a single row is enough.
        const size_t generation = GetFullLineage(member.name).size();
        if (generation > generations.size())
        {
            generations.push_back(&engine::Copy(*generationPrefab, &object()));
            generations.back()->GetInChildren<GenerationRowController>()->generation(int(generation));
        }
        engine::SceneObject& button = engine::Copy(*memberPrefab, generations[generation - 1]);
        labels.emplace_back(button.GetInChildren<engine::Text>());
        Listen(button.Get<SkinnableButton>()->onClick, [this, name = member.name] { ShowFor(name); });
    }
    ShowFor(members.back().name);
}

void FamilyTree::ShowFor(const std::string& self)
{
    for (size_t i = 0; i < members.size(); i++)
    {
        const EFamilyRelation relation = GetRelationToSelf(members[i].name, self);
        labels[i]->text(fmt::format("{}\n<size=18>{}</size>", members[i].name,
            CultureManager::Tr::lineage(engine::EnumNames<EFamilyRelation>::Of(relation))));
    }
}

FamilyTree::Lineage FamilyTree::GetFullLineage(const std::string& name) const
{
    Lineage lineage;
    auto next = std::ranges::find(members, name, &Member::name);
    for (; next != members.end(); next = std::ranges::find(members, next->mother, &Member::name))
        lineage.push_back(&*next);
    return lineage;
}

// Up to the nearest forebear of both, and down again.
EFamilyRelation FamilyTree::GetRelationToSelf(const std::string& other, const std::string& self) const
{
    using enum EFamilyRelation;
    static constexpr std::array mothers{Oneself, Mother, Mothers_Mother, Mothers_Mothers_Mother};
    const Lineage own = GetFullLineage(self), theirs = GetFullLineage(other);
    // The lineages hold pointers into the same list, so equal pointers mean the same person. The
    // search runs from the other person upwards and thus meets the nearest shared forebear first.
    auto shared = std::ranges::find_first_of(theirs, own);
    if (shared == theirs.end())
        return NotRelated;
    auto up = size_t(std::ranges::find(own, *shared) - own.begin());
    EFamilyRelation relation = up < mothers.size() ? mothers[up] : Distant_Ancestor;
    // Goes back from the forebear to the other person. For a mother's sister, the shared one is
    // the grandmother at index 2 of one's own line, hence Mothers_Mother, and one step down to a
    // woman gives Mothers_Sister.
    while (shared != theirs.begin())
        relation = AddDecendant(relation, (*--shared)->isMale);
    return relation;
}
