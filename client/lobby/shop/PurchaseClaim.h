#pragma once

#include "client/head/HeadAnswer.h"
#include "client/head/records/ShopRecords.h"
#include "client/lobby/shop/CompletedPurchase.h"

// A purchase that the head server is asked to deliver, and its answer.
struct PurchaseClaim
{
    CompletedPurchase purchase;
    std::optional<HeadAnswer<PurchaseProductResultDTO>> answer = {};
    bool open = true; // the server has not answered for it
    bool finished() const { return answer.has_value(); }
};
