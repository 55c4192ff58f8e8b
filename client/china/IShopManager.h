#pragma once

#include "client/head/records/ShopRecords.h"

// Why no money was paid.
enum class StoreFailureReason
{
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
    DuplicateTransaction,
    ValidationFailure,
    StoreNotConnected,
    PurchaseMissing,
    Unknown,
};

// A product as the store sells it.
struct LocalShopProductInfo
{
    std::string productId;
    // Empty when it is paid with spirit fragments.
    std::string localizedTitle, localizedPriceString, localizedDescription;
    ProductDef def;
};

// Where the game sells for money, and the codes that it knows. The head server says what there is to buy.
class IShopManager
{
public:
    virtual ~IShopManager() = default;

    virtual std::string id() const = 0; // by which the head server knows the store

    virtual bool isSystemOn() const = 0; // else the lobby has no shop

    virtual void initialize(const std::vector<ProductDef>& productDefs) = 0; // only the first call counts
    virtual bool isInitializationStarted() const = 0;
    virtual bool isInitializationComplete() const = 0; // also when it has failed
    virtual std::string getInitializationFailure() const = 0;
    bool IsStoreReady() const { return isInitializationComplete() && getInitializationFailure().empty(); }

    // The product that the store offers, or none.
    virtual const LocalShopProductInfo* IsProductAvailable(std::string_view productId) const = 0;
    // One of the two is called, at once or much later, when the scene may be another. The payload is the receipt.
    using Success = std::function<void(const std::string& payload)>;
    using Failure = std::function<void(StoreFailureReason)>;
    virtual void OnPurchaseClicked(const std::string& productId, Success success, Failure failure) = 0;

    // The head server has claimed this purchase: the store may close its order.
    virtual void ConfirmPendingPurchase(const std::string& /*payload*/, const std::string& /*productId*/) {}
    // Has the store bring back what was bought before; false when it can't, and then it never answers.
    virtual bool RestoreTransactions(std::function<void(bool restored)>) { return false; }

    virtual bool supportRedeemCode() const = 0;
    virtual int maxRedeemCodeLength() const = 0;
    virtual bool ValidateRedeemCode(std::string_view code) const = 0;
    // What to tell the player, or none when the head server's word is no error.
    virtual std::optional<std::string> ParseRedeemCodeError(const std::string& error) const = 0;

protected:
    static std::string PlainTitle(const ProductDef& def); // for whoever tries the shop
};

struct ShopUtils
{
    static IShopManager& Open(const std::string& id);
    static IShopManager& GetManager(); // the same one until the program ends
    static inline std::string store;   // another one than content/Shop.xml says
};
