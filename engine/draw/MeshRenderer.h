#pragma once

#include "engine/draw/DrawPass.h"
#include "engine/draw/Mesh.h"

namespace engine
{

// Shows a mesh at its object's place. Meshes are not drawn by distance: within a layer and order, those that are
// alike follow each other. Their material says whether depth decides what is seen.
class MeshRenderer final : public Renderer
{
public:
    Box Place() override;
    void Draw(DrawPass& pass) override;

    const std::shared_ptr<const Mesh>& mesh() const { return shown; }
    void mesh(std::shared_ptr<const Mesh> value) { Set(shown, value); }
    // One for each part of the mesh; the last one serves the rest. Made with a MeshShader.
    const std::vector<std::shared_ptr<const Material>>& materials() const { return looks; }
    void materials(std::vector<std::shared_ptr<const Material>> value) { Set(looks, value); }
    void material(std::shared_ptr<const Material> value) { materials({std::move(value)}); }

protected:
    uint32_t BatchNumber() const override;

private:
    std::shared_ptr<const Mesh> shown;
    std::vector<std::shared_ptr<const Material>> looks;
    std::vector<std::vector<Vector4>> objects; // for each material: the placement and the shader's own values
};

} // namespace engine
