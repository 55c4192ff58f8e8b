/*
 * Declares one free function, without arguments or result, for other code to call.
 */
#pragma once

void RegisterHud();
