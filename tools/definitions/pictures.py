"""Knows which pictures are drawn, so that no object goes without one."""
import re

from mistakes import Mistake


class Pictures:
    def __init__(self, art):
        self.known = set()
        for path in (art / "objects").glob("*.svg"):
            also = re.search(r'data-also="([^"]*)"', path.read_text())
            self.known.update([path.stem, *(also[1].split() if also else [])])

    def check(self, name):
        """The state "lit" of a torch looks like torch_lit, or else like torch."""
        if self.known and name not in self.known:
            raise Mistake(f"there is no picture content/art/objects/{name}.svg")
