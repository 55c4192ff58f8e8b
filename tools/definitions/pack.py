#!/usr/bin/env python3
"""Compiles content/definitions, which people edit, into the packaged form that the client and the server read.

    pack.py content/definitions build/definitions

content/definitions/README.md describes the form. A mistake ends the run with its file, its place and what is known.
"""
import json
import pathlib
import re
import subprocess
import sys
import tempfile

from clips import Clips
from mistakes import Mistake, check_name, with_place
from pictures import Pictures

SCHEMA = pathlib.Path(__file__).resolve().parents[2] / "schema"

# What is packaged from which files, and as which message.
FILES = {
    "objects": ("objectDefintions", "zell_objdef_ObjectDefinitions"),
    "actions": ("actionDefinitions", "zell_action_ActionDefinitions"),
    "technology": ("techNodeDefinitions", "zell_tech_TechNodeDefinitions"),
    "missions": ("missionDefinitions", "zell_mission_MissionDefinitions"),
    "blessings": ("blessingDefinitions", "zell_blessing_BlessingDefinitions"),
    "skills": ("skillProducts", "SkillsAndProducts"),
}

# The kinds of objects: their table, and what holds for most of them.
KINDS = {
    "object": ("GenericObject", dict(holdable=True, stack_holdable=True, containable=True, removable_from_body=True,
                                     unit_volume=1, unit_weight=1, max_count_in_stack=1, curr_count_in_stack=1,
                                     max_count_as_source=1)),
    "standing": ("GenericObject", dict(unit_volume=1, unit_weight=1, max_count_in_stack=1, curr_count_in_stack=1,
                                       max_count_as_source=1)),
    "container": ("GenericContainer", dict(holdable=True, containable=True, allow_deposit=True, allow_withdraw=True,
                                           removable_from_body=True, unit_volume=1, unit_weight=1,
                                           allowed_contained_types=["item"])),
    "heat_station": ("GenericHeatStation", {}),
    "fluid": ("GenericFluid", dict(containable=True, contained_type="liquid", unit_weight=1)),
    "holder": ("GenericHolder", dict(holdable=True, containable=True, unit_volume=1, unit_weight=1)),
    "humanoid": ("Humanoid", {}),
    "animal": ("Animal", dict(unit_volume=1, unit_weight=1)),
    "tribe_accessor": ("TribeAccessor", {}),
    "teleporter": ("ObjectTeleporter", {}),
    "creation_site": ("ProgressiveCreationContext", {}),
}

# People write the units that players see.
VOLUMES = {"unit_volume", "max_allowed_unit_vol", "max_contained_volume"}
WEIGHTS = {"unit_weight", "max_contained_weight"}
FLUID_SCALES = {"unit_weight": 10, "food_value": 0.01, "food_heat": 0.01}  # written for one unit of volume

# What one can do: the table of the action, and the keyword that picks the variant.
VERBS = {
    "convert": ("UseHandToolConvertObject", ""),
    "hunt": ("UseHandToolConvertObject", "ToolHunt"),
    "convert_with_two_tools": ("UseDualToolConvertObject", ""),
    "combine": ("UseHandToolCombineObject", ""),
    "feed": ("UseHandToolCombineObject", "Feed"),
    "hunt_with": ("UseHandToolCombineObject", "Hunting"),
    "fill": ("ConvertAndCollectObject", ""),
    "hunt_and_get": ("ConvertAndCollectObject", "HuntThenGet"),
    "collect": ("UseHandToolCollectObject", "HandCollect"),
    "harvest": ("UseHandToolCollectObject", "ToolHarvest"),
    "collect_part": ("UseHandToolCollectObject", "CollectPartial"),
    "harvest_part": ("UseHandToolCollectObject", "HarvestPartial"),
    "split": ("UseHandToolDecomposeObject", "ForceSplit"),
    "take_apart": ("UseHandToolDecomposeObject", ""),
    "cut_up": ("UseHandToolDecomposeObject", ""),
    "mix": ("UseHandToolCombineMultiple", ""),
    "dye": ("UseHandToolCombineMultiple", "ColorObject"),
    "heat": ("DepositAndHeatUpOverTime", ""),
    "light": ("DepositAndHeatUpOverTime", "DepositHeldHeatSource"),
    "use_on_ground": ("UseHandToolAgainstBiome", ""),
    "pour_on_ground": ("UseHandToolAgainstBiome", "BiomePour"),
    "fetch_from_ground": ("FetchObjectFromBiome", ""),
    "cools_down": ("HintOnlyCoolDownOverTime", ""),
    "changes_with_time": ("HintOnlyOnTimeElapsed", ""),
    "changes_when_full": ("HintOnlyOnVolumeExceed", ""),
    "animal_does": ("HintOnlyLuaTriggered", ""),
    "flows_from": ("HintOnlyCollectFromOther", ""),
}
ACTION_DEFAULTS = dict(cost=1.0, range=1, result_in_stack=1, hint_result=True, hint_remain=True, part1_count=1,
                       part2_count=1)


