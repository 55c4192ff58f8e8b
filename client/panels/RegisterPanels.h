/*
 * Declares the call that registers the component types of the panels.
 */
#pragma once

void RegisterPanels();
