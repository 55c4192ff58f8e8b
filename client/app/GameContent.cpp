/*
 * Registers the rooms and content folders, opens the sprite atlas, loads the packaged terms and
 * lets texts look up their translations through CultureManager.
 */
#include "client/app/GameContent.h"

#include "client/app/Rooms.h"
#include "client/core/text/CultureManager.h"
#include "engine/draw/Sprite.h"
#include "engine/play/Program.h"
#include "engine/ui/Text.h"

GameContent::GameContent(engine::Program& program)
{
    RegisterRooms();
    program.resources.AddFolder(SOURCE_CONTENT);
    program.resources.AddFolder(BUILT_CONTENT "/content");
    engine::Sprite::OpenAtlas(BUILT_CONTENT "/content/art");
    terms.AddPackaged();
    engine::Text::translate = [](const std::string& term) { return CultureManager::Tr::ui(term); };
}