def read_schema():
    """The fields of each table with their types, and the members of each enumeration."""
    tables, enums = {}, {}
    for path in sorted(SCHEMA.glob("*.fbs")):
        text = re.sub(r"//.*", "", path.read_text())
        for kind, name, body in re.findall(r"\b(table|struct|enum)\s+(\w+)[^{]*\{([^}]*)\}", text):
            if kind == "enum":
                enums[name] = re.findall(r"(\w+)\s*(?:=\s*\d+)?\s*(?:,|$)", body.strip())
            else:
                tables[name] = {field: type for field, type in re.findall(r"(\w+)\s*:\s*([\w.\[\]]+)", body)}
    return tables, enums


TABLES, ENUMS = read_schema()


def check_fields(record, table):
    """Every field has to be one of the table, and a name has to stand where the schema has names."""
    for field, value in record.items():
        check_name(field, TABLES[table], "the field")
        type = TABLES[table][field].strip("[]").split(".")[-1]
        for one in value if isinstance(value, list) else [value]:
            if type in ENUMS:
                check_name(one, ENUMS[type], f"in {field}, the value")
            elif type in TABLES and isinstance(one, dict):
                check_fields(one, type)
            elif type == "string" and not isinstance(one, str):
                raise Mistake(f"{field} wants a text, not {one}")


def read_json(path):
    """JSON in which // begins a comment and a name may not come twice."""
    def unique(pairs):
        names = [name for name, _ in pairs]
        for name in names:
            if names.count(name) > 1:
                raise Mistake(f"'{name}' stands there twice")
        return dict(pairs)

    text = re.sub(r'("(?:\\.|[^"\\\n])*")|//[^\n]*', lambda match: match[1] or "", path.read_text())
    try:
        return json.loads(text, object_pairs_hook=unique)
    except json.JSONDecodeError as error:
        raise Mistake(f"line {error.lineno}: {error.msg}")


def scale(kind, field, value):
    if kind == "fluid" and field in FLUID_SCALES:
        factor = FLUID_SCALES[field]
    else:
        factor = 100 if field in VOLUMES else 1000 if field in WEIGHTS else 1
    if factor == 1:
        return value
    return round(value * factor) if factor > 1 else value * factor


def read_object(name, source, catalogue):
    source = dict(source)
    kind = source.pop("kind", "object")
    check_name(kind, KINDS, "the kind")
    table, defaults = KINDS[kind]
    layer = source.pop("layer", "object")
    more = source.pop("states", {})
    if kind not in ("humanoid", "animal"):  # those are put together from parts
        catalogue.pictures.check(name)

    states = []
    for state, changes in [(None, {})] + list(more.items()):
        full_name = f"{name}.{state}" if state else name
        fields = {**defaults, **source, **changes}
        if node := fields.get("tech_node_id"):
            check_name(node, catalogue.nodes, "the technology")
            fields.update(tech_age=catalogue.nodes[node], show_tech=fields.get("show_tech", True))
        for bonus in ("worn_bonus", "held_bonus", "food_bonus") if catalogue.blessings else ():
            for blessing in fields.get(bonus, []):
                check_name(blessing, catalogue.blessings, f"in {bonus}, the blessing")
        check_fields(fields, table + "State")
        fields = {field: scale(kind, field, value) for field, value in fields.items()}
        if "curr_count_as_source" in TABLES[table + "State"]:
            fields.setdefault("curr_count_as_source", fields.get("max_count_as_source", 0))
        fields["name"] = full_name
        fields["show_state"] = changes.get("show_state", full_name) if state else source.get("show_state", full_name)
        states.append({**{"tech_age": "stone_age_1", "show_steps": True}, **fields})
    return table + "Def", dict(name=name, layer=layer, states=states)


