#pragma once

#include "client/core/actions/IActionProvider.h"
#include "client/kit/thumbnails/HintBookPreviewButton.h"
#include "client/services/IPlayerService.h"

namespace HintBook
{

// A section of the book: a heading, and things that have to do with the one that is shown. It hides when there are
// none.
class ObjectListBaseController : public engine::Component
{
public:
    using Ids = std::vector<uint32_t>;

    void Init(Game::Services::IPlayerService& player, HintBookPreviewButton::Clicked onObjectClick);
    void Show(uint32_t nameId, const Game::IActionProvider& actions);

    void Describe(engine::Fields& fields) override;

protected:
    virtual Ids CreateObjectList(uint32_t nameId, const Game::IActionProvider& actions) = 0;
    virtual void OnSetVisibility(bool hasThings) { object().active(hasThings); }
    Ids Known(const Game::IActionProvider::Ids& ids) const;

    engine::Ref<engine::Text> nameLabel;
    Game::Services::IPlayerService* player = nullptr;

private:
    engine::Ref<engine::SceneObject> contentsRoot, thumbnailPrefab;
    HintBookPreviewButton::Clicked onObjectClick;
};

} // namespace HintBook
