/*
 * Reads the wishes from the fields and asks for a new layout of the element and the one around it
 * when they change.
 */
#include "engine/ui/LayoutElement.h"

namespace engine
{

void LayoutElement::Describe(Fields& fields)
{
    // In `wishes` index 0 is the width and 1 the height, matching the order of Axis.
    fields("ignoreLayout", ignores);
    fields("minWidth", wishes[0].min);
    fields("minHeight", wishes[1].min);
    fields("preferredWidth", wishes[0].preferred);
    fields("preferredHeight", wishes[1].preferred);
    fields("flexibleWidth", wishes[0].flexible);
    fields("flexibleHeight", wishes[1].flexible);
    fields(NAMED(priority));
}

void LayoutElement::OnCreate() { Element::Of(*this); }

void LayoutElement::Changed()
{
    Element* element = object().Get<Element>();
    if (!element)
        return;
    element->MarkForLayout();
    if (Element* outer = element->outer()) // its group may take it in or let it go
        outer->MarkForLayout();
}

} // namespace engine
