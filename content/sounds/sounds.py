#!/usr/bin/env python3
"""The sounds of the game, each made by the function of its name: sounds.py OUTPUT_FOLDER [NAME...]

A recording put into this folder under the same name (OGG or WAV) takes the place of the one made here.
"""
import concurrent.futures
import pathlib
import random
import sys

sys.path.insert(0, str(pathlib.Path(__file__).resolve().parents[2] / "tools/sounds"))
from synth import *

SOUNDS = {}


def sound(loudness=0.1, variants=0):
    """Names the function's sound; with variants it gets a seed and makes name_1, name_2..."""
    def add(make):
        for i in range(1, variants + 1):
            SOUNDS[f"{make.__name__}_{i}"] = (lambda seed=i: make(seed)), loudness
        if not variants:
            SOUNDS[make.__name__] = make, loudness
        return make
    return add


def note(steps):
    """So many half steps from middle C."""
    return 261.63 * 2 ** (steps / 12)


def tune(notes, length=1.6, air=0.3):
    """A few plucked notes, each (seconds, half steps), with air around them."""
    out = silence(max(at for at, _ in notes) + length)
    for at, steps in notes:
        mix(out, plucked(note(steps), length), at)
    return room(out, air)


# --- Steps


@sound(0.06, variants=3)
def step_grass(seed):
    out = silence(0.22)
    mix(out, fade(band(noise(0.12, seed), 900 + 60 * seed, 0.8), 0.09), 0, 1)
    mix(out, fade(band(noise(0.14, seed + 9), 2600, 0.7), 0.12), 0.045, 0.5)
    return mix(out, fade(tone(0.1, 95, 60), 0.08), 0, 0.35)


@sound(0.06, variants=3)
def step_sand(seed):
    out = shape(low(high(noise(0.2, seed), 500), 2400 + 200 * seed), [(0, 0), (0.03, 1), (0.2, 0)])
    return mix(out, fade(tone(0.1, 80, 55), 0.07), 0.01, 0.12)


def drop(draw):
    pitch = 420 + draw.random() * 700
    return fade(tone(0.06 + draw.random() * 0.05, pitch, pitch * 1.7), 0.07)


# --- What hands do


@sound(variants=2)
def chop(seed):
    out = struck(0.4, [(165 + 9 * seed, 1, 0.16), (398, 0.55, 0.1), (742 + 20 * seed, 0.3, 0.06), (1490, 0.12, 0.03)])
    mix(out, fade(band(noise(0.05, seed), 2200, 0.8), 0.03), 0, 0.6)
    return room(out, 0.12, 0.4)


@sound(variants=2)
def dig(seed):
    out = shape(band(noise(0.35, seed), 700, 0.7, 1500), [(0, 0), (0.02, 1), (0.12, 0.35), (0.35, 0)])
    return mix(out, fade(tone(0.15, 120, 70), 0.1), 0, 0.5)


@sound(variants=2)
def stone_hit(seed):
    out = struck(0.3, [(1180 + 90 * seed, 0.6, 0.07), (2310, 0.35, 0.05), (3420, 0.15, 0.03), (240, 0.5, 0.05)])
    return room(mix(out, fade(noise(0.03, seed), 0.02), 0, 0.25), 0.12, 0.4)


@sound()
def gather():
    """Leaves that are pulled aside, and something that comes off."""
    out = shape(band(noise(0.4, 31), 2600, 0.8, 1500), [(0, 0), (0.08, 0.8), (0.16, 0.3), (0.24, 0.9), (0.4, 0)])
    return mix(out, struck(0.12, [(620, 0.7, 0.03), (1340, 0.3, 0.02)]), 0.22, 0.6)


@sound()
def weave():
    """Fibres drawn through each other, three times."""
    out = silence(0.75)
    for at, pitch in ((0, 1900), (0.22, 2300), (0.44, 2000)):
        mix(out, shape(band(noise(0.2, pitch), pitch, 2, pitch * 1.5), [(0, 0), (0.12, 1), (0.2, 0)]), at)
    return out


@sound()
def cut():
    out = shape(high(band(noise(0.22, 33), 3200, 1.2, 5200), 1500), [(0, 0), (0.1, 0.7), (0.14, 1), (0.22, 0)])
    return mix(out, fade(low(noise(0.1, 34), 800), 0.06), 0.13, 0.8)


