#!/usr/bin/env python3
"""Names each registered component that nothing puts anywhere: no scene, no template and no Add<...>() in the code.

A player never meets it. The exit code is 1 when there is any.
"""
import pathlib
import re
import sys
import xml.etree.ElementTree as xml

ROOT = pathlib.Path(__file__).resolve().parent.parent
CODE = [path.read_text() for folder in ("engine", "client", "practice") for path in (ROOT / folder).rglob("*.[ch]*")]


def names_in(pattern):
    """The last part of each name in the angle brackets: Register<engine::Image, Text> gives Image and Text."""
    for code in CODE:
        for names in re.findall(pattern + r"<([\w:,\s]+)>\(", code):
            yield from (name.strip().split("::")[-1] for name in names.split(","))


registered = set(names_in(r"ComponentType::Register"))
placed = {element.tag for folder in ("scenes", "templates") for path in (ROOT / "content" / folder).rglob("*.xml")
          for element in xml.parse(path).iter()}
placed |= set(names_in(r"\bAdd"))
placed |= set(re.findall(r"\w+", (ROOT / "tools/atlas/rigs.py").read_text()))  # it writes templates

faults = [f"{name}: nothing puts this component anywhere" for name in sorted(registered - placed)]
print("\n".join(faults) or "All components have a place.")
sys.exit(1 if faults else 0)
