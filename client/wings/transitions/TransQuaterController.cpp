/*
 * Fills a card with two elements and the sign between them. For an ingredient view they are the
 * actor and the target; for a use they are the other object and the outcome.
 */
#include "client/wings/transitions/TransQuaterController.h"

void TransQuaterController::Describe(engine::Fields& fields)
{
    fields(NAMED(sourceElement, resultElement, leftImage, rightImage, rightArrow, plusSign));
}

// What is there afterwards and wasn't before; of two things the one that is harder to get. 0: nothing.
static int OutcomeOf(const TransitionDefinition& way)
{
    // A part that stays the same counts as 0: 34 on 69 giving 34 and 70 leaves only 70.
    int actor = way.newActor == way.oriActor ? 0 : way.newActor;
    int target = way.newTarget == way.oriTarget ? 0 : way.newTarget;
    if (actor <= 0 || target <= 0)
        return std::max({actor, target, 0});
    auto& table = TransitionManager::Current();
    // At equal depth the target wins.
    return table.GetObjectDepth(actor) > table.GetObjectDepth(target) ? actor : target;
}

void TransQuaterController::Display(
    const TransitionDefinition& way, int subject, bool ingredient, const TransElementController::Clicked& clicked)
{
    leftImage->object().active(!ingredient);
    rightImage->sprite(ingredient ? plusSign : rightArrow);
    if (ingredient)
    {
        sourceElement->Display(way.oriActor, clicked);
        return resultElement->Display(way.oriTarget, clicked);
    }
    // The subject may be on either side; its partner is shown.
    sourceElement->Display(way.oriActor == subject ? way.oriTarget : way.oriActor, clicked);
    resultElement->Display(OutcomeOf(way), clicked, way.lastUseActor || way.lastUseTarget);
}
