"""Ball, whistle, weather, buttons and rewards. All that has a pitch stays within F major, most of it
on F G A C D, so that any clip may sound over the menu tune and over any other."""

import numpy as np

from synth import (RATE, Track, air, band, brushing, clock, dying, glass, glide, hertz, high, low, mallet,
                   noise, ringing, shelf, swell, through, uneven, voice, wood)


def _notes(track, beats, play, gain=1.0):
    for at, note in beats:
        track.add(at, play(note), gain)
    return track


# The ball.

def _slap(rng, hz, t60):
    """Skin on skin: what makes a blow sound near."""
    return through(noise(2 * t60, rng) * dying(2 * t60, t60, 0.0004), band(hz, 0.8), low(9000))


def _ball(rng, weight, slap, breath):
    """Leather around air: a low blow, the hollow inside, the boot's skin and the ball's, and the wind it leaves."""
    track = Track(0.34)
    track.add(0, glide(0.3, 260 - 40 * weight, 112 - 20 * weight, 0.12 + 0.07 * weight, bend=0.022), 0.65 * weight)
    track.add(0, ringing(262, 0.15, [(1, 0.8, 1), (1.58, 0.8, 0.8), (2.3, 0.6, 0.6), (3.4, 0.3, 0.4)], 0.075, 0.0012), 0.5)
    track.add(0, through(noise(0.05, rng) * dying(0.05, 0.028), band(1300, 0.8), low(3500)), slap)
    track.add(0, _slap(rng, 3600, 0.014), 0.7 * slap)
    wind = brushing(0.3, rng, 1100, 450) * swell(0.3, (0, 0), (0.05, 1), (0.3, 0))
    return track.add(0.01, wind, breath).sound


def ball_kick(rng):
    return air(_ball(rng, 1.0, 2.2, 0.4), rng, t60=0.25, wet=0.08)


def ball_pass(rng):
    return air(_ball(rng, 0.6, 1.3, 0.2), rng, t60=0.2, wet=0.06)


def ball_pass_swing(rng):
    """The boot meets only air."""
    leg = brushing(0.26, rng, 420, 1300) * swell(0.26, (0, 0), (0.11, 1), (0.26, 0))
    grass = through(noise(0.1, rng), band(2200, 0.8), low(4000)) * swell(0.1, (0, 0), (0.03, 1), (0.1, 0))
    return Track(0.28).add(0, leg).add(0.08, grass, 0.12).sound


def ball_catch(rng):
    """Two gloves close on it, the left a little late."""
    track = Track(0.3)
    for at, level in ((0, 1), (0.016, 0.7)):
        track.add(at, through(noise(0.08, rng) * dying(0.08, 0.045), band(850, 0.6), low(3000)), 1.8 * level)
    track.add(0, glide(0.22, 210, 130, 0.1), 0.5)
    squeeze = brushing(0.12, rng, 900, 600) * swell(0.12, (0, 0), (0.04, 1), (0.12, 0))
    return air(track.add(0.05, squeeze, 0.12).sound, rng, t60=0.2, wet=0.06)


def ball_hit_post(rng):
    """A hollow tube with the modes of a free bar. None is quite round, so each comes twice and beats."""
    modes = [(1, 0.9, 1), (2.76, 1, 0.8), (5.4, 0.7, 0.55), (8.93, 0.4, 0.35), (13.34, 0.25, 0.2)]
    tube = sum(ringing(hertz("F4") * apart, 1.1, modes, 1.7, 0.0008) for apart in (1, 1.007))
    track = Track(1.1).add(0, tube, 0.4).add(0, glide(0.15, 200, 110, 0.1), 0.7)
    return air(track.add(0, _slap(rng, 3000, 0.012), 0.9).sound, rng, t60=0.4, wet=0.1)


def out_of_bounds(rng):
    """It drums against the boards."""
    track = Track(0.7)
    for at, note, level in ((0, "C4", 1), (0.17, "A3", 0.6), (0.29, "F3", 0.3)):
        track.add(at, ringing(hertz(note), 0.25, [(1, 0.8, 1), (2, 0.8, 0.7), (3.1, 0.4, 0.5)], 0.16, 0.0012), level)
        track.add(at, through(noise(0.05, rng) * dying(0.05, 0.04), band(900, 0.7)), 1.2 * level)
    return air(track.sound, rng, t60=0.3, wet=0.1)


# Bodies meeting.

