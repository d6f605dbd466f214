#include "game/squad/cards/team_master_list.h"

namespace korvanta {

void TeamEntry::OnInitFromJson(const CatalogRow& row) {
    AlignmentType = row.GetEnum<korvanta::AlignmentType>("AlignmentType");
    Emblem = row.GetString("Emblem", " ");
    Players = row.GetParts("Players", ";");
    GoalKeeper = row.GetString("GoalKeeper");
    AlternatePlayers = row.GetParts("AlternatePlayers", ";");
    EmblemOnShirt = row.GetEnum<EmblemAlignment>("EmblemOnShirt");
    ShirtPattern = row.GetInt32("ShirtPattern");
    ShirtColor1 = row.GetColor("ShirtColor1");
    ShirtColor2 = row.GetColor("ShirtColor2");
    GKShirtPattern = row.GetInt32("GKShirtPattern");
    GKShirtColor1 = row.GetColor("GKShirtColor1");
    GKShirtColor2 = row.GetColor("GKShirtColor2");
    ShortColor = row.GetColor("ShortColor");
    SocksColor = row.GetColor("SocksColor");
    GKShortColor = row.GetColor("GKShortColor");
    GKSocksColor = row.GetColor("GKSocksColor");
}

}   // namespace korvanta
