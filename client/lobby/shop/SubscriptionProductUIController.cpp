/*
 * Fills the tile of a membership product and keeps its status in step with what the player holds.
 * Initialize writes the fixed texts, for the usual version by parsing the product's meta into
 * lines with icons, and then calls Refresh without a membership as a starting point. Later calls
 * of Refresh with real information compare its type with the subType of this product.
 */
#include "client/lobby/shop/SubscriptionProductUIController.h"

#include "engine/base/Log.h"

#include "client/core/text/CultureManager.h"
#include "client/core/text/Terms.h"
#include "client/kit/widgets/TextIcons.h"
#include "engine/base/Text.h"

using Tr = CultureManager::Tr;

void SubscriptionProductUIController::Describe(engine::Fields& fields)
{
    AProductUIController::Describe(fields);
    fields(NAMED(nameLabel, statusDesc, quantityDesc, descriptionText, config));
}

static std::string DescribePlus(const ProductDef& def)
{
    const std::string icon = TextIcons::PrintSoulPointSprite(4);
    return CultureManager::Format(Tr::ui("subscription_plus_desc1"), "\n", def.meta, icon) + "\n" +
           CultureManager::Format(Tr::ui("subscription_plus_desc2"), "\n", def.quantity);
}

void SubscriptionProductUIController::Initialize(
    const ProductDef& def, const std::string& localPrice, Clicked clickCallback)
{
    AProductUIController::Initialize(def, localPrice, std::move(clickCallback));
    // The id decides how meta is read: with "_plus" it is a value put into a fixed text, otherwise
    // it is the list that ParseDescription takes apart.
    const bool isPlusVersion = def.id.find("_plus") != def.id.npos;
    nameLabel->text(Tr::ui(isPlusVersion ? "VIP Plus" : "VIP Membership"));
    quantityDesc->text(CultureManager::Format(
        Tr::ui(isPlusVersion ? "Purchase {0} days of VIP Plus" : "Purchase {0} days of VIP"), def.quantity));
    // Hidden for Plus until Refresh finds a membership at least as high, since the text "(not
    // active)" is set without showing the label.
    statusDesc->object().active(!isPlusVersion);
    descriptionText->text(isPlusVersion ? DescribePlus(def) : ParseDescription(def.meta));
    Refresh(std::nullopt);
}

// "icon:term:argument:argument, icon:term": one line each.
std::string SubscriptionProductUIController::ParseDescription(const std::string& meta) const
{
    std::string lines;
    for (std::string_view piece : engine::Split(meta, ','))
    {
        piece = engine::Trim(piece);
        if (piece.empty())
            continue;
        const auto parts = engine::Split(piece, ':');
        // An icon and a term are required. The check also keeps begin() + 2 below within the list.
        if (parts.size() < 2)
        {
            engine::Log::Error("fail to parse row desc: {}", piece);
            continue;
        }
        // All after the term: "icon:term:5:10" gives the arguments "5" and "10", "icon:term" gives
        // none.
        const std::vector<FormatArgument> arguments(parts.begin() + 2, parts.end());
        // An unknown term leaves the text empty, but the line is still added, with its icon if
        // there is one.
        const std::string text = Terms::Current().Find(std::string(parts[1])).value_or("");
        const engine::Sprite icon = config->FindIconByKey(parts[0]);
        lines += lines.empty() ? "" : "\n";
        lines += icon ? fmt::format("<sprite=\"{}\"> ", icon.name()) : "";
        lines += arguments.empty() ? text : CompositeFormat(text, arguments).value_or("");
    }
    return lines;
}

void SubscriptionProductUIController::Refresh(const std::optional<SubscriptionInfo>& info)
{
    // No membership, or an expired one, counts as -1 and so ranks below every subType from 0 up.
    // For a product of subType 1, a type of 1 can be renewed, while a type of 2 disables the
    // button.
    const int active = !info || info->expired() ? -1 : info->type;
    confirmButton->interactable(active <= def().subType); // nobody gets less than he has
    // Returning here also covers the missing info, which is dereferenced below. This relies on
    // subType not being negative.
    if (active < def().subType)
        return statusDesc->text(Tr::ui("(not active)"));
    statusDesc->object().active(true);
    // The current day is counted in remained_days: 1 means less than a day, 5 is shown as today +
    // 4 days.
    statusDesc->text(active > def().subType ? Tr::ui("You have a higher membership")
                     : info->remained_days == 1
                         ? Tr::ui("expires in less than a day")
                         : CultureManager::Format(Tr::ui("(active today + {0} days)"), info->remained_days - 1));
}
