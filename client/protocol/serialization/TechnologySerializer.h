/*
 * Declares the decoders of the technology messages: the definitions give a whole bank, the other
 * messages one small update each. The overload is chosen by the message type, and no state is kept
 * between calls.
 */
#pragma once

#include "client/core/definitions/TechNodeDefBank.h"
#include "client/protocol/changes/TechnologyUpdates.h"

namespace zell::tech
{
struct TechNodeDefinitions;
struct TechAgeUpdate;
struct TechNodesComplete;
struct TechNodeUpdate;
struct TechNodeSelection;
struct BonusStageIsOnUpdate;
struct BonusStageValueUpdate;
struct UnusedScoreUpdate;
struct TechNodeProgressScalerUpdate;
} // namespace zell::tech

namespace Protocol::Serialization
{

// Decodes the tribe's technology tree and the news of it. An age that there is not throws std::out_of_range.
struct TechnologySerializer
{
    // Each call makes a new bank; one decoded earlier is left alone.
    static std::shared_ptr<Data::TechNodeDefBank> Deserialize(const zell::tech::TechNodeDefinitions& dto);
    static Changes::TechLevelUpdate Deserialize(const zell::tech::TechAgeUpdate& dto);
    static Changes::TechNodesComplete Deserialize(const zell::tech::TechNodesComplete& dto);
    static Changes::TechNodeUpdate Deserialize(const zell::tech::TechNodeUpdate& dto);
    static Changes::TechNodeSelection Deserialize(const zell::tech::TechNodeSelection& dto);
    static Changes::BonusStageIsOnUpdate Deserialize(const zell::tech::BonusStageIsOnUpdate& dto);
    static Changes::BonusStageValueUpdate Deserialize(const zell::tech::BonusStageValueUpdate& dto);
    static Changes::UnusedScoreUpdate Deserialize(const zell::tech::UnusedScoreUpdate& dto);
    // The scaler that comes out is always finite and above zero, so it can be used as a divisor.
    static Changes::TechNodeProgressScalerUpdate Deserialize(const zell::tech::TechNodeProgressScalerUpdate& dto);
};

} // namespace Protocol::Serialization