def read_action(source):
    action = {**source}
    verb = action.pop("do", None)
    check_name(verb, VERBS, "the verb")
    table, keyword = VERBS[verb]
    if table == "UseHandToolCollectObject" and ("remain" in action or "result_env" in action):
        table = "UseHandToolDecomposeObject"
    if "ingredients" in action:
        ingredients = action.pop("ingredients")
        action["targets"], action["target_counts"] = list(ingredients), list(ingredients.values())
    if verb == "take_apart":
        action.setdefault("type", "disassemble")
    if keyword:
        action["name"] = keyword
    for field, value in ACTION_DEFAULTS.items():
        if field in TABLES[table]:
            action.setdefault(field, value)
    check_fields(action, table)
    return table, action


NAMES_IN_ACTIONS = ("tool", "tool_primary", "tool_secondary", "part1", "part2", "target", "targets", "target_env",
                    "source", "result_env")
NAMES_IN_OBJECTS = ("allowed_containers", "allowed_contained_objects", "allowed_held_types",
                    "allowed_holding_playables")


class Catalogue:
    """All names that definitions can refer to, to find those that nothing has."""

    def __init__(self, nodes, blessings, pictures):
        self.states, self.categories = set(), set()
        self.nodes = nodes  # the age of each technology
        self.blessings = blessings
        self.pictures = pictures

    def add(self, definition):
        for state in definition["states"]:
            self.states.add(state["name"])
            self.categories.update(re.sub(r"(?<=.)\$-?\d+$", "", tag) for tag in state.get("categories", []))

    def check(self, record, fields, results=()):
        for field in fields:
            names = record.get(field, [])
            for name in [names] if isinstance(names, str) else names:
                check_name(re.sub(r"(?<=.)\$-?\d+$", "", name), self.states | self.categories, f"in {field}, the name")
        for field in results:
            if record.get(field):
                check_name(record[field], self.states, f"in {field}, the object")


def read_objects(sources, catalogue):
    types, definitions, places = [], [], []
    for path, source in sources:
        for name, fields in source.items():
            table, definition = with_place(f"{path.name}, {name}", lambda: read_object(name, fields, catalogue))
            types.append(table)
            definitions.append(definition)
            places.append(f"{path.name}, {name}")
            catalogue.add(definition)
    for name in sorted(catalogue.categories & catalogue.states):
        raise SystemExit(f"'{name}' is both an object and a category, so nobody can tell which is meant")
    for place, definition in zip(places, definitions):
        for state in definition["states"]:
            with_place(place, lambda: catalogue.check(state, NAMES_IN_OBJECTS, ["show_state"]))
    return dict(definitions_type=types, definitions=definitions)


def add_sound(action, table, by_skill, clips):
    """What people do can be heard."""
    if "sound" not in TABLES[table] or not by_skill:
        return
    action.setdefault("sound", by_skill.get(action.get("skill"), ""))
    if not action["sound"]:
        raise Mistake("it needs a skill that has a sound in sounds.json, or a sound of its own")
    clips.check(action["sound"])


def read_actions(sources, catalogue, sounds=None, clips=None):
    types, definitions = [], []
    for path, source in sources:
        for number, fields in enumerate(source, 1):
            place = f"{path.name}, action {number} ({fields.get('do')} {fields.get('result', '')})"
            table, action = with_place(place, lambda: read_action(fields))
            with_place(place, lambda: catalogue.check(action, NAMES_IN_ACTIONS, ["result", "remain"]))
            with_place(place, lambda: add_sound(action, table, sounds, clips))
            types.append(table)
            definitions.append(action)
    return dict(definitions_type=types, definitions=definitions)


def read_skills(sources, actions):
    """What trains a skill is told by the actions."""
    products = {}
    for action in actions["definitions"]:
        if action.get("skill") and action.get("result"):
            of_skill = products.setdefault(action["skill"], [])
            if action["result"] not in of_skill:
                of_skill.append(action["result"])
    message = read_list(sources, "SkillsAndProducts")
    return dict(skills=[dict(skill=skill, products=names) for skill, names in products.items()], **message)


