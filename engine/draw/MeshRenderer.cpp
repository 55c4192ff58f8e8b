/*
 * Place prepares, for each material, the vectors that its shader reads for this object, and Draw
 * hands them to the pass with each mesh part. Place has to run first, because Draw indexes what it
 * filled.
 */
#include "engine/draw/MeshRenderer.h"

#include "engine/draw/MeshShader.h"

#include <glm/gtc/matrix_access.hpp>

namespace engine
{

Box MeshRenderer::Place()
{
    if (!shown)
        return {};
    const Matrix4& matrix = object().worldMatrix();
    objects.resize(looks.size());
    for (size_t i = 0; i < looks.size(); i++)
    {
        const ObjectValues& own = looks[i]->shader->objectValues;
        objects[i].resize(size_t(MeshShader::matrixVectors + own.vectors()));
        // Three rows are enough: the fourth of a placement is 0, 0, 0, 1.
        for (int row = 0; row < MeshShader::matrixVectors; row++)
            objects[i][size_t(row)] = glm::row(matrix, row);
        own.Pack(values(), std::span(objects[i]).subspan(MeshShader::matrixVectors));
    }
    return shown->bounds().MovedBy(matrix);
}

// By mesh, then by material.
uint32_t MeshRenderer::BatchNumber() const
{
    size_t look = looks.empty() ? 0 : std::hash<const void*>()(looks[0].get()) / alignof(Material);
    // Mesh number 5 with look 7 gives 5 * 4096 + 7 = 20487. Mesh numbers start at 1, which keeps 1
    // itself free for having no mesh.
    return shown ? shown->number() << 12 | uint32_t(look % 4096) : 1;
}

void MeshRenderer::Draw(DrawPass& pass)
{
    if (!shown || looks.empty())
        return;
    for (size_t part = 0; part < shown->parts.size(); part++)
    {
        // With three parts and two materials the parts take 0, 1 and 1.
        size_t look = std::min(part, looks.size() - 1);
        pass.Add(shown, int(part), looks[look], objects[look]);
    }
}

} // namespace engine
