#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// One page of the help: a picture, its title, and how to do it. The texts follow from the term; some pages have
// another one for who plays without a touchscreen.
class ControlSectionUIController : public engine::Component
{
public:
    std::string title() const;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    void RefreshLocalizedMoveDescriptionForPC();

    engine::Ref<engine::Image> image;
    engine::Ref<engine::Text> header, description;
    engine::Sprite picture;
    std::string term;
};
