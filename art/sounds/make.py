#!/usr/bin/python3
"""Makes the game's clips: `make.py` all of them, `make.py uiClick goal` only those."""

import pathlib
import sys
from concurrent.futures import ProcessPoolExecutor

import numpy as np

import ogg
from clips import MUSIC, SOUNDS
from levels import bring_to, seam
from synth import RATE, chance, high, swell, through

AUDIO = pathlib.Path(__file__).resolve().parents[2] / "content" / "Audio"


def _finish(sound):
    """Cuts what nobody hears and lets the end die out."""
    sound = through(sound, high(35))
    heard = np.flatnonzero(np.abs(sound) > 0.003 * np.abs(sound).max())
    sound = sound[:heard[-1] + 1]
    seconds = len(sound) / RATE
    fade = min(0.03, seconds / 4)
    # Half a millisecond at the start: no click, no delay.
    return sound * swell(seconds, (0, 0), (0.0005, 1), (seconds - fade, 1), (seconds, 0))[:len(sound)]


def make(folder, name, clip):
    sound = clip.make(chance(name))
    sound = bring_to(clip.loudness, sound if clip.loop else _finish(sound))
    path = AUDIO / folder / f"{name}.ogg"
    path.parent.mkdir(parents=True, exist_ok=True)
    ogg.write(path, sound)
    # The encoder errs a little at both ends, which may click in a loop. A ring can begin anywhere:
    # begin it up to 50 ms early, where the two errors meet.
    for early in range(1, 50):
        if not clip.loop or seam(ogg.read(path)[0]) < 0.7:
            return
        ogg.write(path, np.roll(sound, early * RATE // 1000, axis=-1))
    raise RuntimeError(f"{name} has no quiet seam")


def main(wanted):
    unknown = set(wanted) - MUSIC.keys() - SOUNDS.keys()
    if unknown:
        sys.exit(f"no such clip: {', '.join(sorted(unknown))}")
    with ProcessPoolExecutor(max_workers=3) as pool:
        jobs = [pool.submit(make, folder, name, clip)
                for folder, table in (("Music", MUSIC), ("Sound", SOUNDS))
                for name, clip in table.items() if not wanted or name in wanted]
        for job in jobs:
            job.result()


if __name__ == "__main__":
    main(sys.argv[1:])
