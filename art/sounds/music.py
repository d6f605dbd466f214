"""The menu tune: a small trio on the way home after the evening match. 32 bars, A A B A, in F.

Vibraphone and a whistler share the melody; a plucked guitar, a plucked bass and brushes go under it."""

import numpy as np

from synth import (RATE, Track, air, band, clock, dying, glass, hertz, high, low, noise, plucked, ringing,
                   shelf, swell, through)

BEAT = 2 / 3          # 90 a minute: a whole number of samples, so the ring closes exactly
SWING = 0.07          # off-beat eighths come this part of a beat late

# One text a bar: note:beats, "-" rests.
A1 = """A4:1.5 C5:.5 F5:2 | E5:1.5 C5:.5 D5:1.5 C5:.5 | D5:1.5 F5:.5 A5:2 | G5:1.5 F5:.5 Db5:2
 | C5:1.5 E5:.5 G5:2 | F5:1.5 D5:.5 A4:2 | Bb4:.5 D5:.5 F5:1 G5:.5 E5:1.5 | F5:3 -:1"""
A2 = """A4:1.5 C5:.5 F5:1 G5:1 | E5:1.5 C5:.5 D5:2 | D5:1.5 F5:.5 A5:1.5 Bb5:.5 | G5:1.5 F5:.5 Db5:2
 | C5:.5 E5:.5 G5:1 A5:2 | F5:1.5 E5:.5 D5:2 | Bb4:.5 D5:.5 F5:1 E5:1 D5:.5 E5:.5 | F5:3 -:1"""
B = """D5:1 F5:1 A5:1.5 G5:.5 | E5:2.5 -:.5 C5:.5 D5:.5 | Bb4:1 D5:1 F5:1.5 E5:.5 | C5:3 A4:.5 C5:.5
 | D5:1.5 Bb4:.5 G5:2 | F5:1.5 E5:.5 D5:2 | Bb4:.5 C5:.5 D5:.5 F5:.5 A5:1 G5:1 | G5:3 -:1"""
A3 = """A4:1.5 C5:.5 F5:2 | E5:1.5 C5:.5 D5:1.5 C5:.5 | D5:1.5 F5:.5 A5:2 | G5:1.5 F5:.5 Db5:2
 | C5:1.5 E5:.5 G5:2 | F5:1.5 D5:.5 A4:2 | Bb4:.5 D5:.5 F5:1 G5:.5 E5:1.5 | F5:2.5 -:1.5"""
# Softly under the last A, and the vibraphone's answers to the whistler.
THIRDS = """F4:2 A4:2 | C5:2 A4:2 | Bb4:2 D5:2 | Db5:2 Bb4:2 | G4:2 C5:2 | A4:2 F4:2 | G4:2 Bb4:2 | A4:2.5 -:1.5"""
ANSWERS = """-:4 | -:2 G4:.5 A4:.5 -:1 | -:4 | -:1.5 F5:.5 E5:1 -:1 | -:4 | -:2.5 A4:.5 F4:1 | -:4 | -:1 Bb4:.5 C5:.5 E5:2"""

CHORDS = {   # bass, then the guitar from low to high
    "F": "F2 A3 C4 D4 G4", "Am": "A2 G3 C4 E4 G4", "Dm": "D2 A3 C4 F4 A4", "Bb": "Bb1 A3 D4 F4 A4",
    "Bbm": "Bb1 G3 Db4 F4 G4", "Gm": "G2 Bb3 D4 F4 G4", "Csus": "C2 Bb3 D4 F4 G4", "C": "C2 Bb3 D4 E4 G4",
    "Eb": "Eb2 Bb3 D4 F4 G4", "F6": "F2 A3 D4 G4 C5",
}
A_CHORDS = "F | Am Dm | Bb | Bbm | Am | Dm | Gm C | F6"
SONG = f"{A_CHORDS} | {A_CHORDS} | Bb | Am | Gm | F | Eb | Dm | Gm | Csus C | {A_CHORDS} Csus"


def _timed(text, bar=0):
    """(beat, length, note) of a line of bars."""
    for part in text.split("|"):
        at = 0.0
        for event in part.split():
            note, length = event.split(":")
            if note != "-":
                yield 4 * bar + at, float(length), note
            at += float(length)
        assert at == 4, f"bar {bar} has {at} beats"
        bar += 1


class Trio:
    """Left and right rings, and hands that are never quite on time."""

    def __init__(self, bars, rng):
        self.rng = rng
        self.sides = [Track(bars * 4 * BEAT, ring=True) for _ in range(2)]

    def play(self, beat, sound, gain, pan=0.0):
        late = SWING if beat % 1 == 0.5 else 0
        at = (beat + late) * BEAT + self.rng.normal(0, 0.004)
        gain *= self.rng.uniform(0.88, 1.05)
        for side, part in zip(self.sides, (np.cos, np.sin)):
            side.add(at, sound, gain * part((pan + 1) * np.pi / 4))


def _vibes(note, beats):
    """Damped when the next note comes; the motor makes it breathe."""
    hz, length = hertz(note), beats * BEAT + 0.35
    bar = ringing(hz, length, [(1, 1, 1), (1.002, 0.2, 1), (4, 0.16, 0.3), (10, 0.04, 0.06)], 3.4, 0.005)
    motor = 1 - 0.16 * (0.5 + 0.5 * np.sin(2 * np.pi * 4.6 * clock(length)))
    return bar * motor * swell(length, (0, 1), (length - 0.35, 0.9), (length, 0))


