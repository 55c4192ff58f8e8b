/*
 * Declares the one call that registers the components of the workshop.
 */
#pragma once

void RegisterWorkshop();
