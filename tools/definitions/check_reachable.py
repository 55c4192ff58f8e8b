#!/usr/bin/env python3
"""Names what nobody can ever get: nature doesn't have it, and no action makes it from things that one can get.

Also names actions that can never be done. Nature is content/practice/island.json, the ground and people.
"""
import pathlib
import re
import sys

import pack
from pictures import Pictures

CONTENT = pack.SCHEMA.parent / "content"
BY_THE_SERVER = {"ProgressiveCreationContextDef", "ObjectTeleporterDef"}  # nobody makes these
STANDING = ("portal.off", "guidepost")  # on islands from the start


class World:
    def __init__(self):
        source = CONTENT / "definitions"
        nodes = {node["id"]: node["age"] for _, file in pack.read_sources(source, "technology") for node in file}
        self.catalogue = pack.Catalogue(nodes, set(), Pictures(CONTENT / "art"))
        self.objects = pack.read_objects(pack.read_sources(source, "objects"), self.catalogue)
        self.actions = pack.read_actions(pack.read_sources(source, "actions"), self.catalogue)["definitions"]
        island = pack.read_island(CONTENT / "practice" / "island.json", self.catalogue)
        self.members = {}  # by category, with their ranks
        self.got = {growth["object"] for growth in island["growth"]} | set(island["animals"])
        for kind, definition in zip(self.objects["definitions_type"], self.objects["definitions"]):
            for state in definition["states"]:
                if kind in BY_THE_SERVER or kind == "HumanoidDef" or state["name"].startswith(STANDING):
                    self.got.add(state["name"])
                for tag in state.get("categories", []):
                    category, rank = self.split(tag)
                    self.members.setdefault(category, []).append((rank, state["name"]))

    @staticmethod
    def split(name):
        category, rank = re.fullmatch(r"(.+?)(?:\$(-?\d+))?", name).groups()
        return category, int(rank or -1)

    def has(self, name):
        category, least = self.split(name)
        return name in self.got or any(member in self.got for rank, member in self.members.get(category, [])
                                       if rank >= least or rank == -1)

    def possible(self, action):
        needs = [action.get(field) for field in pack.NAMES_IN_ACTIONS if field != "targets"]
        return all(self.has(name) for name in [*needs, *action.get("targets", [])] if name)

    def explore(self):
        """Does everything that can be done, until nothing new comes of it."""
        before = None
        while before != len(self.got):
            before = len(self.got)
            for action in filter(self.possible, self.actions):
                self.got.update(filter(None, [action.get("result"), action.get("remain")]))


world = World()
world.explore()
problems = [f"nobody can ever get {name}" for name in sorted(world.catalogue.states - world.got)]
problems += [f"nobody can ever do action {number}, which makes {action.get('result')}"
             for number, action in enumerate(world.actions) if not world.possible(action)]
print("\n".join(problems) or f"All {len(world.got)} things can be got, by {len(world.actions)} actions.")
sys.exit(1 if problems else 0)
