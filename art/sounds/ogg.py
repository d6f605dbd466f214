"""Clips as files, through the ordinary Ogg Vorbis tools."""

import subprocess
import zlib

import numpy as np

from synth import RATE


def write(path, channels):
    channels = np.atleast_2d(channels)
    samples = np.round(channels.T * 32767).astype("<i2").tobytes()
    # The serial number is random unless given, and would change the bytes at every run.
    subprocess.run(["oggenc", "--quiet", "--raw", "--raw-bits=16", f"--raw-rate={RATE}", f"--raw-chan={len(channels)}",
                    "--quality=5", f"--serial={zlib.crc32(path.stem.encode()) >> 1}", f"--output={path}", "-"],
                   input=samples, check=True)


def read(path):
    """(channels, rate), as a player hears them."""
    header = path.read_bytes()[:64]
    count, rate = header[39], int.from_bytes(header[40:44], "little")
    raw = subprocess.run(["oggdec", "--quiet", "--raw", "--output=-", str(path)], capture_output=True, check=True).stdout
    return np.frombuffer(raw, "<i2").reshape(-1, count).T / 32768, rate