@sound()
def strike():
    """A blow that lands at once, as those of all tools: who plays it waits for the arm."""
    out = fade(tone(0.16, 150, 70), 0.1)
    return mix(out, fade(low(noise(0.06, 36), 1600), 0.04), 0, 0.7)


@sound()
def hammer_blows():
    out = silence(0.7)
    for at, gain in ((0, 1), (0.26, 0.85)):
        mix(out, struck(0.35, [(230, 1, 0.11), (545, 0.5, 0.07), (1210, 0.25, 0.04)]), at, gain)
    return room(out, 0.14, 0.4)


@sound(0.08)
def hinge():
    """Wood that creaks and comes to rest."""
    out = shape(band(tone(0.5, 170, 260), 900, 3, 1300), [(0, 0), (0.1, 0.6), (0.3, 0.9), (0.5, 0)]) + silence(0.25)
    return mix(out, struck(0.25, [(190, 1, 0.07), (430, 0.5, 0.05)]), 0.46)


@sound()
def anvil_blow():
    return room(struck(0.9, [(880, 0.8, 0.4), (2190, 0.45, 0.3), (3710, 0.2, 0.18), (310, 0.5, 0.06)]), 0.2, 0.6)


@sound()
def knead():
    out = low(shape(band(noise(0.5, 37), 380, 2, 700), [(0, 0), (0.08, 1), (0.2, 0.2), (0.33, 0.9), (0.5, 0)]), 1200)
    return mix(out, fade(tone(0.12, 210, 130), 0.08), 0.3, 0.3)


@sound()
def ignite():
    """Two sparks, then a flame that takes hold."""
    out = shape(low(noise(1.1, 38), 900), [(0, 0), (0.35, 0), (0.55, 0.9), (1.1, 0)])
    for at in (0, 0.17):
        mix(out, struck(0.08, [(2600, 0.7, 0.02), (4100, 0.4, 0.015)]), at, 0.6)
    return crackle(out, 39, 12, 0.4)


@sound()
def sizzle():
    return crackle(shape(high(noise(1.2, 40), 3800), [(0, 0), (0.05, 0.5), (0.4, 0.25), (1.2, 0)]), 41, 26, 0)


def crackle(out, seed, cracks, begin):
    draw = random.Random(seed)
    for _ in range(cracks):
        crack = fade(band(noise(0.02, draw.random()), 1500 + draw.random() * 3000, 2), 0.012)
        mix(out, crack, begin + draw.random() * (len(out) / RATE - begin - 0.1), 0.3 + 0.5 * draw.random())
    return out


@sound(0.08, variants=2)
def eat(seed):
    draw, out = random.Random(seed), silence(0.8)
    for bite, at in enumerate((0, 0.24, 0.47)):
        for _ in range(7):  # a bite is many small cracks
            crack = fade(band(noise(0.03, draw.random()), 900 + draw.random() * 1500, 1.2), 0.02)
            mix(out, crack, at + draw.random() * 0.08, (0.9 - 0.2 * bite) * (0.4 + draw.random() * 0.6))
    return low(out, 3600)


@sound(0.08)
def drink():
    out = silence(0.75)
    for at, pitch in ((0, 210), (0.22, 235), (0.43, 220)):
        mix(out, shape(tone(0.13, pitch, pitch * 2.1), [(0, 0), (0.05, 1), (0.13, 0)]), at)
    return low(out, 1500)


@sound(0.12)
def splash():
    draw, out = random.Random(5), silence(1.1)
    mix(out, shape(band(noise(0.8, 5), 1800, 0.6, 500), [(0, 0), (0.02, 1), (0.15, 0.45), (0.8, 0)]), 0, 0.8)
    for _ in range(16):
        mix(out, drop(draw), 0.06 + draw.random() ** 2 * 0.85, 0.3)
    return out


# --- The interface


@sound(0.03)
def click():
    return struck(0.07, [(1150, 0.6, 0.03), (2280, 0.25, 0.015), (430, 0.4, 0.03)])


@sound(0.08)
def panel_open():
    out = shape(band(noise(0.26, 2), 500, 1.2, 1700), [(0, 0), (0.12, 0.4), (0.26, 0)])
    out += silence(0.5)
    mix(out, plucked(note(7), 0.5), 0.03, 0.5)
    return mix(out, plucked(note(12), 0.5), 0.1, 0.5)


@sound(0.06)
def refused():
    return low(mix(struck(0.3, [(196, 1, 0.12)]), struck(0.2, [(185, 1, 0.12)]), 0.1), 900)


