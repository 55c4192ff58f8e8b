#pragma once

#include "client/panels/CurrencyVisualConfigurator.h"
#include "engine/content/Templates.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"

// How much of one kind of merit a node costs, and how much of it the tribe has earned. Dear nodes have longer bars.
class NodeProgressBarController : public engine::Component
{
public:
    void Initialize(Data::CurrencyCategory category, int cost, int minCost, float minWidth);
    int cost() const { return price; }

    void UpdateValue(const Data::GeneralCurrency& progress, bool active, float scaler);
    void ResetValue(float scaler); // only the cost: nobody can work on it yet

    static std::string FormatValue(int value, int cost, float scaler); // "3/10"

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Image> iconImage, fillImage;
    engine::Ref<engine::LayoutElement> barLayout;
    engine::Ref<engine::SceneObject> barRoot;
    engine::Ref<engine::Text> barValueText, descriptionText;
    engine::Asset<CurrencyVisualConfigurator> config;

    Data::CurrencyCategory category{};
    int price = 0;
};
