#pragma once

#include "engine/base/Math.h"

// An island as other programs take it over: see MeshExporter.
struct DesignMesh
{
    struct Vertex
    {
        engine::Vector3 pos;
        engine::Vector2 uv; // over the whole map
        engine::Color color;
    };
    struct Triangle
    {
        glm::ivec3 indices; // the middle of its cell, then the start and the end of one of its sides
        int biomeId = -1;
        int islandId = -1;
        int opposite = -1; // the triangle across that side
    };
    struct Bounds
    {
        engine::Vector3 min, max;
    };
    struct River // from the spring to the mouth
    {
        std::vector<int> vertices;
        std::vector<float> weights; // how many springs feed it there
    };
    struct Island
    {
        std::vector<int> coastline; // all around it
        std::vector<River> rivers;
    };

    std::vector<Vertex> vertices;
    std::vector<Triangle> triangles;
    Bounds worldBounds;
    std::vector<Island> islands; // by their ids
    std::vector<int> vUniqueIds; // of each vertex: cells have copies of their own of the points that they share

    int AddVertex(const Vertex& vertex, int uniqueId)
    {
        vertices.push_back(vertex);
        vUniqueIds.push_back(uniqueId);
        return int(vertices.size()) - 1;
    }
    static Vertex Lerp(const Vertex& a, const Vertex& b, float t);
};
