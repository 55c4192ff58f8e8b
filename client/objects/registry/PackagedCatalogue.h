#pragma once

#include "client/core/definitions/DataObjectManager.h"

// Fills the catalogue on its object with the definitions that come with the client, for scenes without a server.
class PackagedCatalogue : public engine::Component
{
public:
    void OnCreate() override { ReadInto(*Get<DataObjectManager>()); }
    static void ReadInto(DataObjectManager& catalogue);
};
