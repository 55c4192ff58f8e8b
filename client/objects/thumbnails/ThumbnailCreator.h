#pragma once

#include "client/contracts/IThumbnails.h"
#include "client/objects/thumbnails/PreviewStage.h"
#include "engine/draw/WindowBound.h"

// Has the picture of each thing and state made once in a run. What is only one picture in the world is shown by that
// one, from the packaged art; for the rest the stage takes one photograph a frame. Part of each scene whose screens
// show things: template "PreviewStage".
class ThumbnailCreator : public engine::Component, public virtual IThumbnails
{
public:
    engine::Connection Get(uint32_t fullNameId, const engine::Living& who, Receiver receiver) override;
    void ClearCache() { made().reset(); }

    void Describe(engine::Fields& fields) override { fields(NAMED(stage)); }
    void OnEnable() override { current = this; }
    void OnDisable() override;
    void OnStart() override;
    void OnFrame() override;

private:
    struct Name
    {
        std::string type, state;
        std::optional<int> hair;
        explicit Name(std::string fullName);
        std::string full() const { return state.empty() ? type : type + "." + state; }
        std::string key() const { return hair ? fmt::format("{}~{}", full(), *hair) : full(); }
    };
    struct Made // for all scenes
    {
        std::unordered_map<std::string, Thumbnail> thumbnails;
        ThumbnailPages pages;
    };
    static engine::WindowBound<Made>& made();
    static const Thumbnail* FindReady(const Name& name);
    static std::optional<Thumbnail> FindPackaged(const Name& name);
    const Thumbnail* Take(const Name& name); // none when nothing is known of the object

    engine::Ref<PreviewStage> stage;
    std::deque<std::string> waiting;
    std::unordered_map<std::string, engine::Event<const Thumbnail&>> receivers;
};
