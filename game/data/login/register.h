#pragma once

namespace korvanta {
void RegisterLogin();
}
