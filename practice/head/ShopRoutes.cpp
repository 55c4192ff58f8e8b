#include "practice/head/Routes.h"

namespace practice
{

static Json FetchProducts(Call& call)
{
    const Json& account = call.account();
    bool listed = call.question.Header("list_products") == "true";
    return {{"products", listed ? call.state.document["products"] : Json::array()},
        {"subscription", HeadState::MembershipOf(account)}, {"survivalAmulets", account["survivalAmulets"]},
        {"prosperityAmulets", account["prosperityAmulets"]}, {"cultureAmulets", account["cultureAmulets"]}};
}

// --- What a product brings, by its type

static Json GiveSoulPoints(Call& call, const Json& product, const std::string&)
{
    Add(call.account(), "soulPoints", product["quantity"]);
    return {{"delta", product["quantity"]}, {"soulPoints", call.account()["soulPoints"]},
        {"adAllowance", call.account()["ads"]}};
}

// The tier of the membership that runs, or less than any.
static int ActiveTier(const Json& account)
{
    const Json membership = HeadState::MembershipOf(account);
    return membership.is_null() || membership["remained_days"] == 0 ? -1 : membership["type"].get<int>();
}

// More days for the one that runs.
static Json GiveSubscription(Call& call, const Json& product, const std::string&)
{
    Json& account = call.account();
    const int tier = ActiveTier(account);
    const int days =
        product["quantity"].get<int>() + (tier < 0 ? 0 : HeadState::MembershipOf(account)["remained_days"].get<int>());
    HeadState::GiveDays(account, std::max(tier, product["subType"].get<int>()), days);
    account["claimableSpRewardFromSubscription"] = 20;
    return {{"subscription", HeadState::MembershipOf(account)}, {"deltaSoulPoints", 0},
        {"totalSoulPoints", account["soulPoints"]}};
}

static int AmuletsIn(const Json& product, const char* kind)
{
    return product["meta"] == kind || product["meta"] == "set" ? product["quantity"].get<int>() : 0;
}

static Json GiveAmulets(Call& call, const Json& product, const std::string&)
{
    Json result;
    for (auto [name, word] : {std::pair("survival", "Survival"), {"prosperity", "Prosperity"}, {"culture", "Culture"}})
    {
        const int delta = AmuletsIn(product, name);
        std::string total = std::string(name) + "Amulets";
        Add(call.account(), total.c_str(), delta);
        result[std::string(name) + "AmuletDelta"] = delta;
        result[fmt::format("total{}Amulets", word)] = call.account()[total];
    }
    result["soulPoints"] = call.account()["soulPoints"];
    return result;
}

// An island with a new tribe, or more days for the tribe whose number came along.
static Json GiveIsland(Call& call, const Json& product, const std::string& extraData)
{
    Json& tribes = call.state.document["tribes"];
    Json* tribe = product["subType"] == 0 ? nullptr : call.state.Tribe(std::atoi(extraData.c_str()));
    if (product["subType"] == 0)
    {
        Json island = call.state.document["newTribe"];
        island["tribeId"] = island["islandId"] = tribes.back()["tribeId"].get<int>() + 1;
        island["createTime"] = island["paidUntil"] = Now();
        island["members"] = Json::array({NewMember(call.id(), "owner", "accepted")});
        island["memberCode"] = RandomWord(6);
        island["guestCode"]["code"] = RandomWord(6);
        tribes.push_back(island);
        tribe = &tribes.back();
    }
    auto paid = (*tribe)["paidUntil"].is_string() ? engine::DateTime::Parse((*tribe)["paidUntil"].get<std::string>())
                                                  : std::nullopt;
    auto begin = std::max(paid ? paid->time : std::chrono::system_clock::now(), std::chrono::system_clock::now());
    (*tribe)["paidUntil"] = engine::DateTime{begin + std::chrono::days(product["quantity"].get<int>())}.ToText();
    Json result = UpdatedTribe(call, *tribe);
    result["soulPoints"] = call.account()["soulPoints"];
    return result;
}

// More days are for a tribe that the buyer leads, and that hasn't half a year of them.
static bool CanExtend(Call& call, Json* tribe)
{
    const Json* member = tribe ? HeadState::Member(*tribe, call.id()) : nullptr;
    return member && (*member)["role"] == "owner" && (*tribe)["bannedUntil"].is_null() &&
           ((*tribe)["paidUntil"].is_null() || IsPast((*tribe)["paidUntil"], std::chrono::days(179)));
}

static bool CanDeliver(Call& call, const Json& product, const std::string& extraData)
{
    if (product["type"] == "amulets")
        return std::ranges::all_of(std::array{"survival", "prosperity", "culture"},
            [&](const char* kind)
            {
                const int has = call.account()[std::string(kind) + "Amulets"], more = AmuletsIn(product, kind);
                return more == 0 || has + more <= MostAmulets(call.account());
            });
    return product["type"] != "private_server" || product["subType"] == 0 ||
           CanExtend(call, call.state.Tribe(std::atoi(extraData.c_str())));
}

static Json Deliver(Call& call, const Json& product, const std::string& extraData)
{
    static const std::map<std::string, Json (*)(Call&, const Json&, const std::string&)> kinds = {
        {"soul_points", &GiveSoulPoints},
        {"subscription", &GiveSubscription},
        {"amulets", &GiveAmulets},
        {"private_server", &GiveIsland},
    };
    Json result = kinds.at(product["type"])(call, product, extraData);
    return {{"error", "none"}, {"productId", product["id"]}, {"result", result}};
}

// --- Buying

static const Json* ProductWithId(Call& call, const Json& id)
{
    for (const Json& product : call.state.document["products"])
        if (product["id"] == id)
            return &product;
    return nullptr;
}

// Takes the price, or the receipt for it. Answers the error.
static const char* Charge(Json& account, const Json& product, const Json& store, const std::string& payload)
{
    if (!product["internalPrice"].is_null())
    {
        int price = product["internalPrice"]["soulPoints"];
        if (account["soulPoints"] < price)
            return "insufficient_soulPoints";
        Add(account, "soulPoints", -price);
        return nullptr;
    }
    if (store == "dev") // asks nobody for money
        return nullptr;
    if (store != "zqstore" && store != "google")
        return "unsupported";
    Json& used = account["payloads"];
    if (payload.empty())
        return "invalid_payload";
    if (store == "zqstore" && !payload.starts_with(product["zq_product_id"].get<std::string>() + "_"))
        return "product_mismatch"; // paid for something else
    if (std::find(used.begin(), used.end(), payload) != used.end())
        return "already_claimed";
    used.push_back(payload);
    return nullptr;
}

static Json Purchase(Call& call)
{
    const Json id = call.Text("productId");
    const Json* product = ProductWithId(call, id);
    const std::string extraData = call.Text("extraData");
    const char* error = !product ? "product_mismatch"
                        : !CanDeliver(call, *product, extraData)
                            ? "unsupported"
                            : Charge(call.account(), *product, call.Text("storeId"), call.Text("payload"));
    if (error)
        return {{"error", error}, {"productId", id}, {"result", nullptr}};
    if ((*product)["type"] == "subscription" && (*product)["subType"] < ActiveTier(call.account()))
    {
        call.account()["undelivered"] = id;
        throw Refusal{409};
    }
    return Deliver(call, *product, extraData);
}

// Delivers what was paid and never arrived.
static Json Restore(Call& call)
{
    const Json id = std::exchange(call.account()["undelivered"], nullptr);
    if (const Json* product = ProductWithId(call, id))
        return Deliver(call, *product, "");
    return {{"error", "none"}, {"productId", ""}, {"result", nullptr}};
}

static Json Redeem(Call& call)
{
    Json& codes = call.state.document["productCodes"];
    const std::string code = call.Text("code");
    if (call.state.document["restoreCode"] == code)
    {
        Json restored = Restore(call);
        return restored["productId"] == ""
                   ? Json{{"error", "custom_codes:none:没有可恢复的购买"}, {"redeemed", nullptr}}
                   : Json{{"error", ""}, {"redeemed", restored}};
    }
    if (!codes.contains(code))
        return {{"error", "invalid_code"}, {"redeemed", nullptr}};
    const Json id = std::exchange(codes[code], nullptr);
    if (id.is_null())
        throw Refusal{409}; // somebody has used it
    return {{"error", ""}, {"redeemed", Deliver(call, *ProductWithId(call, id), "")}};
}

// --- Another store, which asks its customers for money by itself. What they have paid for is delivered like anything
// that hasn't arrived.

static Json GetStorePrices(Call& call)
{
    Json prices = Json::object();
    if (call.question.Header("steamid").empty())
        return {{"errorcode", "no_user"}, {"price_tiers", prices}};
    for (const Json& product : call.state.document["products"])
        if (product["internalPrice"].is_null())
            prices[product["id"].get<std::string>()] = {
                {"currency", "CNY"}, {"amount", product["zq_price_yuan"]}, {"symbol", "¥"}};
    return {{"errorcode", ""}, {"price_tiers", prices}};
}

static Json BeginOrder(Call& call)
{
    if (!ProductWithId(call, call.Text("productId")))
        return {{"errorcode", "unknown_product"}, {"orderid", nullptr}};
    Json& orders = call.account()["orders"];
    orders.push_back(call.Text("productId"));
    return {{"errorcode", ""}, {"orderid", orders.size()}};
}

static Json FinishOrder(Call& call)
{
    Json& orders = call.account()["orders"];
    const size_t place = call.body.at("orderId").get<size_t>() - 1;
    if (place >= orders.size() || orders[place].is_null())
        throw Refusal{404};
    const Json productId = std::exchange(orders[place], nullptr);
    if (call.Flag("approved"))
        call.account()["undelivered"] = productId;
    return nullptr;
}

const Routes shopRoutes = {
    {"GET /user/fetchproducts", &FetchProducts},
    {"POST /user/purchase", &Purchase},
    {"POST /user/restorepurchase", &Restore},
    {"POST /user/redeemproduct", &Redeem},
    {"GET /steam/pricing", &GetStorePrices},
    {"POST /steam/initpurchase", &BeginOrder},
    {"POST /steam/finishpurchase", &FinishOrder},
};

} // namespace practice
