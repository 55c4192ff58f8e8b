#!/usr/bin/env python3
"""Writes the rigs of content/art as templates, so that views and interface can use them:

    rigs.py ART_FOLDER TEMPLATE_FOLDER      person/adult becomes TEMPLATE_FOLDER/rigs/person/adult.xml

Sprites tinted with the skin or the eyes carry a marker, by which they are coloured later.
"""
import pathlib
import sys
import xml.etree.ElementTree as ElementTree

# Shown when a person is hurt.
HURTS = {"wound1": "wound", "wound2": "wound", "wound3": "wound", "wound4": "wound"}
HURTS |= {name: name for name in ("bandage_arm", "bandage_leg", "bandage_torso")}
MARKERS = {"skinColor": "PlayerSkinController", "eyeColor": "PlayerEyeController"}


def add_bones(parent, bones, rig):
    for bone in bones:
        scene_object = ElementTree.SubElement(parent, "object", name=bone.get("name"))
        scene_object.set("position", bone.get("at") + " 0")
        if bone.get("scale"):
            scene_object.set("scale", bone.get("scale") + " 1")
        if bone.get("turn"):
            scene_object.set("angles", f"0 0 {bone.get('turn')}")
        sprite = ElementTree.SubElement(scene_object, "SpriteRenderer")
        if bone.get("picture"):
            sprite.set("sprite", bone.get("picture"))
        if bone.get("name") in HURTS:
            sprite.set("sprite", "person/" + HURTS[bone.get("name")])
            scene_object.set("active", "false")
        if bone.get("order"):
            sprite.set("sortingOrder", bone.get("order"))
        if bone.get("tint"):
            sprite.set("color", rig.get(bone.get("tint")))
        if bone.get("tint") in MARKERS:
            ElementTree.SubElement(scene_object, MARKERS[bone.get("tint")])
        add_bones(scene_object, bone.findall("bone"), rig)


def rigs_in(file):
    """A rig that is like another one has its bones too, but for those that it names itself."""
    root = ElementTree.parse(file).getroot()
    for rig in root.iter("rig"):
        names = {bone.get("name") for bone in rig}
        like = root.find(f"rig[@name='{rig.get('like')}']")
        rig.extend(bone for bone in (() if like is None else like) if bone.get("name") not in names)
        yield rig


def main(art, templates):
    for file in sorted(pathlib.Path(art).glob("*/rig.xml")):
        for rig in rigs_in(file):
            template = ElementTree.Element("template")
            add_bones(template, rig.findall("bone"), rig)
            ElementTree.indent(template)
            target = pathlib.Path(templates, "rigs", file.parent.name, rig.get("name") + ".xml")
            target.parent.mkdir(parents=True, exist_ok=True)
            target.write_text(ElementTree.tostring(template, encoding="unicode") + "\n")


if __name__ == "__main__":
    if len(sys.argv) != 3:
        sys.exit(__doc__)
    main(*sys.argv[1:])
