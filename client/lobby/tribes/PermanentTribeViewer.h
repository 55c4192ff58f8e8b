#pragma once

#include "client/lobby/tribes/TBaseTribeViewer.h"

// The tab of a guest: the tribe that his last invitation code opens, and the public tribes that take guests now.
class PermanentTribeViewer : public TBaseTribeViewer
{
public:
    void Show(Tribes tribes) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> lastPlayedHeaderText, publicHeaderText;
    engine::Ref<engine::SceneObject> lastPlayedSection, lastPlayedRoot, publicRoot;
};
