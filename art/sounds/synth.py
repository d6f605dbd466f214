"""What every clip is made of: noise, filters, struck and plucked bodies, voices, air."""

import zlib

import numpy as np

RATE = 44100


def chance(name):
    """A clip's own source of chance: the same at every run, whatever else is made."""
    return np.random.default_rng(zlib.crc32(name.encode()))


def hertz(note):
    """'A4' is 440; 'Bb3' and 'F#5' work too."""
    step = {"C": -9, "D": -7, "E": -5, "F": -4, "G": -2, "A": 0, "B": 2}[note[0]]
    step += note.count("#") - note.count("b")
    return 440.0 * 2 ** (step / 12 + int(note[-1]) - 4)


def clock(seconds):
    return np.arange(round(seconds * RATE)) / RATE


def noise(seconds, rng):
    return rng.standard_normal(round(seconds * RATE))


class Track:
    """A stretch of time to lay sounds on. What passes the end of a ring goes on at its start,
    which is how loops come to have no seam."""

    def __init__(self, seconds, ring=False):
        self.sound = np.zeros(round(seconds * RATE))
        self.ring = ring

    def add(self, at, sound, gain=1.0):
        first = round(at * RATE)
        if self.ring:
            while len(sound):
                first %= len(self.sound)
                part = sound[:len(self.sound) - first]
                self.sound[first:first + len(part)] += gain * part
                first, sound = first + len(part), sound[len(part):]
        else:
            part = sound[:max(0, len(self.sound) - first)]
            self.sound[first:first + len(part)] += gain * part
        return self


# Filters. Each stage is a response over z^-1; they run on the spectrum, so that a ring can be
# filtered as the endless sound it is.

def _biquad(hz, q, numerator, denominator=None):
    w = 2 * np.pi * hz / RATE
    cos, alpha = np.cos(w), np.sin(w) / (2 * q)
    b = numerator(cos, alpha)
    a = denominator(cos, alpha) if denominator else (1 + alpha, -2 * cos, 1 - alpha)
    return lambda z: (b[0] + b[1] * z + b[2] * z * z) / (a[0] + a[1] * z + a[2] * z * z)


def low(hz, q=0.707):
    return _biquad(hz, q, lambda c, _: ((1 - c) / 2, 1 - c, (1 - c) / 2))


def high(hz, q=0.707):
    return _biquad(hz, q, lambda c, _: ((1 + c) / 2, -1 - c, (1 + c) / 2))


def band(hz, q=1.0):
    return _biquad(hz, q, lambda _, alpha: (alpha, 0, -alpha))


def shelf(hz, decibels):
    """Lifts or lowers all above hz."""
    g = 10 ** (decibels / 40)
    root = 2 * np.sqrt(g)
    return _biquad(
        hz, 0.707,
        lambda c, al: (g * (g + 1 + (g - 1) * c + root * al), -2 * g * (g - 1 + (g + 1) * c),
                       g * (g + 1 + (g - 1) * c - root * al)),
        lambda c, al: (g + 1 - (g - 1) * c + root * al, 2 * (g - 1 - (g + 1) * c),
                       g + 1 - (g - 1) * c - root * al))


