#!/usr/bin/env python3
"""Names each #include and each forward declaration that leads from a room to one listed after it in CMakeLists.txt."""
import pathlib
import re
import sys

top = pathlib.Path(__file__).resolve().parent.parent
rooms = re.search(r"set\(ROOMS(.*?)\)", (top / "CMakeLists.txt").read_text(), re.S).group(1).split()
if not rooms:
    sys.exit("CMakeLists.txt lists no rooms")

texts = {}  # (the number of the room, the file): its lines
for number, room in enumerate(rooms):
    for file in sorted((top / room).rglob("*")):
        if file.suffix in (".h", ".cpp"):
            texts[number, file.relative_to(top)] = file.read_text().splitlines()

homes = {}  # of each class the first room that defines one of this name
for (number, _), lines in texts.items():
    for line in lines:
        if defined := re.match(r"\s*(?:class|struct) (\w+)(?!.*;$)", line):
            homes.setdefault(defined.group(1), number)

faults = 0
for (number, file), lines in texts.items():
    for count, line in enumerate(lines, 1):
        if include := re.match(r'\s*#include "([^"]+)"', line):
            name = include.group(1)
            other = next((n for n, room in enumerate(rooms) if name.startswith(room + "/")), number)
        elif declared := re.match(r"\s*(?:class|struct) (\w+);", line):
            name = declared.group(1)
            other = homes.get(name, number)
        else:
            continue
        if other > number:
            print(f"{file}:{count}: {rooms[number]} can't use {name} of {rooms[other]}, which comes after it")
            faults += 1
sys.exit(1 if faults else 0)