@sound(0.08)
def out_of_breath():
    """Air let out, and drawn in again."""
    out = shape(band(noise(0.3, 14), 900, 1.1, 500), [(0, 0), (0.05, 1), (0.3, 0)]) + silence(0.3)
    return mix(out, shape(band(noise(0.24, 15), 700, 1.2, 1300), [(0, 0), (0.18, 0.7), (0.24, 0)]), 0.34, 0.7)


@sound()
def coin():
    return room(struck(0.5, [(1568, 0.5, 0.35), (2093, 0.35, 0.4), (4200, 0.08, 0.1)]), 0.2, 0.6)


@sound()
def tool_broke():
    return mix(struck(0.5, [(310, 1, 0.1), (655, 0.6, 0.07), (1420, 0.4, 0.05)]), struck(0.4, [(180, 0.8, 0.16)]), 0.09)


@sound(0.18)
def old_age():
    return tune([(0, 7), (0.55, 4), (1.1, 2), (1.65, 0), (2.4, -5)], 3.4, 0.6)


@sound(0.2)
def farewell():
    """A life is over and was good: down to rest, then up again."""
    out = tune([(0, 12), (0.55, 11), (1.1, 7), (1.8, 4), (2.5, 5), (3.0, 9), (3.5, 12), (4.2, 16)], 3.4, 0.6)
    mix(out, pad([note(-12), note(-5), note(4)], 4.5, 1.2), 0, 0.06)
    return mix(out, pad([note(-7), note(0), note(9)], 4.0, 1.0), 2.5, 0.06)


@sound(0.08)
def tick():
    return plucked(note(19), 0.35)


# --- News


@sound(0.16)
def blessing_clip():
    return tune([(0, 0), (0.13, 4), (0.26, 7), (0.39, 12), (0.6, 16)], 2.2, 0.5)


@sound(0.15)
def skill_increased_clip():
    return tune([(0, 7), (0.12, 12), (0.24, 16)], 1.3)


@sound(0.15)
def new_missions_clip():
    return tune([(0, 4), (0.18, 7), (0.36, 4), (0.54, 12)], 1.4)


@sound(0.14)
def self_joined_tribe_clip():
    return drummed(tune([(0, 0), (0.3, 7), (0.6, 12), (0.6, 4), (0.9, 16)], 2.0, 0.4), (0, 0.3, 0.6, 0.9))


@sound(0.15)
def tribe_mission_completed_clip():
    return drummed(tune([(0, 7), (0.15, 7), (0.3, 12), (0.6, 16), (0.6, 7)], 1.8, 0.4), (0, 0.15, 0.3, 0.6))


@sound(0.16)
def tribe_new_age_clip():
    return drummed(tune([(0, -5), (0.3, 0), (0.6, 4), (0.9, 7), (1.2, 12), (1.2, 4), (1.2, 16)], 2.6, 0.5),
                   (0, 0.3, 0.6, 0.9, 1.05, 1.2))


@sound(0.15)
def tribe_new_stage_clip():
    return drummed(tune([(0, 0), (0.2, 4), (0.4, 7), (0.6, 12)], 1.8, 0.4), (0, 0.4, 0.6))


@sound(0.14)
def tribe_no_time_clip():
    return drummed(tune([(0, 3), (0.3, 0), (0.6, -4)], 1.8, 0.4), (0, 0.3, 0.6))


def drummed(out, times):
    for at in times:
        mix(out, drum(), at, 0.5)
    return out


def drum():
    return mix(fade(tone(0.4, 130, 72), 0.28), fade(low(noise(0.05, 8), 1200), 0.03), 0, 0.5)


# --- A life


@sound(0.15)
def birth():
    return tune([(0, 12), (0.16, 16), (0.32, 19), (0.48, 24), (0.8, 19), (0.8, 12)], 2.2, 0.6)


@sound(0.05)
def heartbeat():
    out = silence(0.8)
    mix(out, fade(tone(0.22, 78, 46), 0.18))
    return low(mix(out, fade(tone(0.22, 66, 40), 0.18), 0.27, 0.75), 300)


@sound(0.05)
def heartbeat_fast():
    """Shorter and higher, with hardly a pause between the two strokes."""
    out = silence(0.5)
    mix(out, fade(tone(0.15, 96, 58), 0.12))
    return low(mix(out, fade(tone(0.15, 82, 50), 0.12), 0.16, 0.85), 380)


@sound(0.16)
def death_warning():
    out = tune([(0, 0), (0.5, -1), (1.0, -5)], 2.4, 0.6)
    return mix(out, pad([note(-24), note(-17)], 3.0, 0.8), 0, 0.12)


