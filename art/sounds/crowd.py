"""The people around the pitch, and the players' shouts: every one a voice of its own."""

import numpy as np

from synth import (RATE, Track, air, band, brushing, dying, high, low, mallet, noise, swell,
                   through, voice)


def _person(rng, seconds, vowels, bend, effort=0.6, breath=0.12):
    """Someone between a deep-voiced father and a child; bend: pitch factors over the call."""
    age = rng.random()
    pitch = 150 * 2 ** (1.6 * age) * rng.uniform(0.92, 1.08)
    curve = [(at * seconds, pitch * factor) for at, factor in bend]
    mouth = [(at * seconds, letter) for at, letter in vowels]
    call = voice(seconds, curve, mouth, rng, size=0.95 + 0.28 * age, effort=effort, breath=breath, top=6500)
    rise = rng.uniform(0.05, 0.14)
    return call * swell(seconds, (0, 0), (rise, 1), (seconds * 0.55, 0.8), (seconds, 0))


def _clap(rng):
    hands = Track(0.08)
    for flam in np.sort(rng.uniform(0, 0.006, 3)):
        hands.add(flam, noise(0.06, rng) * dying(0.06, 0.05))
    return through(hands.sound, band(rng.uniform(750, 1500), 1.1), low(5500))


def _applause(track, rng, start, end, pairs, gain, rate=4.2):
    """Each pair of hands keeps a beat of its own."""
    for _ in range(pairs):
        clap, level, step = _clap(rng), gain * rng.uniform(0.3, 1), 1 / (rate * rng.uniform(0.85, 1.15))
        at = start + rng.uniform(0, 0.5)
        while at < end:
            track.add(at, clap, level * rng.uniform(0.7, 1))
            at += step * rng.uniform(0.94, 1.06)


def _far(sound, rng, ring=False):
    """Heard from the pitch, a few steps away."""
    sound = through(sound, high(160), low(8000), ring=ring)
    return air(sound, rng, t60=0.9, wet=0.42, dark=4000, ring=ring)


def roar(rng, seconds, people=70):
    """What a small ground does when the ball is in."""
    track = Track(seconds)
    for _ in range(people):
        length = min(seconds - 0.3, rng.uniform(1.1, 2.2))
        kind = rng.random()
        mouth = [(0, "e"), (0.3, "a"), (1, "a")] if kind < 0.6 else [(0, "u"), (0.3, "o"), (1, "u")]
        call = _person(rng, length, mouth, [(0, 0.85), (0.2, 1.25), (0.6, 1.15), (1, 0.8)], effort=0.75)
        track.add(abs(rng.normal(0, 0.12)), call, rng.uniform(0.4, 1))
    _applause(track, rng, 0.35, seconds - 0.5, 26, 7)
    track.sound *= swell(seconds, (0, 1), (seconds * 0.45, 1), (seconds, 0))
    return _far(track.sound, rng)


def crowd_miss(rng):
    """All draw and hold their breath while the ball still flies. Then a long, falling "ooh"."""
    held, track = 0.38, Track(2.3)
    for _ in range(24):
        gasp = brushing(0.45, rng, 700, 1900, q=1.5) * swell(0.45, (0, 0), (0.02, 1), (0.15, 0.4), (0.35, 0.6), (0.45, 0))
        track.add(rng.uniform(0, 0.03), gasp, rng.uniform(2, 5))
    for _ in range(60):
        length = rng.uniform(0.8, 1.5)
        call = _person(rng, length, [(0, "a"), (0.25, "o"), (1, "u")],
                       [(0, 1.1), (0.2, 1.2), (1, 0.72)], effort=0.35, breath=0.2)
        track.add(held + abs(rng.normal(0, 0.07)), call, rng.uniform(0.4, 1))
    return _far(track.sound, rng)


def crowd_calm(rng):
    """Polite hands and a murmur."""
    track = Track(3.7)
    for _ in range(100):
        length = rng.uniform(0.25, 0.6)
        mouth = [(0, rng.choice(list("aeou"))), (0.5, rng.choice(list("aeo"))), (1, rng.choice(list("aeiou")))]
        call = _person(rng, length, mouth, [(0, 0.8), (0.4, 0.9), (1, 0.7)], effort=0.2, breath=0.25)
        track.add(rng.uniform(0, 3.1), call, rng.uniform(0.2, 0.6))
    _applause(track, rng, 0, 3.2, 18, 4, rate=3.4)
    # They were at it already.
    running = track.sound[round(0.3 * RATE):]
    return _far(running * swell(3.4, (0, 0), (0.1, 1), (1.8, 0.9), (3.3, 0), (3.4, 0)), rng)


