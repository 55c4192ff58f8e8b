"""How the packer tells people what is wrong, and where."""
import difflib


class Mistake(Exception):
    pass


def check_name(name, known, what):
    if name in known:
        return
    near = difflib.get_close_matches(str(name), [str(k) for k in known], 3, 0.5)
    raise Mistake(f"{what} '{name}' is unknown" + (f"; did you mean {' or '.join(near)}?" if near else ""))


def with_place(place, call):
    try:
        return call()
    except Mistake as mistake:
        raise SystemExit(f"{place}: {mistake}")
