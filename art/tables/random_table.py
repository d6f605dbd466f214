#!/usr/bin/python3
"""Writes content/Tables/RandomTable.txt, the numbers that match rolls and generated names are read from.

The table is fixed for ever: other numbers would rename players and change repeated matches. This script
records where it comes from and checks it; it always writes the same file."""

import pathlib
import random
import struct

TABLE = pathlib.Path(__file__).resolve().parents[2] / "content" / "Tables" / "RandomTable.txt"

FIRST = [0.277669787, 0.419638306, 0.312315911, 0.38439101, 0.634756804, 0.646347523, 0.395287603, 0.166152403]
LAST = [0.462438196, 0.0197670497, 0.42989701]
LOWEST, HIGHEST = 0.00037264821, 0.999987483
COUNT, BELOW_HALF, DISTINCT, MEAN = 9910, 4814, 9907, 0.5046


def single(number):
    """The nearest 32-bit float."""
    return struct.unpack("f", struct.pack("f", number))[0]


def shortest(number):
    """The fewest digits that read back as the same 32-bit float."""
    return next(text for digits in range(1, 10) if single(float(text := f"{number:.{digits}g}")) == number)


def draw(rng):
    """A table with the right ends, extremes and number of low entries; its mean is left to chance."""
    first, last = [single(n) for n in FIRST], [single(n) for n in LAST]
    middle = [single(LOWEST), single(HIGHEST)]
    low = BELOW_HALF - sum(n < 0.5 for n in first + last + middle)
    while len(middle) < COUNT - len(first) - len(last):
        number = rng.getrandbits(23) / 2 ** 24 + (0 if low > 0 else 0.5)
        if middle[0] < number < middle[1]:
            middle.append(number)
            low -= 1
    rng.shuffle(middle)
    return first + middle + last


def fits(table):
    return (len(table) == COUNT and len(set(table)) == DISTINCT and round(sum(table) / COUNT, 4) == MEAN
            and sum(n < 0.5 for n in table) == BELOW_HALF
            and min(table) == single(LOWEST) and max(table) == single(HIGHEST)
            and table[:len(FIRST)] == [single(n) for n in FIRST] and table[-len(LAST):] == [single(n) for n in LAST])


def main():
    rng = random.Random(1)
    while not fits(table := draw(rng)):
        pass
    TABLE.parent.mkdir(parents=True, exist_ok=True)
    TABLE.write_text("".join(shortest(n) + "\n" for n in table))
    assert fits([single(float(line)) for line in TABLE.read_text().split()]), "the file reads back differently"


if __name__ == "__main__":
    main()
