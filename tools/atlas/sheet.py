#!/usr/bin/env python3
"""Draws all pictures below a folder on one sheet, with their names: the way to judge them side by side.

    sheet.py ART_FOLDER OUTPUT.png [FIRST_LETTERS_OF_NAMES]
"""
import base64
import pathlib
import subprocess
import sys

CELL, COLUMNS, LABEL = 160, 10, 18


def main(art, output, start=""):
    art = pathlib.Path(art)
    files = {file.relative_to(art).with_suffix("").as_posix(): file for file in sorted(art.rglob("*.svg"))}
    names = [name for name in files if name.startswith(start)]
    height = -(-len(names) // COLUMNS) * CELL
    parts = [f'<svg xmlns="http://www.w3.org/2000/svg" width="{CELL * COLUMNS}" height="{height}">']
    parts.append('<rect width="100%" height="100%" fill="#a9bf85"/>')
    for number, name in enumerate(names):
        x, y = number % COLUMNS * CELL, number // COLUMNS * CELL
        data = base64.b64encode(files[name].read_bytes()).decode()
        parts.append(
            f'<image x="{x + 8}" y="{y + 6}" width="{CELL - 16}" height="{CELL - LABEL - 12}"'
            f' href="data:image/svg+xml;base64,{data}"/>'
            f'<text x="{x + CELL / 2}" y="{y + CELL - 6}" font-size="11" text-anchor="middle"'
            f' font-family="sans-serif">{name.split("/", 1)[-1]}</text>'
        )
    parts.append("</svg>")
    command = ["rsvg-convert", "--unlimited", "-o", output]
    subprocess.run(command, input="".join(parts).encode(), check=True)


if __name__ == "__main__":
    if len(sys.argv) not in (3, 4):
        sys.exit(__doc__)
    main(*sys.argv[1:])
