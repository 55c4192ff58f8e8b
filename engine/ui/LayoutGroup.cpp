/*
 * Finds the children a group arranges and passes its requests for layout to its element.
 */
#include "engine/ui/LayoutGroup.h"

namespace engine
{

void LayoutGroup::OnCreate() { Element::Of(*this); }

void LayoutGroup::MarkForLayout()
{
    if (Element* element = object().Get<Element>())
        element->MarkForLayout();
}

std::vector<Element*> LayoutGroup::elements() const
{
    std::vector<Element*> found;
    // Inactive children and those without an Element are skipped; the rest keep their order.
    for (auto& child : object().children())
        if (Element* element = child->activeInTree() ? child->Get<Element>() : nullptr;
            element && !element->ignoresLayout())
            found.push_back(element);
    return found;
}

} // namespace engine
