/*
 * Fills a panel of text rows with the own character's surroundings, the effect of its clothes and
 * how worn they are. Show reads everything afresh from the player service and the character, then
 * writes from top to bottom, each Add call taking the next row from NextRow. Rows once made are
 * kept and overwritten, and the values stand still until Show is called again.
 */
#include "client/interaction/menu/SelfDetailStatsViewController.h"

#include "client/core/text/CultureManager.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/IPlayerService.h"
#include "client/services/ServiceLocator.h"
#include "engine/scene/Runtime.h"

using Data::WearMode;
using Tr = CultureManager::Tr;

void SelfDetailStatsRowController::Describe(engine::Fields& fields) { fields(NAMED(desc, number)); }

void SelfDetailStatsRowController::Set(const std::string& description, const std::string& value)
{
    desc->text(description);
    number->text(value);
}

void SelfDetailStatsViewController::Describe(engine::Fields& fields) { fields(NAMED(rows, rowTemplate)); }

static std::string NameOfRoom(const std::optional<Map::RoomInstance>& room)
{
    if (!room)
        return Tr::ui("room_outdoors");
    switch (room->type)
    {
        case Map::RoomType::Closet: return Tr::ui("room_closet");
        case Map::RoomType::Tiny: return Tr::ui("room_tiny");
        case Map::RoomType::Small: return Tr::ui("room_small");
        case Map::RoomType::Medium: return Tr::ui("room_medium");
        case Map::RoomType::Large: return Tr::ui("room_large");
        case Map::RoomType::Huge: return Tr::ui("room_huge");
        // A room type without a case of its own still counts as indoors; only a missing room is
        // outdoors.
        default: return Tr::ui("room_indoors");
    }
}

void SelfDetailStatsViewController::Show()
{
    HumanoidController* self = Game::PlayerManager::Current().selfPlayer();
    auto* player = Game::ServiceLocator::Get<Game::Services::IPlayerService>();
    if (!self || !player)
        return Hide();
    // Starts over at the first row. Each Show adds the same 15 rows, as empty places get one too,
    // so the template is copied in the first Show only and no old text is left over.
    used = 0;
    const Game::Services::PlayerEnvironment& around = player->currEnv();
    AddHeading(NameOfRoom(around.room));
    AddValue(Tr::ui("Surrounding Temperature:"), around.envHeat);
    AddValue(Tr::ui("Environment Damage, Body:"), around.bodyExposureDpm);
    AddValue(Tr::ui("Environment Damage, Feet:"), around.feetExposureDpm);
    AddHeading(Tr::ui("Effects from Clothes"));
    // What the surroundings give and what the clothes give are added up; body and feet share one
    // base.
    AddValue(Tr::ui("Warmth:"), around.mortalHeatResistance + self->clothingWarmth());
    AddValue(Tr::ui("Body Protection:"), around.mortalExposureProtection + self->bodyProtection());
    AddValue(Tr::ui("Feet Protection:"), around.mortalExposureProtection + self->feetProtection());
    AddHeading(Tr::ui("Durabilities of Clothes"));
    AddClothing(Tr::ui("Head:"), self->clothing(WearMode::HEAD));
    AddClothing(Tr::ui("Body:"), self->clothing(WearMode::BODY));
    AddClothing(Tr::ui("Legs:"), self->clothing(WearMode::BOTTOM));
    AddClothing(Tr::ui("Arms:"), self->clothing(WearMode::ARM));
    AddClothing(Tr::ui("Bag:"), self->clothing(WearMode::BAG));
    AddClothing(Tr::ui("Feet:"), self->clothing(WearMode::FEET));
    // Comes last, so that whoever hears onEnabled finds the rows filled.
    object().active(true);
}

SelfDetailStatsRowController& SelfDetailStatsViewController::NextRow()
{
    if (used == shown.size())
        shown.emplace_back(engine::Copy(rowTemplate->object(), rows.get()).Get<SelfDetailStatsRowController>());
    return *shown[used++];
}

void SelfDetailStatsViewController::AddHeading(const std::string& text) { NextRow().Set("<b>" + text + "</b>", ""); }

void SelfDetailStatsViewController::AddValue(const std::string& text, int value)
{
    NextRow().Set(text, std::to_string(value));
}

void SelfDetailStatsViewController::AddClothing(const std::string& place, IObject* piece)
{
    constexpr int lastsForever = 100000001;
    auto* worn = piece ? piece->As<Data::IWearable>() : nullptr;
    // Nothing worn there still takes its row and blanks the value left from the last Show.
    if (!worn)
        return NextRow().Set(place, "");
    // At least 1, so that a maximum of 0 doesn't divide by zero.
    const int most = std::max(worn->GetMaxDurability(), 1);
    const float share = worn->GetDurability() >= lastsForever ? 1 : float(worn->GetDurability()) / float(most);
    // Rounded up, so that a piece with little left doesn't read 0%: 1 of 200 gives 0.5 and shows
    // 1%.
    NextRow().Set(place, fmt::format("{}%", int(std::ceil(share * 100))));
}
