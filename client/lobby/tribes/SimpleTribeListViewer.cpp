/*
 * Draws a numbered card for each tutorial part from the player's progress, without using the
 * tribes it is handed.
 */
#include "client/lobby/tribes/SimpleTribeListViewer.h"

#include "client/core/text/CultureManager.h"

void SimpleTribeListViewer::Describe(engine::Fields& fields)
{
    TBaseTribeViewer::Describe(fields);
    fields(NAMED(textInfo, infoRoot));
}

void SimpleTribeListViewer::Show(Tribes)
{
    textInfo->text(CultureManager::Format(CultureManager::Tr::ui("beginner_tribe_desc"), "\n"));
    bool accessible = true;
    int index = 1;
    for (const BeginnerPart& part : TribeSlotManager::Current().beginnerProgress())
    {
        constexpr int noTribe = -1;
        NextCard(*infoRoot, noTribe).SetBeginnerPart(part, *lobby, accessible, index++);
        // Updated after the card is set, so it affects the following ones: after complete,
        // incomplete, complete, the third stays closed.
        accessible = accessible && part.complete;
    }
    RemoveOtherCards();
}