def crowd_cheering(rng):
    """A ring of good mood: it swells and falls twice, and between the voices many hands find one beat for a while."""
    length, people = 10.0, 380
    track = Track(length, ring=True)
    for i in range(people):
        call_length = rng.uniform(0.7, 2.0)
        mouth = [[(0, "e"), (0.4, "a"), (1, "a")], [(0, "o"), (1, "o")], [(0, "a"), (1, "o")]][i % 3]
        call = _person(rng, call_length, mouth, [(0, 0.85), (0.3, rng.uniform(1, 1.2)), (1, 0.8)], effort=0.6)
        at = i * length / people
        # Two waves in a round, the second one higher.
        wave = 0.62 + 0.3 * np.sin(4 * np.pi * at / length) + 0.14 * np.sin(2 * np.pi * at / length)
        track.add(at + rng.uniform(0, 0.1), call, wave * rng.uniform(0.4, 0.9))
    hands = Track(length, ring=True)
    for _ in range(40):
        clap, level, claps = _clap(rng), rng.uniform(1.2, 4), int(rng.integers(34, 46))
        start = rng.uniform(0, length)
        for i in range(claps):
            hands.add(start + length * i / claps + rng.normal(0, 0.008) % length, clap, level * rng.uniform(0.7, 1))
    for _ in range(30):        # clap, clap, clap-clap-clap, in the trough between the waves
        clap, late = _clap(rng), rng.normal(0, 0.02)
        for start in (3.0, 4.6):
            for beat in (0, 0.4, 0.8, 1.0, 1.2):
                hands.add(start + beat + late + abs(rng.normal(0, 0.01)), clap, rng.uniform(2, 5))
    return _far(track.sound + hands.sound, rng, ring=True)


def _shout(rng, seconds, pitch, vowels, breath_first=0.05, size=1.12):
    """A toy means it: a puff of air, then a small, brave voice."""
    track = Track(seconds + breath_first)
    puff = brushing(breath_first + 0.05, rng, 1100, 1500, q=0.9)
    track.add(0, puff * swell(breath_first + 0.05, (0, 0), (breath_first, 1), (breath_first + 0.05, 0)) / np.std(puff), 0.16)
    call = voice(seconds, pitch, vowels, rng, size=size, effort=0.85, breath=0.06)
    call *= swell(seconds, (0, 0), (0.025, 1), (seconds * 0.5, 0.8), (seconds, 0))
    track.add(breath_first * 0.8, call)
    return air(through(track.sound, high(180), low(5000)), rng, t60=0.3, wet=0.12)


def shout_front_kick(rng):     # "Hah!"
    return _shout(rng, 0.26, [(0, 250), (0.05, 330), (0.26, 215)], [(0, "a"), (0.26, "a")])


def shout_punch(rng):          # "Hup!"
    return _shout(rng, 0.17, [(0, 290), (0.04, 350), (0.17, 260)], [(0, "o"), (0.06, "a"), (0.17, "o")])


def shout_turn_kick(rng):      # "Hoy-a!"
    return _shout(rng, 0.4, [(0, 235), (0.12, 300), (0.2, 290), (0.26, 370), (0.4, 240)],
                  [(0, "o"), (0.12, "o"), (0.2, "i"), (0.27, "a"), (0.4, "a")])


def shout_two_legs_kick(rng):  # "Yaaah!"
    return _shout(rng, 0.5, [(0, 240), (0.1, 350), (0.3, 340), (0.5, 220)],
                  [(0, "i"), (0.07, "e"), (0.12, "a"), (0.5, "a")], breath_first=0.02)


def _joy(rng, start, seconds):
    """What is left of a roar: shouts here and there, and hands that tire."""
    track = Track(seconds)
    for _ in range(50):
        length = rng.uniform(0.4, 1)
        call = _person(rng, length, [(0, rng.choice(list("eo"))), (0.3, "a"), (1, rng.choice(list("ao")))],
                       [(0, 0.9), (0.3, 1.25), (1, 0.85)], effort=0.7)
        track.add(rng.uniform(start, seconds - 1), call, rng.uniform(0.3, 1))
    _applause(track, rng, start, seconds - 0.2, 34, 7)
    return _far(track.sound * swell(seconds, (0, 0), (start, 0), (start + 1, 1), (3, 0.9), (seconds, 0)), rng)


def goal(rng):
    """The stand jumps up, the club's mallets play its four notes, and joy goes on into the celebration."""
    track = Track(6).add(0, roar(rng, 3.0) / 12).add(0, _joy(rng, 0.8, 5.6) / 12)
    for at, note, gain in [(0, "C5", 0.7), (0.14, "F5", 0.8), (0.28, "A5", 0.9), (0.42, "C6", 1),
                           (0.42, "F4", 0.7), (0.42, "A4", 0.5)]:
        track.add(at, mallet(note, 1.3, soft=0.35), gain)
    return track.sound


def match_win(rng):
    """The four notes again, answered and brought home."""
    track = Track(4.4).add(0.1, roar(rng, 4.0, people=60) / 16)
    beat = 60 / 132
    tune = [(0, "C5"), (0.5, "F5"), (1, "A5"), (1.5, "C6"), (2.5, "A5"), (3, "C6"), (3.5, "D6"), (4, "F6")]
    under = [(0, "F3 A3 F4"), (1.5, "F3 C4 A4"), (2.5, "Bb3 D4 F4"), (3.25, "C4 E4 G4"), (4, "F3 C4 A4 F5")]
    for at, note in tune:
        track.add(at * beat, mallet(note, 1.4, soft=0.35), 0.9)
    for at, chord in under:
        for i, note in enumerate(chord.split()):
            track.add(at * beat + 0.008 * i, mallet(note, 1.4, soft=0.6), 0.5)
    return air(track.sound, rng, t60=0.8, wet=0.12)
