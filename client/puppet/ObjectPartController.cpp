#include "client/puppet/ObjectPartController.h"

void ObjectPartController::OnCreate()
{
    picture = Get<engine::SpriteRenderer>();
    if (!picture)
        throw std::logic_error(object().name + " is a part without a picture");
    ownOrder = picture->sortingOrder();
    ownPlace = engine::Vector2(object().position());
}

void ObjectPartController::ResetInstance()
{
    hide(false);
    sortingOrderOffset(0);
    localPosOffset({0, 0});
}
