#include "client/objects/changes/PreUpdateManager.h"
