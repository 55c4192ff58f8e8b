#pragma once

namespace engine
{

// Makes the components of the user interface known to templates, where attributes of an <object> such as `rect` then
// go to its Element.
void RegisterUi();

} // namespace engine
