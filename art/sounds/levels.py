"""What the ear makes of a clip: how loud it is, and whether a loop clicks."""

import numpy as np

from synth import RATE, high, shelf, through

CEILING = 0.8   # leaves room for what the encoder adds and for several clips at once


def loudness(channels, window=0.4):
    """The loudest 0.4 s as the ear weighs it, in decibels below full scale (ITU-R BS.1770, momentary).
    Shorter clips are heard softer, which this shows as well."""
    size = round(window * RATE)
    power = 0
    for sound in np.atleast_2d(channels):
        heard = through(np.pad(sound, size), shelf(1500, 4), high(38, 0.5))
        total = np.cumsum(heard ** 2)
        power = power + (total[size:] - total[:-size]) / size
    return 10 * np.log10(power.max() + 1e-12) - 0.691


def seam(channels):
    """How sharply a loop bends where it comes round, against the sharpest bend within 50 ms of it."""
    near, worst = RATE // 20, 0
    for sound in np.atleast_2d(channels):
        bends = np.abs(np.diff(np.concatenate([sound[-near:], sound[:near]]), 2))
        worst = max(worst, bends[near - 2:near].max() / np.delete(bends, [near - 2, near - 1]).max())
    return worst


def _tame(sound):
    """Rounds off peaks above half the ceiling, as a drum skin or a tape does."""
    knee = CEILING / 2
    over = np.abs(sound) - knee
    return np.where(over > 0, np.sign(sound) * (knee + knee * np.tanh(over / knee)), sound)


def bring_to(target, channels):
    gain = 1.0
    for _ in range(6):
        result = _tame(channels * gain)
        gain *= 10 ** ((target - loudness(result)) / 20)
    return result
