/*
 * Draws one action as a line of pictures and signs and keeps the text below in step with the
 * pictures. Init turns the action into a TransitionRow, works out one size from the whole row,
 * copies a template for each part and then writes the text. The row is the shared state: a
 * button's listener stores the current alternative in its Thing, and UpdateDescription reads it
 * back from there.
 */
#include "client/panels/book/FullTransitionView.h"

#include "client/panels/book/SimpleDescription.h"
#include "engine/scene/Runtime.h"

using HintBook::TransitionRow;

void FullTransitionView::Describe(engine::Fields& fields)
{
    // The place of a name is its index in the array, and AddThing and AddSign use the enum value
    // as that index, so both lists must keep the order of ButtonType and Sign.
    static constexpr std::array buttonNames{"tool", "resource", "result", "multi", "animal", "coloring"};
    static constexpr std::array signNames{"collectSign", "depositSign", "harvestSign", "holderSign", "mergeSign",
        "pourSign", "timeSign", "toolSign", "paintSign", "producesSign", "producesWithTimeSign"};
    for (size_t i = 0; i < buttonNames.size(); i++)
        fields(buttonNames[i], buttons[i]);
    for (size_t i = 0; i < signNames.size(); i++)
        fields(signNames[i], signs[i]);
    fields(NAMED(hand, signTemplate, ingredientBox, illustrationRoot, simpleDescriptionText, largestThing, room));
}

void FullTransitionView::Init(const Action& shownAction, const Player& knowingPlayer,
    HintBookPreviewButton::Clicked onObjectClick, uint32_t onlyObject, bool currentTech)
{
    action = shownAction;
    player = &knowingPlayer;
    // Must outlive the buttons: their listeners refer to Things inside row->parts, so the parts
    // may not move while a button can still call back.
    row.emplace(*action, *player, onlyObject, currentTech);
    const float size = SizeOfThings();
    for (TransitionRow::Part& part : row->parts)
        if (auto* sign = std::get_if<Sign>(&part))
            AddSign(*sign);
        else
            AddThing(std::get<Thing>(part), size, onObjectClick);
    UpdateDescription();
}

// The longer the row, the smaller its things.
float FullTransitionView::SizeOfThings() const
{
    constexpr float gap = 4;
    float things = 0, taken = 0;
    bool hasBox = false;
    for (const TransitionRow::Part& part : row->parts)
    {
        if (std::holds_alternative<Sign>(part))
            taken += signSize + gap;
        else if (!std::get<Thing>(part).inside)
            things++;
        else
            hasBox = true;
    }
    // The box takes its width once, however many ingredients lie in it.
    if (hasBox)
        taken += boxWidth + gap;
    // With the default sizes, five things and four signs leave 480 - 4 * 36 = 336, so each thing
    // gets 336 / 5 - 4 = 63.2. Two things and one sign would get 218 and are cut to 92. Counting
    // at least one thing avoids a division by zero.
    return std::min(largestThing, (room - taken) / std::max(things, 1.f) - gap);
}

void FullTransitionView::AddSign(Sign sign)
{
    engine::Image& image = engine::Copy(*signTemplate, &illustrationRoot->object());
    image.sprite(signs[size_t(sign)]);
    image.element().size({signSize, signSize});
}

void FullTransitionView::AddThing(Thing& thing, float size, const HintBookPreviewButton::Clicked& onObjectClick)
{
    engine::SceneObject* parent = &illustrationRoot->object();
    if (thing.inside)
    {
        if (!ingredients)
        {
            ingredients = &engine::Copy(*ingredientBox, parent);
            ingredients->Get<engine::Element>()->width(boxWidth);
        }
        parent = ingredients.get();
    }
    const bool bareHand = thing.id() == 0;
    HintBookPreviewButton& button = engine::Copy(bareHand ? *hand : *buttons[size_t(thing.type)], parent);
    if (!thing.inside)
        engine::Element::Of(button).size({size, size});
    // The bare hand gets an empty callback, as id 0 has no page to lead to.
    button.Init(
        thing.alternatives, bareHand ? HintBookPreviewButton::Clicked() : onObjectClick, thing.amount, thing.inHand);
    Listen(button.alternativeChangedCb,
        [this, &thing](uint32_t id)
        {
            // The id has to be one of the alternatives; for another one, find gives the end and
            // the index lies past the last.
            thing.chosen = size_t(std::ranges::find(thing.alternatives, id) - thing.alternatives.begin());
            UpdateDescription();
        });
}

void FullTransitionView::UpdateDescription()
{
    simpleDescriptionText->text(HintBook::SimpleDescription::Tell(*row, *action, *player));
}

void FullTransitionView::ShowSimpleDescription(bool show) { simpleDescriptionText->object().active(show); }
