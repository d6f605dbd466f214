#pragma once

namespace korvanta {
void RegisterUI();
}   // namespace korvanta
