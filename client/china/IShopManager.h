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
    std::string localizedPriceString; // empty when it is paid with spirit fragments
    ProductDef def;
};

// Where the game sells for money, and the codes that it knows. The head server says what there is to buy.
class IShopManager
{
public:
    virtual ~IShopManager() = default;

    virtual std::string id() const = 0; // by which the head server knows the store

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

    virtual bool supportRedeemCode() const = 0;
    virtual int maxRedeemCodeLength() const = 0;
    virtual bool ValidateRedeemCode(std::string_view code) const = 0;
    // What to tell the player, or none when the head server's word is no error.
    virtual std::optional<std::string> ParseRedeemCodeError(const std::string& error) const = 0;
};

struct ShopUtils
{
    static IShopManager& GetManager(); // the one of this edition
};
