/*
 * Declares the one call that registers the puppet components.
 */
#pragma once

void RegisterPuppet();
