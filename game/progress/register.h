#pragma once

namespace korvanta {

void RegisterProgress();

}   // namespace korvanta
