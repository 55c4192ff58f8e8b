"""Finds the picture of each object, and writes the index by which the client looks it up."""
import xml.etree.ElementTree as xml

from mistakes import check_name


class Pictures:
    def __init__(self, art):
        self.known = {path.stem for path in (art / "objects").glob("*.svg")}
        rigs = art / "animals" / "rig.xml"
        self.rigs = {rig.get("name") for rig in xml.parse(rigs).iter("rig")} if rigs.exists() else set()
        self.objects = {}  # what each looks like in its first state
        self.index = xml.Element("index")

    def add(self, full_name, kind, picture, stack_picture):
        """Without a word about it, "stone.sharp" looks like stone_sharp, or else like stone."""
        if not self.known or kind == "humanoid":  # people are put together from parts
            return
        drawn = self.rigs if kind == "animal" else self.known
        name = full_name.replace(".", "_")
        object = full_name.split(".")[0]
        picture = picture or (name if name in drawn else self.objects.get(object, object))
        check_name(picture, drawn, "the picture")
        self.objects.setdefault(object, picture)
        place = dict(rig=picture) if kind == "animal" else dict(sprite=f"objects/{picture}")
        if stack_picture:
            check_name(stack_picture, drawn, "the picture")
            place["stack"] = f"objects/{stack_picture}"
        xml.SubElement(self.index, "picture", dict(object=full_name, **place))

    def write(self, path):
        xml.indent(self.index)
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_text(xml.tostring(self.index, "unicode") + "\n")