def through(sound, *stages, ring=False):
    size = len(sound) if ring else 1 << (len(sound) + RATE // 4).bit_length()
    spectrum = np.fft.rfft(sound, size)
    z = np.exp(-2j * np.pi * np.arange(len(spectrum)) / size)
    for stage in stages:
        spectrum *= stage(z)
    return np.fft.irfft(spectrum, size)[:len(sound)]


# Shapes in time.

def swell(seconds, *points):
    """A curve through (second, level) points, rounded at the corners."""
    times, levels = zip(*points)
    t = clock(seconds)
    place = np.clip(np.searchsorted(times, t, "right") - 1, 0, len(times) - 2)
    times, levels = np.array(times, float), np.array(levels, float)
    part = np.clip((t - times[place]) / (times[place + 1] - times[place]), 0, 1)
    part = part * part * (3 - 2 * part)
    return levels[place] + (levels[place + 1] - levels[place]) * part


def uneven(seconds, step, rng, depth):
    """Wanders around 1, with a new aim every step seconds: rolling, tearing, rubbing."""
    aims = np.arange(0, seconds + 2 * step, step)
    return np.interp(clock(seconds), aims, 1 + depth * rng.standard_normal(len(aims)))


def dying(seconds, t60, attack=0.001):
    """Falls by 60 dB in t60 seconds after a short, clickless rise."""
    t = clock(seconds)
    rise = np.clip(t / attack, 0, 1)
    return 10 ** (-3 * t / t60) * rise * rise * (3 - 2 * rise)


# Bodies.

def ringing(hz, seconds, partials, t60, attack=0.001):
    """A struck body: partials are (ratio, level, share of t60)."""
    t = clock(seconds)
    sound = np.zeros(len(t))
    for ratio, level, share in partials:
        if hz * ratio < 12000:
            sound += level * np.sin(2 * np.pi * hz * ratio * t) * dying(seconds, t60 * share, attack)
    return sound


YARN = through(noise(0.06, chance("yarn")) * dying(0.06, 0.03, 0.002), band(2600, 0.6), low(8000))


def mallet(note, t60=1.2, soft=0.5, seconds=None):
    """A tuned wooden bar over its pipe, struck with yarn: the voice of every reward and of the menu tune."""
    hz = hertz(note)
    t60 *= (440 / hz) ** 0.35
    seconds = seconds or t60 * 0.85
    bright = 1 - soft
    bar = ringing(hz, seconds, [(1, 1, 1), (1.003, 0.25, 1.15), (3.98, 0.3 * bright, 0.22), (9.9, 0.12 * bright, 0.08)],
                  t60, attack=0.002 + 0.003 * soft)
    # The stroke: its weight is felt more than heard, the yarn tells that it was one.
    tap = 0.16 * ringing(180, seconds, [(1, 1, 1), (1.7, 0.5, 0.7)], 0.035, attack=0.0015)
    yarn = YARN[:len(bar)]
    tap[:len(yarn)] += (0.5 + bright) * yarn
    return bar + tap


def glass(note, t60=1.2):
    """Brighter than a mallet and thinner: music-box tines and small bells."""
    hz = hertz(note)
    return ringing(hz, t60 * 0.85, [(1, 1, 1), (2.003, 0.22, 0.6), (2.76, 0.1, 0.35), (5.4, 0.05, 0.15)], t60, 0.0015)


def wood(hz, t60=0.06, seconds=None):
    """A small hollow block."""
    seconds = seconds or t60 * 1.1
    return ringing(hz, seconds, [(1, 1, 1), (2.42, 0.35, 0.5), (4.1, 0.12, 0.3)], t60, 0.0008)


def plucked(hz, seconds, t60, bright=0.5, at=0.22):
    """A string: upper partials are weaker and die sooner; at is where the finger pulls."""
    t = clock(seconds)
    sound = np.zeros(len(t))
    for k in range(1, 24):
        f = hz * k * np.sqrt(1 + 0.00012 * k * k)
        if f > 6000:
            break
        level = abs(np.sin(np.pi * k * at)) / k ** (2.4 - bright)
        sound += level * np.sin(2 * np.pi * f * t) * dying(seconds, t60 / (1 + 0.35 * (k - 1)), 0.003)
    return sound


def glide(seconds, start, end, t60, bend=0.03):
    """A tone whose pitch settles from start to end: skins, bubbles, soft blows."""
    hz = end + (start - end) * np.exp(-clock(seconds) / bend)
    return np.sin(2 * np.pi * np.cumsum(hz) / RATE) * dying(seconds, t60)


def brushing(seconds, rng, start, end, q=1.2, steps=7):
    """Noise whose colour moves from start to end hertz: cloth, grass, paper, passing air."""
    source = noise(seconds, rng)
    place = np.linspace(0, steps - 1, len(source))
    sound = np.zeros(len(source))
    for i, hz in enumerate(np.geomspace(start, end, steps)):
        sound += through(source, band(hz, q), band(hz, q)) * np.clip(1 - abs(place - i), 0, 1)
    return sound


# Voices: a tone rich in partials, coloured by the four resonances of an open mouth.

VOWELS = {
    "a": (780, 1230, 2550, 3500), "e": (520, 1800, 2550, 3500), "i": (310, 2200, 2950, 3600),
    "o": (500, 900, 2450, 3300), "u": (340, 800, 2300, 3200),
}


def _mouth(hz, formants, size):
    # The resonances above the four lift the rest, by this much in decibels (Fant).
    x = np.minimum(hz / (500 * size), 8) ** 2
    colour = 10 ** ((0.54 * x + 0.00143 * x * x) / 20)
    for centre in formants:
        width = 70 + 0.06 * centre
        colour *= centre ** 2 / np.sqrt((centre ** 2 - hz ** 2) ** 2 + (width * hz) ** 2)
    return colour


def voice(seconds, pitch, vowels, rng, size=1.0, effort=0.5, breath=0.05, top=6000):
    """pitch: (second, hertz) points; vowels: (second, letter) points; size > 1 is a smaller person."""
    t = clock(seconds)
    frames = np.arange(0, seconds + 0.01, 0.005)
    hz = np.exp(np.interp(frames, *zip(*[(at, np.log(f)) for at, f in pitch])))
    drift = np.convolve(rng.standard_normal(len(frames) + 8), np.ones(9) / 3, "valid")
    hz *= 1 + 0.006 * drift + 0.006 * np.sin(2 * np.pi * (rng.uniform(4.5, 6.5) * frames + rng.random()))
    at = [when for when, _ in vowels]
    formants = [size * np.interp(frames, at, [VOWELS[letter][i] for _, letter in vowels]) for i in range(4)]
    turn = np.exp(2j * np.pi * np.cumsum(np.interp(t, frames, hz)) / RATE)
    wave, sound = np.ones(len(t), complex), np.zeros(len(t))
    tilt = 1.4 - effort
    for k in range(1, int(top / hz.min()) + 1):
        wave *= turn
        level = _mouth(k * hz, formants, size) / k ** tilt * np.clip((top - k * hz) / 500, 0, 1)
        sound += np.interp(t, frames, level) * wave.imag
    air = noise(seconds, rng)
    middle = [f[len(frames) // 2] for f in formants]
    air = sum(through(air, band(f, 5)) * g for f, g in zip(middle, (1, 0.8, 0.5, 0.3)))
    return sound / (np.std(sound) + 1e-9) + breath * air / (np.std(air) + 1e-9)


def air(sound, rng, t60=0.5, wet=0.15, dark=2500, ring=False):
    """The place around a sound: a dark, soft tail."""
    tail = noise(t60, rng) * dying(t60, t60, attack=0.012)
    tail = through(tail, low(dark), high(150))
    tail /= np.sqrt(np.sum(tail ** 2))
    if ring:
        return sound + wet * np.fft.irfft(np.fft.rfft(sound) * np.fft.rfft(tail, len(sound)), len(sound))
    length = len(sound) + len(tail)
    size = 1 << length.bit_length()
    echo = np.fft.irfft(np.fft.rfft(sound, size) * np.fft.rfft(tail, size), size)[:length]
    echo[:len(sound)] = sound + wet * echo[:len(sound)]
    echo[len(sound):] *= wet
    return echo