@sound(0.08)
def hunger():
    out = band(low(noise(1.1, 12), 400), 95, 6, 150)
    return low(shape(out, [(0, 0), (0.2, 1), (0.45, 0.3), (0.7, 0.9), (1.1, 0)]), 500)


# --- The land, as loops


def wind(seconds, seed, pitch, depth=0.5):
    """Gusts that come and go, and come back to where they began."""
    air = high(low(noise(seconds, seed), pitch), 110)
    return [value * (1 - depth + depth * math.sin(i / RATE * TURN / 5.5 + math.sin(i / RATE * TURN / 11)) ** 2)
            for i, value in enumerate(air)]


def bird(pitch, calls, to=1.25):
    out = silence(calls * 0.13 + 0.1)
    for i in range(calls):
        mix(out, shape(tone(0.09, pitch, pitch * to), [(0, 0), (0.03, 1), (0.09, 0)]), i * 0.13)
    return out


def birds(out, seed, pitches, every, gain):
    draw, at = random.Random(seed), 0.5
    while at < len(out) / RATE - 1.5:
        song = bird(draw.choice(pitches), draw.randint(2, 5), draw.choice((0.8, 1.2, 1.35)))
        mix(out, room(song, 0.7, 0.9), at, gain * (0.4 + 0.6 * draw.random()))
        at += every * (0.5 + draw.random())
    return out


def cricket(out, pitch, gain):
    """Three soft chirps, again and again."""
    chirp = silence(0.2)
    for i in range(3):
        mix(chirp, shape(tone(0.035, pitch), [(0, 0), (0.015, 1), (0.035, 0)]), i * 0.05)
    for i in range(int(len(out) / RATE / 0.9)):
        mix(out, chirp, 0.3 + i * 0.9 + 0.07 * math.sin(i * 2.4), gain * (0.6 + 0.4 * math.sin(i * 0.7)))
    return out


@sound(0.065)
def savanna():
    return closed(birds(cricket(wind(13, 21, 420), 3900, 0.012), 3, (1700, 2100), 3.4, 0.07))


@sound(0.07)
def jungle():
    out = cricket(cricket(wind(13, 22, 600, 0.3), 4300, 0.014), 3200, 0.01)
    return closed(birds(out, 4, (1250, 1900, 2600, 900), 1.3, 0.09))


@sound(0.06)
def forest():
    leaves = [value * 0.35 for value in band(wind(13, 23, 5000, 0.7), 2100, 0.5)]
    return closed(birds(mix(wind(13, 24, 380), leaves, 0, 0.3), 5, (2300, 2900, 1500), 2.3, 0.07))


@sound(0.05)
def desert():
    whistle = band(noise(13, 25), 520, 9, 700)
    return closed(mix(wind(13, 26, 300, 0.8), shape(whistle, [(0, 0), (4, 1), (7, 0.2), (10, 0.8), (13, 0)]), 0, 0.02))


@sound(0.07)
def ocean():
    """Two waves that run up the beach, a little apart."""
    out = [value * 0.25 for value in high(low(noise(13, 27), 300), 90)]
    for at, seed, gain in ((0, 28, 1.0), (5.8, 29, 0.8)):
        wave_ = shape(high(low(noise(7, seed), 1500), 130), [(0, 0), (2.6, 0.9), (3.3, 1), (7, 0)])
        foam = shape(high(noise(7, seed + 5), 2500), [(0, 0), (2.8, 0), (3.5, 0.06), (7, 0)])
        mix(out, wave_, at, gain, wrap=True)
        mix(out, foam, at, gain, wrap=True)
    return closed(out)


@sound(0.06)
def water():
    draw = random.Random(30)
    out = [value * 0.35 for value in band(noise(9, 30), 700, 0.5)]
    for _ in range(260):
        mix(out, drop(draw), draw.random() * 8.9, 0.05 + 0.08 * draw.random())
    return closed(low(out, 3500))


def make(name, folder):
    function, loudness = SOUNDS[name]
    save(folder / f"{name}.wav", function(), loudness)


def main():
    folder = pathlib.Path(sys.argv[1])
    folder.mkdir(parents=True, exist_ok=True)
    with concurrent.futures.ProcessPoolExecutor() as workers:
        for done in [workers.submit(make, name, folder) for name in sys.argv[2:] or SOUNDS]:
            done.result()


if __name__ == "__main__":
    main()
