/*
 * Makes the workshop's components known to the engine by their types. A new component of the
 * workshop has to join this list.
 */
#include "client/workshop/RegisterWorkshop.h"

#include "client/workshop/PathShow.h"
#include "client/workshop/ground/BiomeTexturePreviewer.h"
#include "client/workshop/ground/PreviewInputEventHandler.h"
#include "client/workshop/island/MapDesigner.h"

void RegisterWorkshop()
{
    engine::ComponentType::Register<MapDesigner, BiomeTexturePreviewer, PreviewCamera, PreviewInputEventHandler,
        PathShow>();
}
