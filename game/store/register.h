#pragma once

namespace korvanta {

void RegisterStore();

}   // namespace korvanta
