#include "client/workshop/island/MeshExporter.h"

#include "engine/store/File.h"

namespace
{

// One member or item a line, indented by how deep it lies.
class Writer
{
public:
    std::string text;

    template <typename Call>
    void Object(Call members)
    {
        Nest('{', '}', members);
    }
    template <typename Items, typename Call>
    void List(const char* name, const Items& items, Call write)
    {
        Name(name);
        Nest('[', ']',
            [&]
            {
                for (const auto& item : items)
                {
                    NewLine();
                    write(item);
                }
            });
    }
    template <typename Call>
    void Object(const char* name, Call members)
    {
        Name(name);
        Object(members);
    }
    void Member(const char* name, auto value)
    {
        Name(name);
        Value(value);
    }
    void Value(auto value) { fmt::format_to(std::back_inserter(text), "{}", value); }
    void Vector(const char* name, auto vector)
    {
        Object(name,
            [&]
            {
                for (int i = 0; i < vector.length(); i++)
                    Member(std::array{"x", "y", "z"}[size_t(i)], vector[i]);
            });
    }

private:
    template <typename Call>
    void Nest(char open, char close, Call content)
    {
        text += open;
        depth++;
        first = true;
        content();
        depth--;
        if (!std::exchange(first, false))
            Indent();
        text += close;
    }
    void NewLine()
    {
        if (!std::exchange(first, false))
            text += ',';
        Indent();
    }
    void Indent() { text.append(1, '\n').append(size_t(2 * depth), ' '); }
    void Name(const char* name)
    {
        NewLine();
        fmt::format_to(std::back_inserter(text), "\"{}\": ", name);
    }

    int depth = 0;
    bool first = true; // of its object or list
};

} // namespace

bool MeshExporter::Export(const DesignMesh& mesh, const std::filesystem::path& path)
{
    Writer json;
    auto writeVertex = [&](const DesignMesh::Vertex& vertex)
    {
        json.Object(
            [&]
            {
                json.Vector("pos", vertex.pos);
                json.Vector("uv", vertex.uv);
            });
    };
    auto writeTriangle = [&](const DesignMesh::Triangle& triangle)
    {
        json.Object(
            [&]
            {
                json.Vector("indices", triangle.indices);
                json.Member("biomeId", triangle.biomeId);
                json.Member("islandId", triangle.islandId);
            });
    };
    auto writeValue = [&](auto value) { json.Value(value); };
    auto writeRiver = [&](const DesignMesh::River& river)
    {
        json.Object(
            [&]
            {
                json.List("vertices", river.vertices, writeValue);
                json.List("weights", river.weights, writeValue);
            });
    };
    auto writeIsland = [&](const DesignMesh::Island& island)
    {
        json.Object(
            [&]
            {
                json.List("coastline", island.coastline, writeValue);
                json.List("rivers", island.rivers, writeRiver);
            });
    };
    json.Object(
        [&]
        {
            json.List("vertices", mesh.vertices, writeVertex);
            json.List("triangles", mesh.triangles, writeTriangle);
            json.Object("worldBounds",
                [&]
                {
                    json.Vector("min", mesh.worldBounds.min);
                    json.Vector("max", mesh.worldBounds.max);
                });
            json.List("islands", mesh.islands, writeIsland);
        });

    std::error_code ignored; // writing tells of it
    std::filesystem::create_directories(path.parent_path(), ignored);
    return engine::WriteFile(path, json.text);
}
