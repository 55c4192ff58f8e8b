/*
 * Loads the catalogue, lays out a card for each product the store can sell, and keeps the cards in
 * step with the account. Show runs Initialize, which starts FetchProducts when the phase allows
 * it. That routine asks the head server, brings up the store, waits for an account and then fills
 * the shop through SetupContents. `currentPhase` steers it all: it decides between the info text
 * and the content, and whether another fetch may start. Changes of the account reach the cards
 * through the listeners set up in Initialize.
 */
#include "client/lobby/shop/ShopMenuUIController.h"

#include "client/core/text/CultureManager.h"
#include "client/head/UserAccountManager.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/kit/widgets/TextIcons.h"
#include "engine/scene/Runtime.h"

using Tr = CultureManager::Tr;

void ShopMenuUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(infoPanel, infoText, contentPanel, list, productRoot, soulPointText, soulPointTemplate,
        subscriptionTemplate, amuletTemplate, privateServerTemplate));
}

// May be called again and again: `lobby` is null only the first time, so the listeners are added
// once.
void ShopMenuUIController::Initialize()
{
    if (!lobby)
    {
        lobby = object().GetInParents<ILobby>();
        auto& account = UserAccountManager::Current();
        Listen(account.onSoulPointsChanged, [this](int) { ShowSoulPoints(); });
        Listen(account.onSubscriptionChanged,
            [this](const auto& subscription)
            {
                for (auto& product : products)
                    product->Refresh(subscription);
            });
        Listen(account.onAmuletsChanged,
            [this](const auto& amulets)
            {
                for (auto& product : products)
                    product->Refresh(amulets);
            });
        Listen(account.onStatisticsTaken, [this](const Statistics&) { LookForInterrupted(); });
        // The account may be known already, in which case the listener above could wait long for
        // its event.
        LookForInterrupted();
        ShowSoulPoints();
    }
    if (currentPhase == Phase::not_initiated)
        infoText->text(Tr::ui("Loading ..."));
    // While a fetch runs, or after `failed`, nothing is started, so two fetches don't overlap.
    if (currentPhase == Phase::not_initiated || currentPhase == Phase::try_again)
        lobby->Start(FetchProducts()); // also while the shop is closed
}

void ShopMenuUIController::Show(EProductType section)
{
    object().active(true);
    Initialize();
    // Must follow Initialize, which sets the `lobby` that BackOff uses.
    BackOff();
    for (auto& product : products)
        if (product->def().type == section)
            return list->Reveal(*product->Get<engine::Element>());
}

void ShopMenuUIController::ShowSoulPoints()
{
    const int points = UserAccountManager::Current().soulPoints();
    // A negative number means that the points aren't known yet: -1 shows nothing, while 0 is shown
    // as 0.
    soulPointText->text(points < 0 ? "" : fmt::format("{} {}", points, TextIcons::PrintSoulPointSprite(5)));
}

void ShopMenuUIController::phase(Phase value)
{
    currentPhase = value;
    infoPanel->active(value != Phase::initialized);
    contentPanel->active(value == Phase::initialized);
}

// --- The catalogue

engine::Routine ShopMenuUIController::FetchProducts()
{
    phase(Phase::fetching);
    const auto answer = co_await HeadService::FetchProducts(true);
    // A server version that is too high won't change by asking again, so this ends in `failed`;
    // other errors allow a new try when the shop is next opened.
    if (!answer)
        co_return GiveUp(answer.error() == EHeadError::server_version_high ? Phase::failed : Phase::try_again,
            Tr::ui(answer.reason("Loading ...")));

    IShopManager& store = ShopUtils::GetManager();
    // The store is initialized once only. A later fetch skips this and goes on with the store as
    // it is.
    if (!store.isInitializationStarted())
    {
        if (answer->products.empty()) // the store would sell nothing until the program ends
            co_return GiveUp(Phase::try_again, Tr::ui("Network problem. Please try again later."));
        store.initialize(answer->products);
    }
    while (!store.isInitializationComplete())
        co_await engine::Seconds(0.5);
    if (!store.IsStoreReady())
        co_return GiveUp(Phase::failed, store.getInitializationFailure());

    co_await engine::Until([] { return UserAccountManager::Current().accountId() >= 0; }); // who pays
    // Has to come before BackOff, which does nothing in any other phase.
    phase(Phase::initialized);
    SetupContents(*answer);
    // If the player opened the shop while it was loading, the BackOff in Show returned early, so
    // it is made up for here.
    if (object().activeInTree())
        BackOff();
}

void ShopMenuUIController::GiveUp(Phase next, const std::string& reason)
{
    phase(next);
    infoText->text(reason);
}

// --- What is for sale, and what one has of it

void ShopMenuUIController::SetupContents(const FetchProductsResultDTO& dto)
{
    // Purchase results come through here without products; the cards then stay and only their
    // amounts change.
    if (!dto.products.empty())
        LayOut(dto.products);
    const UserAccountManager::Currency amulets{dto.survivalAmulets, dto.prosperityAmulets, dto.cultureAmulets};
    for (auto& product : products)
        product->Refresh(amulets);
    auto& account = UserAccountManager::Current();
    account.subscription(dto.subscription);
    account.amulets(amulets);
}

void ShopMenuUIController::LayOut(const std::vector<ProductDef>& catalogue)
{
    // The cards are destroyed before their references are dropped, so a new catalogue replaces the
    // old one instead of adding to it.
    engine::DestroyChildren(*productRoot);
    products.clear();
    tribeExtensions.clear();
    for (const ProductDef& def : catalogue)
    {
        const LocalShopProductInfo* info = ShopUtils::GetManager().IsProductAvailable(def.id);
        if (!info)
            continue;
        // Extensions get no card. They are collected with their price for GetTribeExtensionIAPs,
        // so a private_server product of subtype 1 lands there and one of subtype 0 in the list.
        if (def.type == EProductType::private_server && def.subType != 0)
            tribeExtensions.push_back({def, info->localizedPriceString});
        else if (AProductUIController* card = TemplateFor(def))
        {
            products.push_back(&engine::Copy(*card, productRoot.get()));
            products.back()->object().name = def.id;
            products.back()->Initialize(
                def, info->localizedPriceString, [this](const ProductDef& chosen) { Purchase(chosen, ""); });
        }
    }
    // Called after the loop, when the list of extensions is complete.
    tribeExtensionsChanged();
}

AProductUIController* ShopMenuUIController::TemplateFor(const ProductDef& def) const
{
    // The type's number is the index, so the order here must follow the values of EProductType. A
    // type beyond the four gives null, and LayOut leaves that product out.
    const std::array templates{soulPointTemplate, subscriptionTemplate, amuletTemplate, privateServerTemplate};
    return size_t(def.type) < templates.size() ? templates[size_t(def.type)].get() : nullptr;
}