def _whistler(note, beats, rng):
    """Lips, no instrument: a plain tone that slides in and trembles late, an octave above what is written."""
    length = beats * BEAT * 0.97 + 0.03
    t = clock(length)
    tremble = 0.008 * np.clip((t - 0.25) / 0.4, 0, 1) * np.sin(2 * np.pi * 5.1 * t)
    hz = 2 * hertz(note) * (1 + tremble - 0.03 * np.exp(-t / 0.03))
    tone = np.sin(2 * np.pi * np.cumsum(hz) / RATE)
    breath = through(noise(length, rng), band(2 * hertz(note), 6))
    return (tone + 0.12 * breath) * swell(length, (0, 0), (0.05, 1), (max(0.08, length - 0.12), 0.8), (length, 0))


def _bass(trio, song):
    steps = []
    for bar, names in enumerate(song):
        roots = [CHORDS[name].split()[0] for name in names]
        if len(names) == 1:
            steps += [(4 * bar, 1.4, roots[0], 1), (4 * bar + 1.5, 0.5, roots[0], 1.5),
                      (4 * bar + 2, 1.4, roots[0], 2 if hertz(roots[0]) < 80 else 1.5)]
        else:
            steps += [(4 * bar, 1.9, roots[0], 1), (4 * bar + 2, 1.4, roots[1], 1)]
        # The last eighth leads to the next bar's root from the note above it in F major.
        coming = CHORDS[song[(bar + 1) % len(song)][0]].split()[0]
        steps.append((4 * bar + 3.5, 0.5, coming, 2 ** ((1 if coming == "A2" else 2) / 12)))
    for beat, length, root, ratio in steps:
        hold = length * BEAT + 0.12
        string = plucked(hertz(root) * ratio, hold, 2.6, bright=0.7, at=0.3)
        finger = ringing(95, hold, [(1, 1, 1)], 0.06, 0.003)
        sound = (string + 0.12 * finger) * swell(hold, (0, 1), (hold - 0.12, 1), (hold, 0))
        trio.play(beat, sound, 0.66 if beat % 2 == 0 else 0.45)


def _guitar(trio, song):
    """Broken chords; the bridge rests on slow ones."""
    for bar, names in enumerate(song):
        for i, name in enumerate(names):
            strings = CHORDS[name].split()[1:]
            start, beats = 4 * bar + 4 * i / len(names), 4 / len(names)
            if 16 <= bar < 24:
                for late, note in enumerate(strings):
                    trio.play(start + 0.03 * late, plucked(hertz(note), 1.9, 2.2, 0.9), 0.26, 0.35)
                if beats == 4:
                    for note in strings[1:]:
                        trio.play(start + 2.5, plucked(hertz(note), 1.0, 1.6, 0.9), 0.18, 0.35)
                continue
            for step, string in enumerate((0, 2, 1, 3, 2, 1, 3, 2)[:int(2 * beats)]):
                trio.play(start + step / 2, plucked(hertz(strings[string]), 1.3, 1.8, 0.9),
                          0.38 if step % 4 == 0 else 0.27, 0.35)


def _brushes(trio, bars, rng):
    taps = [through(noise(0.16, rng) * dying(0.16, 0.13, 0.006), band(1900, 0.5), low(4800)) for _ in range(6)]
    sweeps = []
    for _ in range(4):
        length = BEAT * 1.9
        sweep = through(noise(length, rng), band(2600, 0.6), low(5000))
        sweeps.append(sweep * swell(length, (0, 0), (length * 0.55, 1), (length, 0)))
    for beat in range(4 * bars):
        if beat % 2 == 0:
            trio.play(beat, sweeps[rng.integers(4)], 0.07, -0.3)
        else:
            trio.play(beat, taps[rng.integers(6)], 0.6, -0.2)
        if beat % 4 == 3 or beat % 8 == 5:
            trio.play(beat + 0.5, taps[rng.integers(6)], 0.26, -0.2)


def _melody(trio, rng):
    for bar, melody in ((0, A1), (8, A2), (24, A3)):
        for beat, length, note in _timed(melody, bar):
            trio.play(beat, _vibes(note, length), 0.5, -0.15)
    for beat, length, note in _timed(THIRDS, 24):
        trio.play(beat, _vibes(note, length), 0.2, -0.4)
    for beat, length, note in _timed(ANSWERS, 16):
        trio.play(beat, _vibes(note, length), 0.3, -0.3)
    for beat, length, note in _timed(B, 16):
        trio.play(beat, _whistler(note, length, rng), 0.22, 0.1)
    # A music box has the last word of each part.
    for bar, notes in ((7, "C6 A5 G5 C6"), (15, "A5 C6 D6 F6"), (31, "C6 A5 G5")):
        for i, note in enumerate(notes.split()):
            trio.play(4 * bar + 1.5 + i / 2, glass(note, 1.4), 0.1, 0.5)


def menu_tune(rng):
    song = [bar.split() for bar in SONG.split("|")]
    trio = Trio(len(song), rng)
    _melody(trio, rng)
    _bass(trio, song)
    _guitar(trio, song)
    _brushes(trio, len(song), rng)
    sides = [through(side.sound, high(40), shelf(3500, -3), ring=True) for side in trio.sides]
    return np.array([air(side, rng, t60=1.5, wet=0.14, dark=2400, ring=True) for side in sides])
