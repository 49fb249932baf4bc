"""What the makers of data files share: writing them, money among the awards, and curves through given points.

Each maker beside this file writes some of the files under config/. Run them after a change and commit what they wrote:
    python3 tools/data/all.py
With --check nothing is written: a file that is not what its maker makes is named.
"""
import json
import math
import os
import sys

ROOT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..")


def _text(value):
    if isinstance(value, float):
        value = round(value, 6)
        if value == int(value):
            value = int(value)
    if isinstance(value, dict):
        return "{" + ",".join(f"{json.dumps(str(key))}:{_text(item)}" for key, item in value.items()) + "}"
    if isinstance(value, (list, tuple)):
        return "[" + ",".join(_text(item) for item in value) + "]"
    return json.dumps(value, ensure_ascii=False)


def _check(path, text):
    with open(path, encoding="utf-8") as file:
        if file.read() != text:
            maker = os.path.basename(sys.argv[0])
            sys.exit(f"{os.path.basename(path)} is not what {maker} makes: change the maker, then run tools/data/all.py")


def _write(path, text):
    path = os.path.join(ROOT, path + ".json")
    if "--check" in sys.argv:
        return _check(path, text)
    os.makedirs(os.path.dirname(path), exist_ok=True)
    with open(path, "w", encoding="utf-8") as file:
        file.write(text)


def read_rows(path):
    """What another maker wrote."""
    with open(os.path.join(ROOT, path + ".json"), encoding="utf-8") as file:
        return json.load(file)


def write_rows(path, rows):
    """A table: a list with one row a line."""
    _write(path, "[\n" + ",\n".join(_text(row) for row in rows) + "\n]\n")


def write_base(path, record):
    """Settings: one record, a field a line."""
    fields = ",\n".join(f"  {json.dumps(key)}: {_text(value)}" for key, value in record.items())
    _write(path, "{\n" + fields + "\n}\n")


def money(kind, count):
    """An award, or a price."""
    return [1, kind, count]


def curve(points, digits=2, total=None):
    """Whole numbers for every position from the first to the last of `points` ({position: value}), growing by the same
    factor between two of them and rounded to `digits` digits. With `total`, the values between the points bend so that
    everything after the first position adds up to it."""
    places = sorted(points)

    def bent(strength):
        values = {}
        for low, high in zip(places, places[1:]):
            for place in range(low, high + 1):
                share = (place - low) / (high - low)
                share = share ** strength if 0 < share < 1 else share
                value = points[low] * (points[high] / points[low]) ** share
                step = 10 ** max(0, math.floor(math.log10(value)) - digits + 1) if value >= 1 else 1
                values[place] = int(round(value / step) * step)
        return values | {place: points[place] for place in places}

    if total is None:
        return bent(1)
    low, high = 0.05, 20
    for _ in range(60):
        middle = (low * high) ** 0.5
        after = sum(bent(middle).values()) - points[places[0]]
        low, high = (middle, high) if after > total else (low, middle)
    values = bent(middle)
    rest = total - (sum(values.values()) - points[places[0]])
    # What rounding left over goes to the largest value that is free to take it without leaving the order.
    for place in sorted((p for p in values if p not in points), reverse=True):
        if values[place - 1] <= values[place] + rest <= values[place + 1]:
            values[place] += rest
            return values
    raise ValueError(f"no place for the rest of {rest}")
