#pragma once

namespace korvanta {

// For scripts that look at the career:
//   career 6          the first six matches are won with all their missions; "career 6 1": with one each
//   won 2             the match that was chosen on the map ends: won, and two of its missions are done
//   lost 1            or lost
//   played won        the event that was entered has been played: won, lost, or for 12 points
void AddCareerScriptCommands();

}   // namespace korvanta
