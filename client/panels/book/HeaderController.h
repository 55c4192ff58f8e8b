#pragma once

#include "client/kit/thumbnails/HintBookPreview.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

namespace HintBook
{

// Picture, name and description of the thing that is shown. The description can be folded away.
class HeaderController : public engine::Component
{
public:
    void Show(uint32_t nameId);
    void ExpandSection(bool expanded) { expand->isOn(expanded); }

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<HintBookPreview> preview;
    engine::Ref<engine::Text> nameLabel, descriptionField;
    engine::Ref<engine::Toggle> expand;
};

} // namespace HintBook
