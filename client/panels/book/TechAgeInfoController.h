#pragma once

#include "client/core/definitions/TechNodeDef.h"
#include "client/kit/theme/SkinnableButton.h"
#include "client/services/IPlayerService.h"
#include "engine/ui/Text.h"

namespace HintBook
{

// Says what the tribe has to discover before it can make the thing that is shown, and leads there.
class TechAgeInfoController : public engine::Component
{
public:
    void Show(uint32_t nameId);

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    void ShowTechnology();

    engine::Ref<engine::Text> info;
    engine::Ref<SkinnableButton> mission;
    std::shared_ptr<const Data::TechNodeDef> node; // that unlocks it, or none
};

} // namespace HintBook
