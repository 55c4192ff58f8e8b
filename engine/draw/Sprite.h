#pragma once

#include "engine/draw/Texture.h"
#include "engine/draw/WindowBound.h"
#include "engine/scene/FieldText.h"

namespace engine
{

// A picture that can be placed in the world or the interface: a rectangle of a texture, with the point by which it
// is placed. Cheap to copy. Those of the game are found by their whole name:
//     renderer.sprite(Sprite::Find("objects/axe"));
class Sprite
{
public:
    struct Border // stays unstretched when the sprite fills a rectangle; in pixels
    {
        float left = 0, top = 0, right = 0, bottom = 0;
        bool operator==(const Border&) const = default;
    };

    Sprite() = default; // none
    // A whole texture, for pictures made or loaded while the game runs.
    explicit Sprite(std::shared_ptr<const Texture> texture, float pixelsPerUnit = 128, Vector2 pivot = {0.5f, 0.5f});
    Sprite Part(const Rectangle& pixels) const; // from the lower left corner

    // A name that is not in the atlas is logged once and shows as a checker.
    static Sprite Find(std::string_view name);
    static bool Exists(std::string_view name);
    // Makes the sprites of a folder known that tools/atlas has written. Their textures are loaded when first drawn.
    static bool OpenAtlas(const std::filesystem::path& folder);
    // The pixels of a texture that stands alone, such as "ground/grass"; a checker for an unknown one.
    static Picture LoadPicture(std::string_view name);

    explicit operator bool() const { return data != nullptr; }
    bool operator==(const Sprite&) const = default;

    const std::string& name() const { return data->name; }
    Vector2 pixels() const { return data->pixels; } // width and height
    Vector2 size() const { return data->pixels / data->pixelsPerUnit; }
    float pixelsPerUnit() const { return data->pixelsPerUnit; }
    Vector2 pivot() const { return data->pivot; } // as a share of the size, from the lower left corner
    const Border& border() const { return data->border; }
    const Rectangle& uv() const { return data->uv; }
    const Texture& texture() const; // needs a window

private:
    struct Page
    {
        std::filesystem::path file;
        std::shared_ptr<const Texture> given; // one made while the game runs
        WindowBound<Texture> loaded;          // from the file, when first drawn
    };
    struct Data
    {
        std::string name;
        std::shared_ptr<Page> page;
        Vector2 pixels{1, 1};
        float pixelsPerUnit = 128;
        Vector2 pivot{0.5f, 0.5f};
        Border border;
        Rectangle uv{{0, 0}, {1, 1}};
    };
    struct Atlas;
    static Atlas& atlas();

    explicit Sprite(std::shared_ptr<const Data> data) : data(std::move(data)) {}

    std::shared_ptr<const Data> data;
};

// In templates a sprite stands as its name.
template <>
struct FieldText<Sprite>
{
    static bool Read(std::string_view text, Sprite& value)
    {
        value = text.empty() || text == "none" ? Sprite() : Sprite::Find(text);
        return text.empty() || text == "none" || Sprite::Exists(text);
    }
    static std::string Write(const Sprite& value) { return value ? value.name() : "none"; }
};

} // namespace engine
