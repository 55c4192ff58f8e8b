/*
 * Declares the one call that registers the editor's component types.
 */
#pragma once

void RegisterAnimationEditor();
