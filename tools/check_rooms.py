#!/usr/bin/env python3
"""Names each #include that leads from a room to one listed after it in CMakeLists.txt."""
import pathlib
import re
import sys

top = pathlib.Path(__file__).resolve().parent.parent
rooms = re.search(r"set\(ROOMS(.*?)\)", (top / "CMakeLists.txt").read_text(), re.S).group(1).split()
if not rooms:
    sys.exit("CMakeLists.txt lists no rooms")


def room_of(path):
    return next((room for room in rooms if path.startswith(room + "/")), None)


faults = 0
for room in rooms:
    for file in sorted((top / room).rglob("*")):
        if file.suffix not in (".h", ".cpp"):
            continue
        for number, line in enumerate(file.read_text().splitlines(), 1):
            include = re.match(r'\s*#include "([^"]+)"', line)
            other = include and room_of(include.group(1))
            if other and rooms.index(other) > rooms.index(room):
                print(f"{file.relative_to(top)}:{number}: {room} can't use {other}, which comes after it")
                faults += 1
sys.exit(1 if faults else 0)
