#!/usr/bin/python3
"""Reads every clip back as the game will and measures it; ends with 1 when one breaks a rule."""

import sys

import numpy as np

import ogg
from clips import MUSIC, SOUNDS
from levels import loudness, seam
from make import AUDIO
from synth import RATE, high, through

TOTAL_BYTES = 3_000_000


def faults(path, clip, stereo):
    channels, rate = ogg.read(path)
    seconds, peak = channels.shape[1] / rate, np.abs(channels).max()
    heard = loudness(channels)
    power = np.mean(np.abs(np.fft.rfft(channels)) ** 2, axis=0)
    hz = np.fft.rfftfreq(channels.shape[1], 1 / rate)
    sharp = 100 * power[hz > 5000].sum() / power.sum()
    small = loudness([through(sound, high(450), high(450)) for sound in channels]) - heard
    print(f"{path.stem:24}{seconds:7.2f} s {heard:7.1f} LUFS  peak {20 * np.log10(peak):5.1f} dB  "
          f"over 5 kHz {sharp:4.1f} %  on a phone {small:5.1f} dB")

    if rate != RATE or len(channels) != (2 if stereo else 1):
        yield f"{len(channels)} channels at {rate}"
    if seconds > clip.seconds:
        yield f"lasts {seconds:.2f} s, allowed {clip.seconds}"
    if abs(heard - clip.loudness) > 1:
        yield f"loudness {heard:.1f}, wanted {clip.loudness}"
    if peak > 0.95:
        yield f"peak {peak:.2f}"
    if abs(channels.mean()) > 0.001:
        yield f"rests at {channels.mean():.4f} instead of 0"
    if sharp > 5:
        yield f"harsh: {sharp:.0f} % of it lies above 5 kHz"
    if small < -10:
        yield f"loses {-small:.0f} dB on small speakers"
    if clip.loop:
        if seam(channels) > 1:
            yield f"clicks where it comes round, {seam(channels):.1f} times sharper than the sound near by"
    else:
        size = np.abs(channels[0]) / peak
        if size[:4].max() > 0.05 or size[-40:].max() > 0.01:
            yield f"clicks: starts at {size[:4].max():.3f}, ends at {size[-40:].max():.3f} of its peak"
        late = np.argmax(size > 0.1) / rate
        if late > 0.05:
            yield f"comes {1000 * late:.0f} ms late"


def main():
    found = []
    for folder, table in (("Music", MUSIC), ("Sound", SOUNDS)):
        there = {path.stem for path in (AUDIO / folder).glob("*")}
        found += [f"{name}: missing" for name in table.keys() - there]
        found += [f"{name}: nobody asks for it" for name in there - table.keys()]
        for name in sorted(table.keys() & there):
            path = AUDIO / folder / f"{name}.ogg"
            found += [f"{name}: {fault}" for fault in faults(path, table[name], folder == "Music")]
    size = sum(path.stat().st_size for path in AUDIO.glob("*/*"))
    print(f"{len(MUSIC) + len(SOUNDS)} clips, {size / 1e6:.2f} MB")
    if size > TOTAL_BYTES:
        found.append(f"together {size} bytes, allowed {TOTAL_BYTES}")
    print("\n".join(found) or "all well")
    sys.exit(bool(found))


if __name__ == "__main__":
    main()
