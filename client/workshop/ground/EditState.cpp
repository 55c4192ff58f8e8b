#include "client/workshop/ground/EditState.h"

#include "schema/Messages.h"

void EditState::SerializableSample::Describe(engine::Fields& fields) { fields("biomeId", biomeId); }

void EditState::Describe(engine::Fields& fields)
{
    fields("brushSize", brushSize);
    fields("brushBiome", brushBiome);
    fields("samples", samples);
}
