"""Reads and writes the kind of PNG that the atlas needs: eight bits a channel, red green blue and alpha."""
import json
import struct
import zlib

SIGNATURE = b"\x89PNG\r\n\x1a\n"


class Image:
    """Rows of pixels, and where they lay in the picture that they were cut from."""

    def __init__(self, rows, left=0, top=0, full_size=None):
        self.rows = rows
        self.width, self.height = len(rows[0]) // 4, len(rows)
        self.left, self.top = left, top
        self.full_size = full_size or (self.width, self.height)

    def packed(self):
        head = json.dumps([self.width, self.left, self.top, self.full_size]).encode()
        return head + b"\n" + zlib.compress(b"".join(self.rows), 1)

    @staticmethod
    def unpacked(data):
        head, body = data.split(b"\n", 1)
        width, left, top, full_size = json.loads(head)
        pixels, stride = zlib.decompress(body), width * 4
        return Image([pixels[i : i + stride] for i in range(0, len(pixels), stride)], left, top, full_size)


class Canvas:
    """A transparent page. Only as many rows are written as are in use."""

    def __init__(self, width, height):
        self.width = width
        self.rows = [bytearray(width * 4) for _ in range(height)]
        self.used = 0

    def paste(self, image, x, y):
        for row, pixels in enumerate(image.rows, y):
            self.rows[row][x * 4 : x * 4 + len(pixels)] = pixels
        self.used = max(self.used, y + image.height)

    def encoded(self):
        height = min(len(self.rows), (self.used + 7) // 4 * 4)
        raw = b"".join(b"\0" + row for row in self.rows[:height])
        header = struct.pack(">IIBBBBB", self.width, height, 8, 6, 0, 0, 0)
        return SIGNATURE + chunk(b"IHDR", header) + chunk(b"IDAT", zlib.compress(raw, 6)) + chunk(b"IEND", b"")


def chunk(kind, data):
    return struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))


def decode(data):
    if not data.startswith(SIGNATURE):
        raise ValueError("not a PNG")
    position, packed = 8, b""
    while position < len(data):
        length, kind = struct.unpack_from(">I4s", data, position)
        body = data[position + 8 : position + 8 + length]
        if kind == b"IHDR":
            width, height, depth, colours, _, _, interlaced = struct.unpack(">IIBBBBB", body)
            if depth != 8 or colours not in (2, 6) or interlaced:
                raise ValueError("only plain colour pictures with eight bits a channel are read")
            size = 4 if colours == 6 else 3  # bytes a pixel; fully opaque pictures come without alpha
        elif kind == b"IDAT":
            packed += body
        position += length + 12
    raw, stride = zlib.decompress(packed), width * size
    rows, above = [], bytearray(stride)
    for y in range(height):
        start = y * (stride + 1)
        above = unfiltered(raw[start], bytearray(raw[start + 1 : start + 1 + stride]), above, size)
        rows.append(bytes(above) if size == 4 else with_alpha(above))
    return Image(rows)


def with_alpha(row):
    wide = bytearray(b"\xff" * (len(row) // 3 * 4))
    for channel in range(3):
        wide[channel::4] = row[channel::3]
    return bytes(wide)


def unfiltered(kind, row, above, size):
    """Each row was stored as the difference to a guess from the pixels to the left and above."""
    if kind == 1:
        for i in range(size, len(row)):
            row[i] = (row[i] + row[i - size]) & 255
    elif kind == 2:
        for i, up in enumerate(above):
            row[i] = (row[i] + up) & 255
    elif kind == 3:
        for i, up in enumerate(above):
            row[i] = (row[i] + (((row[i - size] if i >= size else 0) + up) >> 1)) & 255
    elif kind == 4:
        for i, up in enumerate(above):
            left, corner = (row[i - size], above[i - size]) if i >= size else (0, 0)
            to_left, to_up, to_corner = abs(up - corner), abs(left - corner), abs(left + up - 2 * corner)
            guess = left if to_left <= to_up and to_left <= to_corner else up if to_up <= to_corner else corner
            row[i] = (row[i] + guess) & 255
    return row


def trimmed(image):
    """Without the empty rim. Whoever draws nothing at all gets one transparent pixel."""
    alphas = [row[3::4] for row in image.rows]
    filled = [y for y, alpha in enumerate(alphas) if any(alpha)]
    if not filled:
        return Image([bytes(4)], 0, 0, image.full_size)
    top, bottom = filled[0], filled[-1] + 1
    left = min(len(alpha) - len(alpha.lstrip(b"\0")) for alpha in alphas[top:bottom])
    right = max(len(alpha.rstrip(b"\0")) for alpha in alphas[top:bottom])
    rows = [row[left * 4 : right * 4] for row in image.rows[top:bottom]]
    return Image(rows, left, top, image.full_size)
