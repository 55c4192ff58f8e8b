#!/usr/bin/env python3
"""Puts the parts of figures together as their rig says, to see whether they fit.

    pose.py ART_FOLDER OUTPUT.png FIGURE...

A FIGURE is one word: RIG:BONE=VALUE,... such as person/adult:hair=person/hair/bob,skinColor=#c98f64,frontUpperArm=30
A picture name replaces the bone's picture, a number turns the bone (degrees against the clock), # colours a tint.
"""
import base64
import itertools
import math
import pathlib
import subprocess
import sys
import xml.etree.ElementTree as ElementTree

from rigs import rigs_in

UNIT = 128
CELL = (240, 260)
COLUMNS = 6
numbers = itertools.count()  # one colour filter a tinted part


def rigs(art):
    for file in sorted(art.glob("*/rig.xml")):
        for rig in rigs_in(file):
            yield f"{file.parent.name}/{rig.get('name')}", rig


def pair(text):
    return [float(word) for word in text.split()]


def tinted(number, colour):
    red, green, blue = (int(colour[i : i + 2], 16) / 255 for i in (1, 3, 5))
    matrix = f"{red:.3f} 0 0 0 0  0 {green:.3f} 0 0 0  0 0 {blue:.3f} 0 0  0 0 0 1 0"
    return (
        f'<filter id="t{number}" x="0" y="0" width="1" height="1" color-interpolation-filters="sRGB">'
        f'<feColorMatrix values="{matrix}"/></filter>'
    )


def picture(art, name, tint):
    """One part with its pivot at the origin."""
    data = (art / f"{name}.svg").read_bytes()
    root = ElementTree.fromstring(data)
    width, height = float(root.get("width")), float(root.get("height"))
    x, y = pair(root.get("data-pivot", "0.5 0.5"))
    image = (
        f'<image x="{-x * width:.2f}" y="{(y - 1) * height:.2f}" width="{width}" height="{height}"'
        f' href="data:image/svg+xml;base64,{base64.b64encode(data).decode()}"'
    )
    if not tint:
        return image + "/>"
    number = next(numbers)
    return f'{tinted(number, tint)}{image} filter="url(#t{number})"/>'


def assembled(art, rig, choices):
    """All pictures in their places, in drawing order."""
    found = []

    def walk(bone, place):
        for child in bone.findall("bone"):
            name = child.get("name")
            x, y = pair(child.get("at", "0 0"))
            choice = choices.get(name, "")
            turn = float(choice) if choice.lstrip("-").replace(".", "").isdigit() else float(child.get("turn", 0))
            across, up = pair(child.get("scale", "1 1"))
            here = f"{place} translate({x * UNIT:.2f} {-y * UNIT:.2f}) rotate({-turn}) scale({across} {up})"
            shown = choice if "/" in choice else "" if choice == "none" else child.get("picture")
            if shown:
                tint = choices.get(child.get("tint"), rig.get(child.get("tint"))) if child.get("tint") else None
                text = f'<g transform="{here}">{picture(art, shown, tint)}</g>'
                found.append((float(child.get("order", 0)), text))
            walk(child, here)

    walk(rig, "")
    return "".join(text for _, text in sorted(found, key=lambda part: part[0]))


def main(art, output, *figures):
    art = pathlib.Path(art)
    known = dict(rigs(art))
    columns = min(COLUMNS, len(figures))
    size = CELL[0] * columns, CELL[1] * math.ceil(len(figures) / COLUMNS)
    texts = [f'<svg xmlns="http://www.w3.org/2000/svg" width="{size[0]}" height="{size[1]}">']
    texts.append('<rect width="100%" height="100%" fill="#a9bf85"/>')
    for number, figure in enumerate(figures):
        name, _, rest = figure.partition(":")
        choices = dict(word.split("=") for word in rest.split(",") if word)
        x, y = (number % COLUMNS + 0.5) * CELL[0], (number // COLUMNS + 1) * CELL[1] - 24
        texts.append(f'<g transform="translate({x} {y})">{assembled(art, known[name], choices)}</g>')
    texts.append("</svg>")
    command = ["rsvg-convert", "--unlimited", "-o", output]
    subprocess.run(command, input="".join(texts).encode(), check=True)


if __name__ == "__main__":
    if len(sys.argv) < 4:
        sys.exit(__doc__)
    main(*sys.argv[1:])
