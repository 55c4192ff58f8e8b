/*
 * Draws what a node costs in one kind of merit, either as a bare price or as a filled bar.
 * Initialize comes first, since it sets the price that the other methods divide.
 */
#include "client/panels/technology/NodeProgressBarController.h"

static const engine::Color resting{0.7f, 0.7f, 0.7f, 0.75f};

void NodeProgressBarController::Describe(engine::Fields& fields)
{
    fields(NAMED(iconImage, fillImage, barLayout, barRoot, barValueText, descriptionText, config));
}

void NodeProgressBarController::Initialize(Data::CurrencyCategory ofCategory, int cost, int minCost, float minWidth)
{
    category = ofCategory;
    price = cost;
    iconImage->sprite(config->GetIcon(category));
    // Each doubling of the cost adds 0.3 of minWidth: at 4 times minCost the bar is 1.6 times as
    // wide. Both costs must be above 0.
    barLayout->preferredWidth((std::log2(float(cost) / float(minCost)) * 0.3f + 1) * minWidth);
    ResetValue(1);
}

void NodeProgressBarController::ResetValue(float scaler)
{
    barRoot->active(false);
    descriptionText->object().active(true);
    descriptionText->text(fmt::format("{}", std::ceil(float(price) / scaler)));
    iconImage->color(resting);
}

std::string NodeProgressBarController::FormatValue(int value, int cost, float scaler)
{
    const float full = std::ceil(float(cost) / scaler);
    // Cost 10 with scaler 4 gives 3 when full. Rounding down would leave a finished 10 at "2/3",
    // so it takes the full number instead.
    return fmt::format("{}/{}", value >= cost ? full : std::floor(float(value) / scaler), full);
}

void NodeProgressBarController::UpdateValue(const Data::GeneralCurrency& progress, bool active, float scaler)
{
    const int value = progress.GetValue(category);
    descriptionText->object().active(false);
    barRoot->active(true);
    fillImage->fill(float(value) / float(price));
    fillImage->color(active ? config->GetColor(category) : resting);
    iconImage->color(active ? engine::Color::white : resting);
    barValueText->text(FormatValue(value, price, scaler));
}
