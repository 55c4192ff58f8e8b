/*
 * Puts together the text about an object from its own description and from the capability
 * interfaces it implements. getDescription starts with the container text or the plain
 * description, then tries the other interfaces in a fixed order, which is the order of the lines.
 * Each Describe overload appends whole lines to the same string and adds nothing where its
 * capability doesn't apply. The last line break is removed at the end.
 */
#include "client/core/definitions/DescriptionUtils.h"

#include "client/core/definitions/IBarrierData.h"
#include "client/core/definitions/IContainerData.h"
#include "client/core/definitions/IEatableData.h"
#include "client/core/definitions/IRadiationHeatSourceData.h"
#include "client/core/definitions/IWearableData.h"
#include "client/core/text/CultureManager.h"

namespace Data
{

using Tr = CultureManager::Tr;

static void AddLine(std::string& text, std::string_view pattern, double value)
{
    text += CultureManager::Format(Tr::ui(pattern), value) + "\n";
}

static std::string Describe(const IContainerData& data, std::string_view objDesc)
{
    std::string text;
    // Liquid is tested before grain because its wording covers the most; a container that takes
    // both would otherwise be described without its liquids.
    if (!data.organizer())
        text = Tr::ui(data.SupportsContentType(ContentType::Liquid)  ? "A container for liquids, solids, or items."
                      : data.SupportsContentType(ContentType::Grain) ? "A container for solids or items."
                                                                     : "A container for items.") +
               "\n";
    if (!objDesc.empty())
        text += fmt::format("{}\n", objDesc);
    // Stored capacities are whole numbers: a volume of 1250 hundredths shows as 12.5, and a weight
    // of 2500 thousandths as 2.5.
    return text + CultureManager::Format(
                      Tr::ui("Can contain max {0:number of items} items, total volume {1:total volume}, and "
                             "total weight {2:total weight}."),
                      data.itemCapacity(), FormatNumber(data.volumeCapacity() / 100.0, "0.0#"),
                      FormatNumber(data.weightCapacity() / 1000.0, "0.0#"));
}

static void Describe(const IWearableData& data, std::string& text)
{
    if (!data.wearable() || data.wearMode() == WearMode::NONE)
        return;
    AddLine(text, data.warmth() >= 0 ? "Warmth: {0}" : "Cooling: {0}", data.warmth());
    AddLine(
        text, data.wearMode() == WearMode::FEET ? "Feet Protection: {0}" : "Body Protection: {0}", data.protection());
}

static void Describe(const IBarrierData& data, std::string& text)
{
    if (data.isWallForRoom() || data.isFloor())
        AddLine(text, "Insulation: {0}", data.insulation());
    // Only a pure floor gets this line; a barrier that is also a wall for a room shows insulation
    // alone.
    if (data.isFloor() && !data.isWallForRoom())
        AddLine(text, "Feet Protection: {0}", data.protection());
}

static void Describe(const IRadiationHeatSourceData& data, std::string& text)
{
    // Zero heat counts as false here, so an object that neither warms nor cools gets no line.
    if (int heat = data.radiationHeat())
        AddLine(text, heat > 0 ? "Heating Effect: {0}" : "Cooling Effect: {0}", heat);
}

static void Describe(const IEatableData& data, std::string& text)
{
    if (!data.eatable())
        return;
    // Fluid values are scaled by 100 before rounding, so 0.05 shows as 5; other values are only
    // rounded.
    auto perPortion = [&](float value) { return std::nearbyint(data.isFluid() ? value * 100 : value); };
    if (data.foodValue() > 0)
        AddLine(text, "Food per portion: {0}", perPortion(data.foodValue()));
    // Tested after rounding, so a heat of 0.3 on a solid food becomes 0 and gives no line.
    if (float heat = perPortion(data.foodHeat()))
        AddLine(text, heat > 0 ? "Warmth per portion: {0}" : "Cooling per portion: {0}", heat);
}

std::string DescriptionUtils::getDescription(const DataObject& data, std::string_view objDesc)
{
    auto* container = dynamic_cast<const IContainerData*>(&data);
    // The container text already includes objDesc, so the description is used directly only for
    // objects that aren't containers or accept no valid content type.
    std::string text =
        container && container->SupportsAnyValidContentType() ? Describe(*container, objDesc) : std::string(objDesc);
    if (!text.empty())
        text += "\n";

    // The pointer type of each cast picks the Describe overload at compile time; a null pointer
    // means that the object lacks the capability.
    auto describe = [&]<typename Capability>(const Capability* capability)
    {
        if (capability)
            Describe(*capability, text);
    };
    describe(dynamic_cast<const IWearableData*>(&data));
    describe(dynamic_cast<const IBarrierData*>(&data));
    describe(dynamic_cast<const IRadiationHeatSourceData*>(&data));
    describe(dynamic_cast<const IEatableData*>(&data));
    if (text.ends_with('\n'))
        text.pop_back();
    return text;
}

std::string DataObject::getDescription(std::string_view description) const
{
    return DescriptionUtils::getDescription(*this, description);
}

} // namespace Data
