/*
 * Runs a book with an index and one open section at a time. OnCreate collects the sections, hides
 * them and makes an index line for each; the lines and the turning buttons all go through
 * OpenSection(int), which alone changes index. OpenIndex merely swaps the two pages, so the place
 * in the book is kept.
 */
#include "client/panels/help/ControlsUIController.h"

#include "engine/scene/Runtime.h"

void ControlsUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(sectionRoot, indexRoot, indexPage, contentRoot, turning, indexLine));
    fields.Optional(NAMED(returnButton, forwardButton, backwardButton));
}

void ControlsUIController::OnCreate()
{
    // Inactive sections count too, or pages saved hidden in the template would get no line.
    for (auto* section : sectionRoot->GetAllInChildren<ControlSectionUIController>(engine::Inactive::Include))
    {
        // Taken before the section is added, so it equals that section's position in the vector.
        int place = int(sections.size());
        sections.emplace_back(section);
        section->object().active(false);
        SkinnableButton& line = engine::Copy(*indexLine, indexRoot.get());
        line.object().active(true);
        line.object().GetInChildren<engine::Text>()->text(section->title());
        Listen(line.onClick, [this, place] { OpenSection(place); });
    }
    if (returnButton)
        Listen(returnButton->clicked, &ControlsUIController::OpenIndex);
    // The index is read at the click, and a step past either end is caught by the clamp in
    // OpenSection.
    if (forwardButton)
        Listen(forwardButton->clicked, [this] { OpenSection(index + 1); });
    if (backwardButton)
        Listen(backwardButton->clicked, [this] { OpenSection(index - 1); });
    OpenIndex();
}

void ControlsUIController::OpenIndex()
{
    indexPage->active(true);
    contentRoot->active(false);
}

void ControlsUIController::OpenSection(int place)
{
    // Without sections the upper bound would be -1, below the lower one, and there would be no
    // element to switch.
    if (sections.empty())
        return;
    indexPage->active(false);
    contentRoot->active(true);
    // The old page goes off before index changes. At the first opening this is section 0, which is
    // off already.
    sections[size_t(index)]->object().active(false);
    int last = int(sections.size()) - 1;
    // With four sections, 4 becomes 3 and the forward button goes dead; -1 becomes 0 and the
    // backward button does.
    index = std::clamp(place, 0, last);
    sections[size_t(index)]->object().active(true);
    if (backwardButton)
        backwardButton->interactable(index > 0);
    if (forwardButton)
        forwardButton->interactable(index < last);
}

void ControlsUIController::OpenSection(const std::string& name)
{
    for (int i = 0; i < int(sections.size()); i++)
        if (sections[size_t(i)]->object().name.starts_with(name))
            return OpenSection(i);
}
