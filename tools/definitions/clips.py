"""Knows which sounds there are, so that no action names one that is missing."""
import importlib.util

from mistakes import check_name


class Clips:
    def __init__(self, folder):
        self.known = {path.stem for path in folder.glob("*.*") if path.suffix in (".ogg", ".wav")}  # recordings
        if (folder / "sounds.py").exists():
            spec = importlib.util.spec_from_file_location("sounds", folder / "sounds.py")
            sounds = importlib.util.module_from_spec(spec)
            spec.loader.exec_module(sounds)
            self.known.update(sounds.SOUNDS)
        self.known.update(name.removesuffix("_1") for name in list(self.known))  # any of its variants

    def check(self, name):
        if self.known:
            check_name(name, self.known, "the sound")
