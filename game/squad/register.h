#pragma once

namespace korvanta {

void RegisterSquad();

}   // namespace korvanta
