/*
 * Both setters store their part and redraw through Show, so price and colour can be set in either
 * order.
 */
#include "client/kit/widgets/SoulPointCostUIController.h"

void SoulPointCostUIController::value(int value)
{
    price = value;
    Show();
}

void SoulPointCostUIController::insufficient(bool value)
{
    tooMuch = value;
    Show();
}

void SoulPointCostUIController::Show()
{
    std::string text = price < 0 ? "..." : std::to_string(price);
    amount->text(tooMuch ? "<color=red>" + text + "</color>" : text);
}
