#pragma once

#include "client/core/text/CultureManager.h"
#include "engine/ui/Text.h"

// The heading of those who are equally far from the first of their family.
class GenerationRowController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(generationText));
        fields("generation", number);
    }
    void OnStart() override { generation(number); }

    int generation() const { return number; }
    void generation(int value)
    {
        number = value;
        generationText->text(CultureManager::Format(CultureManager::Tr::ui("Generation {0:number}"), number));
    }

private:
    engine::Ref<engine::Text> generationText;
    int number = 1;
};