def _punch(rng, pitch, cloth):
    track = Track(0.26).add(0, glide(0.24, pitch * 2.1, pitch, 0.14, bend=0.02), 0.6)
    track.add(0, through(noise(0.1, rng) * dying(0.1, 0.06), band(cloth, 0.7), low(3200)), 1.7)
    return track.add(0.002, wood(pitch * 3.2, 0.08), 0.5).sound


def punch_hit_1(rng): return _punch(rng, 131, 760)
def punch_hit_2(rng): return _punch(rng, 147, 950)
def punch_hit_3(rng): return _punch(rng, 110, 660)
def punch_hit_4(rng): return _punch(rng, 175, 1100)


def tackle(rng):
    """Boots through grass, then the bump."""
    slide = brushing(0.36, rng, 1700, 700, q=0.8) * swell(0.36, (0, 0), (0.04, 1), (0.14, 0.8), (0.36, 0))
    slide *= uneven(0.36, 0.012, rng, 0.5)
    track = Track(0.45).add(0, slide, 0.55).add(0.05, glide(0.22, 190, 90, 0.14), 0.9)
    return track.add(0.05, through(noise(0.06, rng) * dying(0.06, 0.04), band(700, 0.8)), 0.6).sound


def force_field_impact(rng):
    """A slap on a tight skin, which trembles until it lies still."""
    length = 0.8
    t = clock(length)
    skin = sum(level * glide(length, 1.12 * hertz(note), hertz(note), t60, bend=0.04)
               for note, level, t60 in (("F4", 1, 1.1), ("C5", 0.7, 0.9), ("A5", 0.6, 0.8), ("D6", 0.35, 0.6)))
    rustle = through(noise(length, rng) * dying(length, 0.8, 0.002), band(2200, 0.8), low(7000))
    tremble = 1 - 0.45 * (1 - np.cos(2 * np.pi * 23 * t))
    track = Track(0.9).add(0, (0.45 * skin + 0.5 * rustle) * tremble).add(0, glide(0.2, 260, 130, 0.14), 0.6)
    return air(track.add(0, _slap(rng, 3200, 0.02), 0.9).sound, rng, t60=0.5, wet=0.15)


def target_raise(rng):
    """A wooden figure swings up on its spring."""
    track = Track(0.4)
    for i, note in enumerate(("F4", "A4", "C5")):
        track.add(0.045 * i, wood(hertz(note), 0.05), 0.4 + 0.15 * i)
    t = clock(0.25)
    spring = np.sin(2 * np.pi * np.cumsum(350 + 180 * (1 - np.exp(-t / 0.05)) + 25 * np.sin(2 * np.pi * 24 * t)) / RATE)
    return air(track.add(0.1, spring * dying(0.25, 0.22, 0.01), 0.35).sound, rng, t60=0.2, wet=0.06)


def target_hit(rng):
    track = Track(0.7).add(0, wood(hertz("F4"), 0.12), 1).add(0, glide(0.12, 220, 120, 0.09), 0.6)
    track.add(0.02, mallet("A5", 0.6, soft=0.3), 0.4).add(0.02, mallet("C6", 0.5, soft=0.3), 0.25)
    return air(track.sound, rng, t60=0.3, wet=0.08)


def tutorial_sign_fall(rng):
    """It comes down from above, lands on its foot, and rocks until it stands."""
    fall = brushing(0.2, rng, 1500, 500) * swell(0.2, (0, 0), (0.04, 0.5), (0.16, 1), (0.2, 0))
    track = Track(1.3).add(0, fall, 0.9)
    for at, level in ((0.18, 1), (0.43, 0.38), (0.58, 0.2), (0.68, 0.1)):
        track.add(at, glide(0.25, 190, 95, 0.16), 0.55 * level)
        board = ringing(220, 0.2, [(1, 0.8, 1), (1.78, 0.8, 0.7), (2.9, 0.6, 0.6), (4.3, 0.3, 0.4)], 0.13)
        track.add(at, board, 0.7 * level)
        track.add(at, through(noise(0.05, rng) * dying(0.05, 0.035), band(1100, 0.8)), 1.3 * level)
    return air(track.sound, rng, t60=0.4, wet=0.1)


# The referee.

