#pragma once

namespace korvanta {

// What scripts may say of the game, besides the lines in engine/loop/script.h. Each part has a source of its name.
//
// Screens
//   show ShopScreen              by its name; "hide ShopScreen"
//   popup ConfirmPopup "Leave the match?" "Exit"
//   flow back                    a transition of the screen flow
//   dialog dialog1_1             somebody speaks
//   version Expired              what the servers may say at the start; also Warning, Unavailable
//   conflict                     the club as it was saved last lies on the servers, and has gone on here
//   language es-ES
//   origins                      each text shows its table and id, or no longer
//
// Club
//   give 12 players              more of the catalog's; also skullies, gems, drinks, xp, cans
//   player 3 injured             the third card of the squad; also suspended, tired, busy (in the gym), fit, grown
//   saved                        whoever loses the game now finds it again as it is
//   saved always                 from now on whatever is paid or won is on the disk a second later
//   pack Gold                    comes into a free slot; also "pack Gold ready"
//   open Gold legendary          opens one with somebody of at least that quality; also epic
//   offer Gold 300               shows what one for sale holds, for so many gems
//   prize GENERIC SKULLIES 500   as if it had just been won; also "prize DIALOG_REWARD BOOSTER_PACK_GOLD"
//   fly                          the gains of before fly to the top bar
//   day 6                        the daily reward of that day is given and shown; "day 6 large": that day alone
//   mission 1 done               the first of the day; also claimed, how far it is, or "told" by its banner; "mission challenge done"
//   meter 85                     the mission points
//
// Career
//   career 6                     the first six matches are won with all their missions; "career 6 1": with one each
//   won 2                        the match that was chosen on the map ends: won, and two of its missions are done; also one of a cup
//   lost 1                       or lost
//   minigame backyard_target     its screen, as if its node on the map had been tapped
//   points 95 40 3 25            the mini-game brings points, coins, gems and experience
//   event duel1                  enters an event and plays it
//   played won                   the event that was entered has been played: won, lost, or for 12 points
//
// Matches
//   match                        the user's side against the first rivals of the career
//   match mudlarks applethieves cpu   two teams of the catalog; the computer plays for both
//   lessons                      the first ones; "lessons menu": those of the menu; "lessons sign": what lies between
//   goal 1                       for that side, as soon as play allows
//   state Penalty                where play itself seldom leads: a state of the match's graph
//   weather Rain                 also Sunny, Clouds, Snow, FireEmber
//   ground Volcano               that location's, in a scene with a match's stadium: MatchScene, GroundShowcase
//   look 0 14 -4 35 180          from a place, so many degrees down and round
//
// Crests
//   random crests 20 FILE.png    on one sheet
//   team crests FOLDER           those of all teams in the catalog, as the game ships them
//
// Chance
//   hands 7                      somebody presses anything, anywhere, until the match is over; 7 to draw from
//   roam 7                       or goes anywhere in the game
//   home                         he goes back to the main menu, by the ways that a player has, and ends the game
//   club                         as soon as it has been loaded: logs what of it must last
//
// Surroundings
//   clock 3h                     the device's clock is put on by so much, or back by "-3h"
//   servers Offline              from now on; also Slow, Lossy, Refusing, Fair
//   cheats                       the developers' keys work from now on; "cheats menus" also shows the way to their menus
//
// Changes
//   changed gems drinks          as soon as both are others than at the last such line; logs all that has changed since
//   unmoved Q                    an error when anything of the club, or the place where the player is, is another than at
//                                the last such line; without a name, only remembers both
void AddScriptCommands();

}   // namespace korvanta
