"""The parts that the sounds of content/sounds are made of. A sound is a list of numbers around 0, RATE a second.

Everything is drawn from fixed seeds, so that a build always gives the same files.
"""
import array
import math
import random
import wave

RATE = 32000
TURN = 2 * math.pi


def count(seconds):
    return int(seconds * RATE)


def silence(seconds):
    return [0.0] * count(seconds)


def mix(into, sound, at=0.0, gain=1.0, wrap=False):
    """Adds a sound at a time. With wrap, what passes the end goes on at the beginning: for loops."""
    start, length = count(at), len(into)
    for i, value in enumerate(sound, start):
        if i >= length:
            if not wrap:
                break
            i %= length
        into[i] += value * gain
    return into


# --- Where sounds come from


def noise(seconds, seed=1):
    draw = random.Random(seed).random
    return [draw() * 2 - 1 for _ in range(count(seconds))]


def tone(seconds, pitch, to=None):
    """A sine that slides from one pitch to another."""
    to = to or pitch
    length, phase, out = count(seconds), 0.0, []
    step, growth = pitch / RATE * TURN, (to / pitch) ** (1 / max(1, length))
    for _ in range(length):
        out.append(math.sin(phase))
        phase += step
        step *= growth
    return out


def struck(seconds, partials):
    """Wood, bone or metal: each partial (pitch, loudness, seconds until it has faded) rings on its own."""
    out = silence(seconds)
    for pitch, loudness, fading in partials:
        step, fall, level = pitch / RATE * TURN, math.exp(-6.9 / (fading * RATE)), loudness
        for i in range(len(out)):
            out[i] += math.sin(i * step) * level
            level *= fall
            if level < 1e-4:
                break
    return soften(out, 0.002)


def plucked(pitch, seconds=1.6, loudness=1.0):
    """A thumb piano: a warm note with a short bright beginning."""
    return struck(seconds, [(pitch, 0.6 * loudness, seconds), (pitch * 2.0, 0.16 * loudness, seconds * 0.5),
                            (pitch * 5.4, 0.07 * loudness, 0.09), (pitch * 0.5, 0.1 * loudness, seconds * 0.6)])


def pad(pitches, seconds, rise=1.0):
    """A soft chord that swells and goes."""
    out = silence(seconds)
    for pitch in pitches:
        for detune, loudness in ((0.9985, 0.5), (1.0015, 0.5), (2.001, 0.12)):
            step = pitch * detune / RATE * TURN
            for i in range(len(out)):
                out[i] += math.sin(i * step) * loudness
    return shape(out, [(0, 0), (rise, 1), (seconds - rise, 1), (seconds, 0)])


# --- What is done with them


def shape(sound, points):
    """Loudness over time, through (seconds, loudness)."""
    out, place = [], 0
    for i, value in enumerate(sound):
        time = i / RATE
        while place + 2 < len(points) and time >= points[place + 1][0]:
            place += 1
        (t0, v0), (t1, v1) = points[place], points[min(place + 1, len(points) - 1)]
        part = min(1.0, max(0.0, (time - t0) / (t1 - t0))) if t1 > t0 else 1.0
        out.append(value * (v0 + (v1 - v0) * part * part * (3 - 2 * part)))
    return out


def soften(sound, seconds):
    """No click at either end."""
    length = min(count(seconds), len(sound) // 2)
    for i in range(length):
        sound[i] *= i / length
        sound[-1 - i] *= i / length
    return sound


def fade(sound, seconds):
    """Falls from the start, as anything struck does."""
    level, fall = 1.0, math.exp(-6.9 / (seconds * RATE))
    out = []
    for value in sound:
        out.append(value * level)
        level *= fall
    return soften(out, 0.002)


def low(sound, pitch):
    """Leaves what is below the pitch, falling off gently."""
    part, a, b, out = 1 - math.exp(-TURN * pitch / RATE), 0.0, 0.0, []
    for value in sound:
        a += (value - a) * part
        b += (a - b) * part
        out.append(b)
    return out


def high(sound, pitch):
    return [value - below for value, below in zip(sound, low(sound, pitch))]


def band(sound, pitch, sharpness=1.0, to=None):
    """Leaves what is around the pitch, which may slide."""
    to, length = to or pitch, max(1, len(sound))
    factor, growth = 2 * math.sin(math.pi * pitch / RATE), (to / pitch) ** (1 / length)
    damping, below, around, out = 1 / sharpness, 0.0, 0.0, []
    for value in sound:
        below += factor * around
        around += factor * (value - below - damping * around)
        out.append(around)
        factor *= growth
    return out


def room(sound, amount=0.25, seconds=1.2, wrap=False):
    """Air around it: four echoes that feed themselves, made softer each time."""
    length = len(sound) if wrap else len(sound) + count(seconds)
    source = sound if wrap else sound + [0.0] * count(seconds)
    wet = [0.0] * length
    for delay in (0.0297, 0.0371, 0.0411, 0.0437):
        size = count(delay)
        back = 10 ** (-3 * delay / seconds)
        line, place, dull = [0.0] * size, 0, 0.0
        for turn in range(2 if wrap else 1):  # the first time round only fills the echoes
            for i, value in enumerate(source):
                heard = line[place]
                dull += (heard - dull) * 0.45
                line[place] = value + dull * back
                place = place + 1 if place + 1 < size else 0
                if turn or not wrap:
                    wet[i] += heard * 0.25
    return [dry + air * amount for dry, air in zip(source, wet)]


def closed(sound, seconds=1.0):
    """A loop without a seam: its last part fades into its first."""
    length = count(seconds)
    body, rest = sound[:-length], sound[-length:]
    for i in range(length):
        part = i / length
        body[i] = body[i] * math.sqrt(part) + rest[i] * math.sqrt(1 - part)
    return body


def heard(sound):
    """How loud the loudest tenth of a second is. A short crack has a high peak and is soft all the same, and low
    tones are heard less."""
    window, total, loudest, below, squares = count(0.1), 0.0, 0.0, 0.0, []
    part = 1 - math.exp(-TURN * 200 / RATE)
    for value in sound:
        below += (value - below) * part
        squares.append((value - below) ** 2)
    for i, square in enumerate(squares):
        total += square - (squares[i - window] if i >= window else 0)
        loudest = max(loudest, total)
    return math.sqrt(loudest / window)


def rounded(value, straight=0.6):
    """Straight up to a level, then ever flatter: it never reaches 1."""
    beyond = abs(value) - straight
    return value if beyond <= 0 else math.copysign(straight + (1 - straight) * math.tanh(beyond / (1 - straight)), value)


def save(path, sound, loudness):
    """The loudness is that which is heard, 0.1 for most. Peaks beyond the range of the file are rounded."""
    gain = loudness / max(1e-9, heard(sound))
    samples = array.array("h", (int(rounded(value * gain) * 32767) for value in sound))
    with wave.open(str(path), "wb") as file:
        file.setparams((1, 2, RATE, len(samples), "NONE", ""))
        file.writeframes(samples.tobytes())
