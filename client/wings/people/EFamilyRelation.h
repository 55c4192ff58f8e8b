/*
 * Names kinship as seen from one person and steps it down by one child at a time. FamilyTree
 * starts at a shared forebear and calls AddDecendant for each generation below. The enumerators'
 * names also serve there as the text to translate, so renaming one changes what is looked up.
 */
#pragma once

#include "engine/base/Standard.h"

// What a member of the family is to oneself. Families go on through the mothers.
enum class EFamilyRelation
{
    Impossible,
    NotRelated,
    Mothers_Mothers_Mother,
    Mothers_Mother,
    Mother,
    Mothers_Brother,
    Mothers_Sister,
    Oneself,
    Brother,
    Sister,
    Mothers_Sisters_Son,
    Mothers_Sisters_Daughter,
    Son,
    Daughter,
    Sisters_Son,
    Sisters_Daughter,
    Daughters_Son,
    Daughters_Daughter,
    Daughters_Daughters_Son,
    Daughters_Daughters_Daughter,
    Distant_Relative,
    Distant_Descendant,
    Distant_Ancestor,
};

// What a child of that member is.
inline EFamilyRelation AddDecendant(EFamilyRelation current, bool isMale)
{
    using enum EFamilyRelation;
    // Each pair holds the son first, then the daughter. Men have no entry, so a child of Brother
    // or Son comes out as Impossible. A child of Mother is Brother or Sister and not Oneself, so
    // the caller must begin at the nearest shared forebear. For example, Mother with a daughter
    // gives Sister, and her son gives Sisters_Son.
    static const std::map<EFamilyRelation, std::pair<EFamilyRelation, EFamilyRelation>> sonsAndDaughters{
        {NotRelated, {NotRelated, NotRelated}},
        {Distant_Descendant, {Distant_Descendant, Distant_Descendant}},
        {Mothers_Mothers_Mother, {Distant_Relative, Distant_Relative}},
        {Mothers_Sisters_Daughter, {Distant_Relative, Distant_Relative}},
        {Sisters_Daughter, {Distant_Relative, Distant_Relative}},
        {Distant_Relative, {Distant_Relative, Distant_Relative}},
        {Distant_Ancestor, {Distant_Relative, Distant_Relative}},
        {Mothers_Mother, {Mothers_Brother, Mothers_Sister}},
        {Mother, {Brother, Sister}},
        {Mothers_Sister, {Mothers_Sisters_Son, Mothers_Sisters_Daughter}},
        {Oneself, {Son, Daughter}},
        {Sister, {Sisters_Son, Sisters_Daughter}},
        {Daughter, {Daughters_Son, Daughters_Daughter}},
        {Daughters_Daughter, {Daughters_Daughters_Son, Daughters_Daughters_Daughter}},
        {Daughters_Daughters_Daughter, {Distant_Descendant, Distant_Descendant}},
    };
    auto found = sonsAndDaughters.find(current);
    return found == sonsAndDaughters.end() ? Impossible : isMale ? found->second.first : found->second.second;
}
