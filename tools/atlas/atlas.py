#!/usr/bin/env python3
"""Turns the SVG pictures below a folder into atlas pages, single textures and one index.

    atlas.py ART_FOLDER OUTPUT_FOLDER

content/art/README.md says which attributes a picture's root element may carry. Rendered pictures are
kept in OUTPUT_FOLDER/cache by the hash of their content, so only what was changed is rendered again.
"""
import concurrent.futures
import hashlib
import json
import pathlib
import subprocess
import sys
import xml.etree.ElementTree as ElementTree

import png

PAGE = 2048  # every phone that runs OpenGL ES 3 takes pages of this size
GAP = 4  # transparent pixels between pictures, so that no neighbour shines in when a page is drawn smaller
SOURCES = b"".join(pathlib.Path(file).read_bytes() for file in (__file__, png.__file__))


class Picture:
    """One SVG file: what its root element says, and later its pixels and its place on a page."""

    def __init__(self, name, source):
        root = ElementTree.fromstring(source)
        self.name = name
        self.hash = hashlib.sha256(SOURCES + source).hexdigest()[:32]
        self.whole_texture = root.get("data-texture") == "whole"
        self.pixels_per_unit = float(root.get("data-ppu", "128"))
        self.border = numbers(root.get("data-border", "0 0 0 0"), 4)
        pivot = root.get("data-pivot")
        # What stands somewhere by its pivot is trimmed; what fills a rectangle keeps its empty rim.
        self.trim = pivot is not None
        self.pivot = numbers(pivot or "0.5 0.5", 2)
        folder = name.rpartition("/")[0]
        self.names = [name, *(f"{folder}/{other}" for other in root.get("data-also", "").split())]

    def entry(self, page, x, y, image):
        """The pivot in the index is a share of the trimmed rectangle, so readers need not know of trimming."""
        full_width, full_height = image.full_size
        pivot_x = self.pivot[0] * full_width - image.left
        pivot_y = self.pivot[1] * full_height - (full_height - image.top - image.height)
        return {
            "page": page,
            "rect": [x, y, image.width, image.height],
            "pivot": [round(pivot_x / image.width, 5), round(pivot_y / image.height, 5)],
            "border": self.border,
            "ppu": self.pixels_per_unit,
        }


def numbers(text, count):
    values = [float(word) for word in text.split()]
    if len(values) != count:
        raise ValueError(f'"{text}" should be {count} numbers')
    return values


def render(source, target, trim):
    """Runs in a worker process. The cached file is only there when it is complete."""
    if target.exists():
        return
    data = subprocess.run(["rsvg-convert", str(source)], check=True, capture_output=True).stdout
    if trim is not None:
        image = png.decode(data)
        data = (png.trimmed(image) if trim else image).packed()
    partial = target.with_suffix(".part")
    partial.write_bytes(data)
    partial.replace(target)


def pack(images):
    """Puts each picture, the highest first, where its lower edge comes to lie highest: yields (name, page, x, y)."""
    pages = []
    for name, image in sorted(images.items(), key=lambda item: (-item[1].height, -item[1].width, item[0])):
        width, height = image.width + GAP, image.height + GAP
        if max(width, height) + GAP > PAGE:
            raise ValueError(f"{name} is larger than a page")
        page, (y, x) = next(
            ((number, place) for number, edge in enumerate(pages) if (place := find_room(edge, width, height))),
            (len(pages), (GAP, GAP)),
        )
        if page == len(pages):
            pages.append([GAP] * PAGE)
        pages[page][x : x + width] = [y + height] * width
        yield name, page, x, y


def find_room(edge, width, height):
    """The highest (y, x) below what is there. `edge` says for each column how far down it is filled."""
    starts = [GAP, *(x for x in range(GAP + 1, PAGE - width) if edge[x] != edge[x - 1])]
    y, x = min((max(edge[x : x + width]), x) for x in starts if x + width <= PAGE)
    return (y, x) if y + height <= PAGE else None


def write_pages(group, pictures, cache, output, index):
    """Each group has pages of its own: the lobby shows no world, and a life not the lobby's scenery."""
    images = {picture.name: png.Image.unpacked((cache / picture.hash).read_bytes()) for picture in pictures}
    by_name = {picture.name: picture for picture in pictures}
    pages = []
    for name, page, x, y in pack(images):
        if page == len(pages):
            pages.append(png.Canvas(PAGE, PAGE))
        pages[page].paste(images[name], x, y)
        entry = by_name[name].entry(len(index["pages"]) + page, x, y, images[name])
        index["sprites"].update(dict.fromkeys(by_name[name].names, entry))
    for number, canvas in enumerate(pages):
        file = f"{group}_{number}.png"
        (output / file).write_bytes(canvas.encoded())
        index["pages"].append(file)


def readable(index):
    """One line a sprite."""
    sprites = ",\n".join(f"  {json.dumps(name)}: {json.dumps(entry)}" for name, entry in index["sprites"].items())
    head = {name: index[name] for name in ("pages", "textures")}
    return json.dumps(head, indent=1)[:-2] + ',\n "sprites": {\n' + sprites + "\n }\n}\n"


def main(art, output):
    art, output = pathlib.Path(art), pathlib.Path(output)
    cache = output / "cache"
    cache.mkdir(parents=True, exist_ok=True)
    files = {file.relative_to(art).with_suffix("").as_posix(): file for file in sorted(art.rglob("*.svg"))}
    pictures = []
    for name, file in files.items():
        try:
            pictures.append(Picture(name, file.read_bytes()))
        except (ValueError, ElementTree.ParseError) as fault:
            sys.exit(f"{file}: {fault}")

    with concurrent.futures.ProcessPoolExecutor() as workers:
        jobs = {
            workers.submit(render, files[p.name], cache / p.hash, None if p.whole_texture else p.trim): p.name
            for p in {p.hash: p for p in pictures}.values()  # two files with one picture share its cached file
        }
        for job in concurrent.futures.as_completed(jobs):
            if job.exception():
                sys.exit(f"{files[jobs[job]]}: {job.exception()} {getattr(job.exception(), 'stderr', '')}")

    for old in set(file.name for file in cache.iterdir()) - {picture.hash for picture in pictures}:
        (cache / old).unlink()
    index = {"pages": [], "sprites": {}, "textures": {}}
    sprites = [picture for picture in pictures if not picture.whole_texture]
    groups = {"ui": [], "scenery": [], "world": []}
    for picture in sprites:
        folder = picture.name.partition("/")[0]
        groups[folder if folder in groups else "world"].append(picture)
    for group, members in groups.items():
        write_pages(group, members, cache, output, index)
    for picture in pictures:
        if picture.whole_texture:
            file = output / (picture.name + ".png")
            file.parent.mkdir(parents=True, exist_ok=True)
            file.write_bytes((cache / picture.hash).read_bytes())
            index["textures"][picture.name] = picture.name + ".png"
    # Written last: whoever finds a new index finds all that it names.
    (output / "atlas.json").write_text(readable(index))


if __name__ == "__main__":
    if len(sys.argv) != 3:
        sys.exit(__doc__)
    main(*sys.argv[1:])
