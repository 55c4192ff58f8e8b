#pragma once

void RegisterCustomanim();