def read_missions(sources, catalogue):
    message = read_list(sources, "MissionDefinitions")
    for mission in message["definitions"]:
        for goal in mission["goal"]:
            with_place(f"{sources[0][0].name}, {mission['name']}", lambda: catalogue.check(goal, [], ["target"]))
    return message


def read_island(path, catalogue):
    """What the practice server lays out; plain JSON is enough for it."""
    def check():
        island = read_json(path)
        for growth in island["growth"]:
            check_name(growth["object"], catalogue.states, "the object")
            for biome in growth["biomes"]:
                check_name(biome, ENUMS["BiomeId"], "the biome")
        for name in island["soft"]:
            check_name(name, catalogue.states | {state.split(".")[0] for state in catalogue.states}, "the object")
        for names in ("animals", "biting", "camp", "built", "dyes"):
            for name in island[names]:
                check_name(name, catalogue.states, f"in {names}, the object")
        for name in island["companions"].values():
            check_name(name, catalogue.states, "in companions, the object")
        for biome in island["warmth"]:
            check_name(biome, ENUMS["BiomeId"], "in warmth, the biome")
        check_name(island["age"], ENUMS["ETechAge"], "the age")
        return island
    return with_place(path.name, check)


def read_list(sources, table):
    """Everything else is written as the schema has it: a list of records, or the fields of the message."""
    message = {}
    for path, source in sources:
        if isinstance(source, list):
            message.setdefault("definitions", []).extend(source)
        else:
            message.update(source)
    with_place(sources[0][0].name, lambda: check_fields(message, table))
    return message


def pack(message, type, target):
    """The compiler of the schema writes the bytes."""
    with tempfile.TemporaryDirectory() as folder:
        source = pathlib.Path(folder) / (target.stem + ".json")
        source.write_text(json.dumps(dict(msg_type=type, msg=message), indent=1))
        done = subprocess.run(["flatc", "--binary", "-o", folder, SCHEMA / "Messages.fbs", source],
                              capture_output=True, text=True)
        if done.returncode:
            raise SystemExit(f"{target.stem}: {done.stdout}{done.stderr}")
        target.parent.mkdir(parents=True, exist_ok=True)
        target.write_bytes(source.with_suffix(".bin").read_bytes())


def read_sources(folder, topic):
    paths = sorted(folder.glob(f"{topic}.json")) + sorted(folder.glob(f"{topic}/**/*.json"))
    return [(path, with_place(path.name, lambda: read_json(path))) for path in paths]


def main(source, target):
    sources = {topic: files for topic in FILES if (files := read_sources(source, topic))}
    messages = {topic: read_list(sources[topic], FILES[topic][1].split("_")[-1])
                for topic in ("technology", "blessings") if topic in sources}
    blessings = messages.get("blessings", {}).get("definitions", [])
    for blessing in blessings:
        blessing.setdefault("value3f", dict(x=0, y=0, z=0))  # the client wants it always
    nodes = {node["id"]: node["age"] for node in messages.get("technology", {}).get("definitions", [])}
    catalogue = Catalogue(nodes, {blessing["name"] for blessing in blessings}, Pictures(source.parent / "art"))
    messages["objects"] = read_objects(sources["objects"], catalogue)
    if "actions" in sources:
        sounds = dict(pair for _, file in read_sources(source, "sounds") for pair in file.items())
        messages["actions"] = read_actions(sources["actions"], catalogue, sounds, Clips(source.parent / "sounds"))
    if "missions" in sources:
        messages["missions"] = read_missions(sources["missions"], catalogue)
    if "skills" in sources:
        messages["skills"] = read_skills(sources["skills"], messages["actions"])

    for topic, message in messages.items():
        name, type = FILES[topic]
        pack(message, type, target / "Flatbuffer" / f"{name}.bin")
    island = source.parent / "practice" / "island.json"
    if island.exists():
        (target / "practice").mkdir(exist_ok=True)
        (target / "practice" / island.name).write_text(json.dumps(read_island(island, catalogue), indent=1))


if __name__ == "__main__":
    main(pathlib.Path(sys.argv[1]), pathlib.Path(sys.argv[2]))
