/*
 * Runs a whole purchase with a practice customer and writes how far it came into a log. Each step
 * waits for the one before, and signing in, the price and the order each end the run with a
 * message if they fail.
 */
#include "client/wings/store/StoreShow.h"

#include "client/head/AuthenticationManager.h"
#include "client/wings/store/StoreRequests.h"

void StoreShow::Describe(engine::Fields& fields)
{
    fields(NAMED(log));
    fields.Operation("Buy", &StoreShow::Buy);
}

// The product is taken by value, because the routine can still need it after the caller's string
// is gone.
engine::Routine StoreShow::Order(std::string productId)
{
    constexpr int patience = 30;
    const std::string customer = "practice";
    // Write appends to the log, so the lines of an earlier run are cleared first.
    log->text("");
    auto& account = AuthenticationManager::Current();
    account.SelectPortal(AuthenticationManager::ELoginPortal::Dev);
    account.Login();
    account.SetUserLogin(customer, {});
    if (!co_await HeadService::Authenticate(EAccountIntent::find))
        co_return Write("Nobody is let in");

    const auto prices = co_await StoreRequests::GetDesktopProductsPricing(customer);
    // The check for the product has to come before at, which throws for a missing key.
    if (!prices || !prices->price_tiers.contains(productId))
        co_return Write("It isn't sold");
    const auto& price = prices->price_tiers.at(productId);
    Write(fmt::format("It costs {}{}", price.symbol, price.amount));

    const auto order = co_await StoreRequests::InitDesktopPurchase(productId, customer, "灵魂碎片", patience);
    if (!order || !order->orderid)
        co_return Write("It can't be ordered");
    co_await StoreRequests::FinishDesktopPurchase(*order->orderid, true, patience);
    const auto delivered = co_await HeadService::RestoreUndeliveredProduct(patience);
    // Success is judged by what is delivered: it must be the very product that was ordered.
    Write(delivered && delivered->productId == productId ? "Paid and delivered" : "Nothing has arrived");
}