def _whistle(rng, seconds, blows):
    """Breath across a chamber in which a pea runs round: each turn chokes the tone and bends it."""
    track = Track(seconds)
    for at, length in blows:
        t = clock(length)
        pea = 30 + 3 * np.sin(2 * np.pi * 1.7 * t + rng.uniform(0, 6))
        turn = np.cumsum(pea) / RATE + 0.02 * np.cumsum(rng.standard_normal(len(t))) / np.sqrt(RATE)
        choke = (0.5 + 0.5 * np.cos(2 * np.pi * turn)) ** 1.5
        settle = np.clip(t / 0.05, 0, 1)
        hz = 2093 * (1 - 0.045 * choke) * (0.93 + 0.07 * settle)
        phase = 2 * np.pi * np.cumsum(hz) / RATE
        tone = np.sin(phase) + 0.2 * np.sin(1.262 * phase) + 0.22 * np.sin(2 * phase) + 0.1 * np.sin(3 * phase)
        breath = through(noise(length, rng), band(2600, 0.9), low(9000))
        blow = swell(length, (0, 0), (0.018, 1), (length - 0.05, 0.85), (length, 0))
        track.add(at, (tone + 0.7 * breath) * (1 - 0.72 * choke * settle) * blow)
    return air(track.sound, rng, t60=0.75, wet=0.24, dark=4500)


def whistle_short(rng): return _whistle(rng, 0.3, [(0, 0.24)])
def whistle_medium(rng): return _whistle(rng, 0.75, [(0, 0.18), (0.25, 0.45)])
def whistle_long(rng): return _whistle(rng, 1.25, [(0, 1.1)])     # begins a match as well as it ends one


# The weather.

def thunder(rng):
    """Far behind the stand."""
    length = 3.6
    source = noise(length, rng)
    crack = through(source, band(420, 0.6), low(900)) * swell(length, (0, 0), (0.03, 1), (0.5, 0.25), (1.4, 0), (length, 0))
    body = through(source, band(130, 0.6), low(320)) * swell(length, (0, 0), (0.12, 1), (1.2, 0.6), (length, 0))
    depth = through(source, band(62, 0.8), low(160)) * swell(length, (0, 0), (0.4, 1), (2, 0.7), (length, 0))
    return (crack * 0.9 + body * 1.5 + depth * 1.3) * uneven(length, 0.2, rng, 0.25)


def rainloop(rng):
    """Rain on grass and caps, with single drops near by."""
    track = Track(8.0, ring=True)
    veil = through(noise(8.0, rng), high(350), low(3200), low(7500), ring=True)
    track.add(0, veil / np.std(veil), 0.5)
    drops = [ringing(hz, 0.03, [(1, 1, 1)], 0.02, 0.0006) for hz in np.geomspace(900, 4200, 24)]
    for at in rng.uniform(0, 8, 5200):
        track.add(at, drops[rng.integers(24)], 0.9 * rng.random() ** 4)
    for at in rng.uniform(0, 8, 44):
        start = rng.uniform(500, 1000)
        track.add(at, glide(0.07, start, start * 1.7, 0.05, bend=0.015), rng.uniform(0.15, 0.45))
    return through(track.sound, shelf(3500, -3), ring=True)


# Buttons and words.

def ui_click(rng):
    tap = through(noise(0.02, rng) * dying(0.02, 0.012), band(1600, 0.8))
    return Track(0.08).add(0, wood(hertz("F5"), 0.05)).add(0, wood(hertz("F4"), 0.06), 0.5).add(0, tap, 0.25).sound


def ui_close(_):
    track = Track(0.15).add(0, wood(hertz("F5"), 0.05), 0.8).add(0.055, wood(hertz("C5"), 0.07))
    return track.add(0.055, wood(hertz("C4"), 0.07), 0.5).sound


def ui_beep(_):
    """The last seconds, counted on a mallet."""
    return Track(0.35).add(0, mallet("A5", 0.42, soft=0.55)).add(0, mallet("A4", 0.4, soft=0.6), 0.5).sound


def _blip(rng, note, vowel):
    """One syllable of someone small; there are fifteen a second."""
    length, hz = 0.055, hertz(note)
    syllable = voice(length, [(0, hz), (length, 1.12 * hz)], [(0, vowel), (length, "a")], rng, size=1.1, effort=0.7)
    return syllable * swell(length, (0, 0), (0.008, 1), (0.052, 0), (length, 0))


def dialogue_blip_1(rng): return _blip(rng, "F4", "o")
def dialogue_blip_2(rng): return _blip(rng, "C5", "e")


def fill_meter(_):
    """Ten a second while the icons spin."""
    return Track(0.07).add(0, wood(hertz("D5"), 0.045)).add(0, wood(hertz("D4"), 0.05), 0.4).sound


def fill_end(_):
    return _notes(Track(0.8), [(0, "A4"), (0, "D5"), (0.09, "A5")], lambda n: mallet(n, 0.8, soft=0.4)).sound


# Coins, cards and prizes.

