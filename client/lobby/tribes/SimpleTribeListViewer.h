#pragma once

#include "client/lobby/tribes/TBaseTribeViewer.h"

// The tab with the parts of the tutorial. Each opens when all before it are complete.
class SimpleTribeListViewer : public TBaseTribeViewer
{
public:
    void Show(Tribes tribes) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> textInfo;
    engine::Ref<engine::SceneObject> infoRoot;
};
