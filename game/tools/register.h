#pragma once

namespace korvanta {

void RegisterTools();

}   // namespace korvanta
