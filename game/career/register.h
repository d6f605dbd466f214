#pragma once

namespace korvanta {

void RegisterCareer();

}   // namespace korvanta