def _coin(note):
    edge = [(1, 1, 1), (1.504, 0.45, 0.8), (2.76, 0.5, 0.6), (4.2, 0.3, 0.4), (5.4, 0.28, 0.3), (6.9, 0.2, 0.2), (8.93, 0.14, 0.15)]
    return ringing(hertz(note), 0.3, edge, 0.28, 0.0006)


def add_currency(rng):
    """One lands after the other, often ten in a second."""
    return Track(0.3).add(0, _coin("C6")).add(0, wood(hertz("C5"), 0.05), 0.4).add(0, _slap(rng, 5500, 0.02), 0.45).sound


def purchase(rng):
    track = Track(0.9).add(0, wood(hertz("F3"), 0.1), 0.8).add(0.0, wood(hertz("C4"), 0.08), 0.6)
    track.add(0.08, _coin("A5"), 0.45).add(0.14, _coin("D6"), 0.4)
    _notes(track, [(0.16, "C5"), (0.27, "F5")], lambda n: mallet(n, 0.8), 0.8)
    return air(track.sound, rng, t60=0.4, wet=0.08)


def mini_prize_ding(_):
    return Track(0.8).add(0, mallet("C6", 0.9, soft=0.3)).add(0, glass("F5", 0.8), 0.4).sound


def mini_prize_dong(_):
    track = Track(1.2).add(0, mallet("F4", 1.1, soft=0.3)).add(0, glass("C5", 1.2), 0.5)
    return track.add(0.09, glass("A5", 1.1), 0.35).sound


def _paper(rng, seconds, start, end):
    shape = swell(seconds, (0, 0), (seconds * 0.15, 0.6), (seconds * 0.6, 1), (seconds, 0))
    return shape * brushing(seconds, rng, start, end, q=0.9)


def card_reveal(rng):
    """A card turns over and lies flat."""
    track = Track(0.4).add(0, _paper(rng, 0.17, 700, 2300), 0.5)
    snap = through(noise(0.05, rng) * dying(0.05, 0.03), band(1000, 0.8))
    return air(track.add(0.14, snap, 0.8).add(0.14, wood(hertz("F4"), 0.06), 0.5).sound, rng, t60=0.25, wet=0.08)


def card_common_found(_):
    return _notes(Track(0.9), [(0, "F5"), (0.1, "A5")], lambda n: mallet(n, 0.8)).sound


def card_epic_found(rng):
    track = _notes(Track(1.5), [(0, "F5"), (0.1, "A5"), (0.2, "D6")], lambda n: mallet(n, 1.1, soft=0.4))
    _notes(track, [(0.2, "D4"), (0.2, "A4"), (0.32, "F6")], lambda n: glass(n, 1.2), 0.4)
    return air(track.sound, rng, t60=0.8, wet=0.15)


def card_legendary_found(rng):
    """The floodlights come on one by one, then the whole ground is lit."""
    track = _notes(Track(2.8), [(0, "F4"), (0.133, "C5"), (0.267, "F5"), (0.4, "A5")], lambda n: mallet(n, 1.3, soft=0.4))
    _notes(track, [(0.6, "F3"), (0.6, "C4"), (0.61, "A4"), (0.62, "C6")], lambda n: mallet(n, 2.0, soft=0.4), 0.8)
    sparkle = ["F6", "C6", "A5", "D6", "C6", "F6", "A5", "C6"]
    for i, note in enumerate(sparkle):
        track.add(0.72 + 0.095 * i, glass(note, 1.0), 0.3 * 0.86 ** i)
    return air(track.sound, rng, t60=1.2, wet=0.2)


def card_skullies_found(rng):
    """A handful of coins on a table."""
    track = Track(1.2)
    for i, at in enumerate(np.cumsum([0, 0.07, 0.055, 0.06, 0.05, 0.07, 0.09])):
        track.add(at, _coin(("A5", "D6", "C6", "F5", "D6", "A5", "C6")[i]), rng.uniform(0.35, 0.55))
        track.add(at, wood(hertz("C4"), 0.05), 0.15)
    return _notes(track, [(0.36, "F4"), (0.36, "C5"), (0.44, "F5")], lambda n: mallet(n, 0.9), 0.6).sound


def card_xp_boost_found(rng):
    """A cap comes off a bottle."""
    track = Track(1.2).add(0, glide(0.1, 250, 520, 0.08, bend=0.02), 0.8)
    fizz = through(noise(0.7, rng), band(2600, 0.8), low(4500)) * swell(0.7, (0, 0), (0.04, 1), (0.7, 0))
    _notes(track.add(0.03, fizz, 0.09), [(0.14, "C5"), (0.24, "F5"), (0.34, "G5"), (0.44, "C6")],
           lambda n: mallet(n, 0.9, soft=0.4), 0.7)
    return air(track.sound, rng, t60=0.5, wet=0.08)


