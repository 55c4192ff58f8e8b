/*
 * Names the fields of the saved state, which the previewer writes and reads as JSON.
 */
#include "client/workshop/ground/EditState.h"

#include "schema/Messages.h"

void EditState::SerializableSample::Describe(engine::Fields& fields) { fields(NAMED(biomeId)); }

void EditState::Describe(engine::Fields& fields) { fields(NAMED(brushSize, brushBiome, samples)); }
