/*
 * Builds a family from markup and checks what one member is to another, with kinship traced
 * through the mothers.
 */
#include "client/wings/people/FamilyTree.h"
#include "client/wings/people/GenerationRowController.h"
#include "tests/client/kit/KitFixture.h"

using namespace engine;

TEST_F(KitTest, AFamilyGoesOnThroughItsMothers)
{
    ComponentType::Register<FamilyTree, GenerationRowController>();
    Show(R"(<object name="family"><FamilyTree generationPrefab="@wings/Generation" memberPrefab="@wings/FamilyMember">
        <member name="first"/><member name="second" mother="first"/><member name="son" mother="first" isMale="true"/>
        <member name="third" mother="second"/><member name="fourth" mother="third"/><member name="aunt" mother="second"/>
        <member name="cousin" mother="aunt" isMale="true"/><member name="fifth" mother="fourth"/>
        <member name="stranger"/></FamilyTree></object>)");
    auto& family = Get<FamilyTree>("family");
    using enum EFamilyRelation;
    struct
    {
        const char *other, *self;
        // The relation says what the first is to the second. From "fourth" the mothers are
        // "third", then "second", hence Mothers_Mother. "first" is four steps above "fifth", too
        // far for a name of its own. "son" is a brother of fourth's grandmother, which makes him
        // only a Distant_Relative.
        EFamilyRelation relation;
    } cases[]{{"fourth", "fourth", Oneself}, {"second", "fourth", Mothers_Mother}, {"first", "fifth", Distant_Ancestor},
        {"aunt", "fourth", Mothers_Sister}, {"cousin", "fourth", Mothers_Sisters_Son}, {"son", "second", Brother},
        {"son", "fourth", Distant_Relative}, {"fourth", "second", Daughters_Daughter},
        {"fifth", "first", Distant_Descendant}, {"stranger", "first", NotRelated}};
    for (auto& [other, self, relation] : cases)
        EXPECT_EQ(family.GetRelationToSelf(other, self), relation) << other << " to " << self;
}
