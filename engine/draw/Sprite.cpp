/*
 * Keeps the game's sprites by name and loads their textures late. OpenAtlas reads a folder's index
 * into one static Atlas, Find hands out sprites that share the Data stored there, and texture
 * loads the page behind a sprite when first asked for it. Sprites of one page share a Page and so
 * one texture.
 */
#include "engine/draw/Sprite.h"

#include "engine/base/Log.h"

#include <fstream>

#include <nlohmann/json.hpp>

namespace engine
{

struct Sprite::Atlas
{
    // is_transparent lets the maps be searched by string_view without making a string first.
    struct Hash : std::hash<std::string_view>
    {
        using is_transparent = void;
    };
    template <typename T>
    using ByName = std::unordered_map<std::string, T, Hash, std::equal_to<>>;

    ByName<std::shared_ptr<const Data>> sprites;
    ByName<std::filesystem::path> textures;
    ByName<Sprite> missing;
    std::shared_ptr<Page> checker = std::make_shared<Page>();
};

Sprite::Atlas& Sprite::atlas()
{
    static Atlas atlas;
    return atlas;
}

Sprite::Sprite(std::shared_ptr<const Texture> texture, float pixelsPerUnit, Vector2 pivot)
{
    auto made = std::make_shared<Data>();
    made->pixels = {texture->width(), texture->height()};
    made->pixelsPerUnit = pixelsPerUnit;
    made->pivot = pivot;
    made->page = std::make_shared<Page>();
    made->page->given = std::move(texture);
    data = std::move(made);
}

// Shares the page and keeps name, pivot and pixels per unit. With 128 pixels over a uv width of
// 0.5, a part that starts at pixel 32 begins 32 * 0.5 / 128 = 0.125 right of the old edge. The
// border is dropped, since it was measured from the edges of the whole.
Sprite Sprite::Part(const Rectangle& pixels) const
{
    auto part = std::make_shared<Data>(*data);
    Vector2 scale = data->uv.size() / data->pixels;
    part->uv = {data->uv.min + pixels.min * scale, data->uv.min + pixels.max * scale};
    part->pixels = pixels.size();
    part->border = {};
    return Sprite(std::move(part));
}

// A failure halfway returns false but leaves the entries read so far in the atlas. A name that
// comes again replaces the earlier entry, while sprites already handed out keep their old Data.
bool Sprite::OpenAtlas(const std::filesystem::path& folder)
{
    try
    {
        std::ifstream file(folder / "atlas.json");
        auto index = nlohmann::json::parse(file);

        std::vector<std::shared_ptr<Page>> pages;
        std::vector<Vector2> sizes;
        for (const std::string name : index.at("pages"))
        {
            pages.push_back(std::make_shared<Page>());
            pages.back()->file = folder / name;
            sizes.push_back(Picture::SizeOf(folder / name));
        }

        for (auto& [name, entry] : index.at("sprites").items())
        {
            auto numbers = [&entry = entry](const char* key) { return entry.at(key).get<std::array<float, 4>>(); };
            auto [x, y, width, height] = numbers("rect");
            auto [left, top, right, bottom] = numbers("border");
            auto pivot = entry.at("pivot").get<std::array<float, 2>>();
            auto sprite = std::make_shared<Data>();
            sprite->name = name;
            sprite->page = pages.at(entry.at("page").get<size_t>());
            sprite->pixels = {width, height};
            sprite->pixelsPerUnit = entry.at("ppu").get<float>();
            sprite->pivot = {pivot[0], pivot[1]};
            sprite->border = {left, top, right, bottom};
            Vector2 size = sizes.at(entry.at("page").get<size_t>());
            // The index counts y from the top, uv from the bottom. On a page 256 high, a rect with
            // y 0 and height 64 gets v from 0.75 to 1.
            if (size.x > 0) // else the page is lost, and the whole stand-in is seen
                sprite->uv = {{x / size.x, 1 - (y + height) / size.y}, {(x + width) / size.x, 1 - y / size.y}};
            atlas().sprites.insert_or_assign(name, sprite);
        }
        for (auto& [name, path] : index.at("textures").items())
            atlas().textures.insert_or_assign(name, folder / path.get<std::string>());
        return true;
    }
    catch (const std::exception& e)
    {
        Log::Error("The pictures in '{}' can't be used: {}", folder.string(), e.what());
        return false;
    }
}

bool Sprite::Exists(std::string_view name) { return atlas().sprites.contains(name); }

Sprite Sprite::Find(std::string_view name)
{
    Atlas& known = atlas();
    if (auto found = known.sprites.find(name); found != known.sprites.end())
        return Sprite(found->second);
    if (auto found = known.missing.find(name); found != known.missing.end())
        return found->second;

    Log::Error("There is no sprite '{}'", name);
    auto stand = std::make_shared<Data>();
    stand->name = name;
    // This page has neither file nor given texture, so texture() makes a checker. At 128 pixels
    // per unit, 64 pixels are half a unit.
    stand->page = known.checker;
    stand->pixels = {64, 64};
    return known.missing.emplace(name, Sprite(stand)).first->second;
}

Picture Sprite::LoadPicture(std::string_view name)
{
    auto found = atlas().textures.find(name);
    if (found != atlas().textures.end())
        return Picture::Load(found->second);
    Log::Error("There is no texture '{}'", name);
    return Picture::Checker();
}

const Texture& Sprite::texture() const
{
    // A given texture wins. Otherwise the loaded one is kept in the page, for the other sprites
    // that share it.
    Page& page = *data->page;
    if (page.given)
        return *page.given;
    if (!page.loaded)
    {
        Picture picture = page.file.empty() ? Picture::Checker() : Picture::Load(page.file);
        page.loaded = std::make_unique<Texture>(picture, TextureSettings{.filter = Filter::Mipmaps});
    }
    return *page.loaded;
}

} // namespace engine
