/*
 * Declares the one function that registers the kit's component classes.
 */
#pragma once

void RegisterKit();
