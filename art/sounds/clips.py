"""Every clip of the game: how it is made, how loud it is heard and how long it may last."""

from collections import namedtuple

import crowd
import effects as fx
import music

Clip = namedtuple("Clip", "make loudness seconds loop", defaults=(False,))

# Loudness is that of the clip itself. The game turns some down: crowdCalm to a half, the dialogue
# blips to a quarter, crowdCheering to a tenth.
MUSIC = {"musicMainMenu": Clip(music.menu_tune, -25, 90, True)}

SOUNDS = {
    # the ball and the players
    "ballKick": Clip(fx.ball_kick, -22, 0.5),
    "ballPass": Clip(fx.ball_pass, -25, 0.5),
    "ballPassSwing": Clip(fx.ball_pass_swing, -27, 0.4),
    "ballCatch": Clip(fx.ball_catch, -24, 0.5),
    "ballHitPost": Clip(fx.ball_hit_post, -22, 1.2),
    "outOfBounds": Clip(fx.out_of_bounds, -25, 1.0),
    "tackle": Clip(fx.tackle, -24, 0.5),
    "punchHit1": Clip(fx.punch_hit_1, -24, 0.3),
    "punchHit2": Clip(fx.punch_hit_2, -24, 0.3),
    "punchHit3": Clip(fx.punch_hit_3, -24, 0.3),
    "punchHit4": Clip(fx.punch_hit_4, -24, 0.3),
    "shoutFrontKick": Clip(crowd.shout_front_kick, -24, 0.7),
    "shoutPunch": Clip(crowd.shout_punch, -24, 0.6),
    "shoutTurnKick": Clip(crowd.shout_turn_kick, -24, 0.8),
    "shoutTwoLegsKick": Clip(crowd.shout_two_legs_kick, -24, 0.9),
    "forceFieldImpact": Clip(fx.force_field_impact, -23, 1.2),
    "targetRaise": Clip(fx.target_raise, -26, 0.6),
    "targetHit": Clip(fx.target_hit, -23, 0.9),
    # the evening
    "whistle-short": Clip(fx.whistle_short, -22, 0.8),
    "whistle-medium": Clip(fx.whistle_medium, -22, 1.2),
    "whistle-long": Clip(fx.whistle_long, -22, 1.6),
    "goal": Clip(crowd.goal, -17, 6),
    "matchWin": Clip(crowd.match_win, -18, 5),
    "crowdMiss": Clip(crowd.crowd_miss, -20, 2.8),
    "crowdCalm": Clip(crowd.crowd_calm, -19, 4.5),
    "crowdCheering": Clip(crowd.crowd_cheering, -14, 12, True),
    "rainloop": Clip(fx.rainloop, -33, 10, True),
    "thunder": Clip(fx.thunder, -20, 4),
    # buttons and words
    "uiClick": Clip(fx.ui_click, -32, 0.1),
    "uiClose": Clip(fx.ui_close, -32, 0.2),
    "uiBeep": Clip(fx.ui_beep, -27, 0.4),
    "dialogueBlip1": Clip(fx.dialogue_blip_1, -22, 0.06),
    "dialogueBlip2": Clip(fx.dialogue_blip_2, -22, 0.06),
    "fillMeter": Clip(fx.fill_meter, -31, 0.1),
    "fillEnd": Clip(fx.fill_end, -24, 1),
    "tutorialSignFall": Clip(fx.tutorial_sign_fall, -22, 1.8),
    # coins, cards and prizes
    "addCurrency": Clip(fx.add_currency, -28, 0.35),
    "purchase": Clip(fx.purchase, -23, 1.4),
    "miniPrizeDing": Clip(fx.mini_prize_ding, -24, 1),
    "miniPrizeDong": Clip(fx.mini_prize_dong, -23, 1.4),
    "cardReveal": Clip(fx.card_reveal, -25, 0.7),
    "cardCommonFound": Clip(fx.card_common_found, -23, 1),
    "cardEpicFound": Clip(fx.card_epic_found, -21, 2.4),
    "cardLegendaryFound": Clip(fx.card_legendary_found, -19, 4),
    "cardSkulliesFound": Clip(fx.card_skullies_found, -22, 1.4),
    "cardXPBoostFound": Clip(fx.card_xp_boost_found, -22, 1.8),
    "openPrize": Clip(fx.open_prize, -21, 2.2),
    "energyRecharge": Clip(fx.energy_recharge, -22, 1.9),
    # the team room and the season
    "upgradePlayer": Clip(fx.upgrade_player, -21, 2),
    "upgradePlayerRemove": Clip(fx.upgrade_player_remove, -27, 0.6),
    "playerToSacrificeDrop": Clip(fx.player_to_sacrifice_drop, -26, 0.4),
    "NodeLine": Clip(fx.node_line, -25, 1.3),
    "NodeOpen": Clip(fx.node_open, -23, 1.4),
    "MissionComplete": Clip(fx.mission_complete, -20, 2.6),
    "resultScreen": Clip(fx.result_screen, -20, 3.8),
}
