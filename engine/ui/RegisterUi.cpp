/*
 * Hands the component types of the interface to ComponentType in three calls, then makes Element
 * the implied type.
 */
#include "engine/ui/RegisterUi.h"

#include "engine/content/Templates.h"
#include "engine/ui/AspectRatio.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Connector.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/Masks.h"
#include "engine/ui/ParticleGraphic.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"

namespace engine
{

void RegisterUi()
{
    ComponentType::Register<Element, Canvas, CanvasGroup, RectangleMask, PictureMask, Image, Text, Connector,
        ParticleGraphic>();
    ComponentType::Register<HorizontalLayout, VerticalLayout, GridLayout, LayoutElement, AspectRatio>();
    // Scrollbar has no include of its own here; it comes in with ScrollView.h.
    ComponentType::Register<Button, Toggle, ToggleGroup, Slider, Scrollbar, ScrollView, Dropdown, InputField>();
    // Assigned from right to left: the placement of the current templates and the implied type get
    // the same pointer.
    ComponentType::implied = Templates::Current().placement = &ComponentType::Of<Element>();
}

} // namespace engine