def energy_recharge(rng):
    """Three gulps, and legs like new."""
    track = Track(1.3)
    _notes(track, [(0, "F4"), (0.115, "G4"), (0.23, "A4")],
           lambda n: glide(0.12, 0.62 * hertz(n), hertz(n), 0.1), 0.9)
    _notes(track, [(0.36, "C5"), (0.45, "F5"), (0.54, "A5")], lambda n: mallet(n, 0.9, soft=0.4), 0.7)
    return air(track.sound, rng, t60=0.5, wet=0.08)


def open_prize(rng):
    """The pouch is torn open and lets out a run of notes."""
    tear = _paper(rng, 0.24, 900, 2600)
    tear *= uneven(0.24, 0.007, rng, 0.7)
    track = Track(1.5).add(0, tear, 0.8).add(0.2, glide(0.12, 200, 400, 0.09), 0.5)
    run = [(0.2 + 0.055 * i, note) for i, note in enumerate(("F4", "A4", "C5", "D5", "F5", "A5", "C6"))]
    _notes(track, run, lambda n: mallet(n, 1.0, soft=0.4), 0.6)
    return air(track.sound, rng, t60=0.7, wet=0.14)


# The team room.

def upgrade_player(rng):
    lift = brushing(0.35, rng, 350, 1500) * swell(0.35, (0, 0), (0.25, 1), (0.35, 0))
    track = Track(1.4).add(0, lift, 0.2)
    _notes(track, [(0, "F4"), (0.11, "A4"), (0.22, "C5")], lambda n: mallet(n, 0.9), 0.7)
    _notes(track, [(0.36, "F4"), (0.36, "C5"), (0.36, "F5"), (0.37, "A5")], lambda n: mallet(n, 1.1, soft=0.4), 0.6)
    return air(track.sound, rng, t60=0.5, wet=0.1)


def upgrade_player_remove(_):
    track = _notes(Track(0.5), [(0, "C5"), (0.09, "G4")], lambda n: mallet(n, 0.4, soft=0.7), 0.8)
    return track.add(0, wood(hertz("C4"), 0.06), 0.4).sound


def player_to_sacrifice_drop(rng):
    """A card slides into its slot."""
    track = Track(0.3).add(0, _paper(rng, 0.045, 1400, 900), 0.5)
    track.add(0.03, wood(hertz("F4"), 0.1), 0.8).add(0.03, wood(hertz("C4"), 0.1), 0.6)
    return track.add(0.03, glide(0.12, 190, 120, 0.09), 0.4).sound


# The season.

def node_open(rng):
    """A place on the map pops up."""
    track = Track(0.9).add(0, glide(0.1, 240, 523, 0.09, bend=0.02), 0.7)
    _notes(track, [(0.04, "F5"), (0.11, "C6")], lambda n: mallet(n, 0.8, soft=0.45), 0.7)
    return air(track.sound, rng, t60=0.4, wet=0.08)


def node_line(_):
    """Runs along for the second that the line takes to the next place."""
    track = Track(1.15)
    for i, note in enumerate(("F4", "G4", "A4", "C5", "D5", "F5", "G5", "A5")):
        track.add(0.12 * i, mallet(note, 0.35, soft=0.6), 0.5 + 0.05 * i)
        track.add(0.12 * i, wood(hertz(note) / 2, 0.04), 0.2)
    return track.sound


def mission_complete(rng):
    track = _notes(Track(1.8), [(0, "C5"), (0.12, "D5"), (0.24, "F5"), (0.42, "A5")],
                   lambda n: mallet(n, 1.1, soft=0.4), 0.8)
    _notes(track, [(0.42, "F4"), (0.42, "C5"), (0.5, "F6")], lambda n: glass(n, 1.2), 0.35)
    return air(track.sound, rng, t60=0.7, wet=0.12)


def result_screen(rng):
    """The board turns: three chords home."""
    track = Track(2.8)
    for at, chord in ((0, "Bb3 D4 F4 D5"), (0.28, "C4 E4 G4 E5"), (0.56, "F3 C4 F4 A4 F5")):
        for i, note in enumerate(chord.split()):
            track.add(at + 0.01 * i, mallet(note, 1.5, soft=0.5), 0.35 + 0.12 * i)
    _notes(track, [(0.84, "A5"), (0.98, "C6")], lambda n: glass(n, 1.3), 0.3)
    return air(track.sound, rng, t60=0.9, wet=0.15)
