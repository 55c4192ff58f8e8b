#pragma once

#include "client/workshop/island/DesignMesh.h"

struct MeshExporter
{
    // Writes it as JSON, for other programs to read. A failure is logged.
    static bool Export(const DesignMesh& mesh, const std::filesystem::path& path);
};
