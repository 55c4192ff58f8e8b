#!/usr/bin/env python3
"""Names every text of the interface, and everything in the world, that content/texts doesn't translate into Chinese.

Players would see nothing in its place. Run it from anywhere; the exit code is 1 when something is missing.
"""
import pathlib
import re
import sys
import xml.etree.ElementTree as xml

ROOT = pathlib.Path(__file__).resolve().parent.parent
LITERAL = r'"(?:[^"\\]|\\.)*"'


def known_terms():
    terms = set()
    for path in sorted((ROOT / "content/texts").glob("*.xml")):
        root = xml.parse(path).getroot()
        for family in root.iter("family") if root.get("language") == "zh" else []:
            terms.update(f"{family.get('name')}/{term.get('key')}" for term in family if term.text)
    return terms


def argument(code, start):
    """From after the opening bracket to the closing one; brackets in texts don't count."""
    depth = 1
    for token in re.finditer(rf"{LITERAL}|[()]", code[start:]):
        depth += {"(": 1, ")": -1}.get(token[0], 0)
        if depth == 0:
            return code[start:start + token.start()]
    return ""


def texts_in_code():
    """What stands in a call of ui() and its like, also when it is one of several: ui(many ? "Stones" : "Stone")."""
    for path in sorted((ROOT / "client").rglob("*.[ch]*")):
        code = path.read_text()
        for call in re.finditer(r"\b(ui|lineage|tutorial)\(", code):
            for literals in re.finditer(rf"(?:{LITERAL}\s*)+", argument(code, call.end())):
                text = "".join(eval(literal) for literal in re.findall(LITERAL, literals[0]))
                line = code.count("\n", 0, call.start()) + 1
                if text:
                    yield f"{call[1]}/{text}", f"{path.relative_to(ROOT)}:{line}"


def texts_in_content():
    """<Text term="Food"/> in scenes and templates."""
    for folder in ("scenes", "templates"):
        for path in sorted((ROOT / "content" / folder).rglob("*.xml")):
            for element in xml.parse(path).iter():
                if term := element.get("term"):
                    yield f"ui/{term}", path.relative_to(ROOT)


def objects():
    for path in sorted((ROOT / "content/definitions/objects").rglob("*.json")):
        for line, text in enumerate(path.read_text().splitlines(), 1):
            if name := re.match(r'  "(\w+)": \{', text):
                yield f"objects/{name[1]}", f"{path.relative_to(ROOT)}:{line}"


def named_records():
    """Technologies, missions and blessings. The latter two also tell what they are about."""
    for file, family, key in (("technology", "tech", "id"), ("missions", "mission", "name"),
                              ("blessings", "blessing", "name")):
        path = ROOT / f"content/definitions/{file}.json"
        for line, text in enumerate(path.read_text().splitlines(), 1):
            if name := re.search(rf'"{key}": "(\w+)"', text):
                for part in ("",) if family == "tech" else ("", "#description"):
                    yield f"{family}/{name[1]}{part}", f"{path.relative_to(ROOT)}:{line}"


def named_by_server():
    """What its shop says of a product."""
    path = ROOT / "content/practice/head.json"
    for line, text in enumerate(path.read_text().splitlines(), 1):
        for term in re.findall(r"\bui/\w+", text):
            yield term, f"{path.relative_to(ROOT)}:{line}"


known = known_terms()
used = [*texts_in_code(), *texts_in_content(), *objects(), *named_records(), *named_by_server()]
missing = [f"{place}: {term}" for term, place in used if term not in known]
print("\n".join(missing) or "All texts are translated.")
sys.exit(1 if missing else 0)
