#!/usr/bin/env python3
"""Puts together the folder that a web server shows: pack.py PROGRAM ART SITE

PROGRAM holds vornelle.js and vornelle.wasm, ART the painted art. What the title needs goes into first.pack: a
list, then the files one after the other. Other pictures are in there up to their size, sounds and music only by name;
the page fetches them when they are first looked at. What everybody needs right after the title is in second.pack.

Program, pack and scripts lie in a folder named after what is in them: a browser that kept some of an older version never
mixes the two. The large ones also lie there packed, since many hosts do not do that. VORNELLE_PAGE may say the page's
address, which some programs want for the picture of a shared link.

Fonts and libraries may only go out with their licences: they stand in the fonts, and all together in credits.txt.
"""
import hashlib
import json
import os
import pathlib
import shutil
import struct
import subprocess
import sys
import tempfile

HERE = pathlib.Path(__file__).resolve().parent
FONTS = pathlib.Path("/usr/share/fonts/truetype")
LAST_FONT = "dejavu/DejaVuSans-Bold.ttf"  # for signs in players' names
FONT_FILES = ["andika/Andika-Regular.ttf", "andika/Andika-Bold.ttf", "vollkorn/Vollkorn-Black.ttf", LAST_FONT]
# Of players' names: Latin with that of Romania and Vietnam, Greek, Cyrillic. And the signs that the game writes
LETTERS = "U+0020-017F,U+0192,U+0218-021B,U+02C6,U+02DC,U+0370-03FF,U+0400-045F,U+0490-0493,U+1E9E,U+1EA0-1EF9," \
          "U+2010-2044,U+20AC,U+2116,U+2122,U+2190-21FF,U+2200-22FF,U+25A0-25FF,U+2600-27BF,U+FFFD"
FIGURES = ",".join(f"{name}.lf" for name in "zero one two three four five six seven eight nine".split())  # in titles
NIGHT = "ui/tex/dark/"  # the interface as everybody sees it first; who wants it bright fetches that
TITLE = [NIGHT + name + ".png" for name in [
    "popup", "panel_dark", "btn_green", "btn_peach", "btn_green_pressed", "btn_peach_pressed",
    "panel", "btn_brass", "btn_brass_pressed", "navbar", "panel_slot", "panel_slot_ready"]]  # for the first fight
LANGUAGES = sorted((HERE.parent / "i18n").glob("*.json"))
PAINTINGS = pathlib.Path("assets/backgrounds")
SCRIPTS = ["page.js", "tab.js", "writing.js"]
GOOGLE = "google.js"  # lies beside the program where players may sign in there
# Whose licences go out with the game: Debian's packages, and files of the sources that it is built with
SHIPPED = ["fonts-sil-andika", "fonts-vollkorn", "fonts-dejavu-core", "musescore-general-soundfont-small", "libfmt-dev",
           "libfast-float-dev", "libstb-dev", "emscripten"]
OF_SOURCES = ["libsdl2-*/debian/copyright", "libsdl2-*/src/video/yuv2rgb/LICENSE", "freetype-*/debian/copyright"]


def picture_head(data):
    """Up to the place that tells the size."""
    if data.startswith(b"\x89PNG"):
        return data[:24]
    at = 2  # a JPEG is made of segments
    while data[at + 1] not in (0xC0, 0xC1, 0xC2):
        at += 2 + struct.unpack(">H", data[at + 2:at + 4])[0]
    return data[:at + 2 + struct.unpack(">H", data[at + 2:at + 4])[0]]


def small_font(file):
    figures = [f"--glyphs={FIGURES}", "--glyph-names"] if file.startswith("vollkorn") else []
    with tempfile.NamedTemporaryFile(suffix=".ttf") as out:
        subprocess.run(["fonttools", "subset", FONTS / file, f"--unicodes={LETTERS}",
                        "--layout-features=", "--no-hinting", "--drop-tables+=Silt,FFTM", f"--output-file={out.name}",
                        "--notdef-outline",  # a box for letters that no font has
                        "--name-IDs+=13,14", "--obfuscate-names",  # with its licence, which lends altered fonts no name
                        *figures], check=True)
        font = pathlib.Path(out.name).read_bytes()
    if "licens".encode("utf-16-be") not in font:
        sys.exit(f"{file} would go out without its licence.")
    return font


def all_credits():
    """CREDITS.md, and then each licence as Debian has it."""
    files = [HERE.parent / "CREDITS.md", *(pathlib.Path("/usr/share/doc") / name / "copyright" for name in SHIPPED),
             *(next((HERE.parent / "build/sources").glob(name)) for name in OF_SOURCES)]
    return "\n\n".join(file.read_text() for file in files)


def lay_out(art, own):
    """Links to all that is painted. Of the great paintings, browsers get lighter ones, made once."""
    if own.is_symlink():  # to the painted art itself, as old builds left it
        own.unlink()
    (own / PAINTINGS).mkdir(parents=True, exist_ok=True)
    for folder in [*reversed(PAINTINGS.parents), PAINTINGS]:
        for file in sorted((art / folder).iterdir()):
            name = own / folder / file.name
            if file.suffix == ".jpg":
                lighten(file, name)
            elif file.name[0] != "." and (name.is_symlink() or not name.is_dir()):
                link(file, name)


def lighten(painting, name):
    """With half of the colours' detail, which nobody misses. The title is what everybody waits for."""
    if name.exists() and name.stat().st_mtime > painting.stat().st_mtime:
        return
    scale = "6/8" if painting.stem.startswith("title") else "8/8"
    pixels = subprocess.run(["djpeg", "-scale", scale, painting], check=True, capture_output=True).stdout
    subprocess.run(["cjpeg", "-quality", "85", "-optimize", "-outfile", name], input=pixels, check=True)


def first_files(art, own):
    """Each path as the game names it, with what the pack holds of it."""
    for file in sorted(path for path in art.rglob("*") if path.is_file() and path.name[0] != "."):
        name = file.relative_to(art).as_posix()
        data = (own / name).read_bytes()
        if file.suffix in (".png", ".jpg") and name not in TITLE:
            data = picture_head(data)
        elif file.suffix in (".ogg", ".wav"):
            data = b""
        yield "/art/" + name, data
    for language in LANGUAGES:
        yield "/i18n/" + language.name, b""
    for font in FONT_FILES:
        yield f"{FONTS}/{font}", b"" if font == LAST_FONT else small_font(font)


def second_files(art):
    for file in sorted((art / NIGHT).iterdir()):
        if NIGHT + file.name not in TITLE:
            yield f"/art/{NIGHT}{file.name}", file.read_bytes()
    yield f"{FONTS}/{LAST_FONT}", small_font(LAST_FONT)


def joined(files):
    folders = {}
    for path, data in files:
        folder, name = path.rsplit("/", 1)
        folders.setdefault(folder, []).append((name, data))
    names = [[folder, [[name, len(data)] for name, data in files]] for folder, files in folders.items()]
    listing = json.dumps(names, separators=(",", ":")).encode()
    return struct.pack("<I", len(listing)) + listing + b"".join(data for files in folders.values() for _, data in files)


def small_script(file):
    command = ["terser", file, "--compress", "--mangle"]
    if file.name == "vornelle.js":  # the other scripts know two of its names
        command += ["reserved=[Module,FS]", "--toplevel"]
    debians = os.environ | {"NODE_PATH": "/usr/share/nodejs"}
    return subprocess.run(command, env=debians, check=True, capture_output=True).stdout


def packed(data):
    """Slowly, and a twentieth smaller than by gzip."""
    with tempfile.NamedTemporaryFile() as file:
        file.write(data)
        file.flush()
        return subprocess.run(["zopfli", "--i5", "-c", file.name], check=True, capture_output=True).stdout


def link(to, name):
    name.unlink(missing_ok=True)
    name.symlink_to(to.resolve())


def files_of_version(program, art, own):
    scripts = [*(HERE / script for script in SCRIPTS), program / "vornelle.js", *program.glob(GOOGLE)]
    files = {file.name: file.read_bytes() for file in [program / "vornelle.wasm", *LANGUAGES]}
    files["first.pack"] = joined(first_files(art, own))
    files["second.pack"] = joined(second_files(art))
    files |= {f"{name}.packed": packed(data) for name, data in files.items()}
    return files | {file.name: small_script(file) for file in scripts}


def page(version, files):
    text = (HERE / "index.html").read_text()
    if GOOGLE not in files:
        text = text.replace(f'<script src="VERSION/{GOOGLE}"></script>\n', "")
    first_bytes = sum(len(files[f"{name}.packed"]) for name in ["vornelle.wasm", "first.pack", "en.json"])
    address = os.environ.get("VORNELLE_PAGE", "").rstrip("/")
    for name, value in {"FIRST_BYTES": str(first_bytes), "VERSION": version,
                        "ADDRESS": address and address + "/"}.items():
        text = text.replace(name, value)
    return text


def main(program, art, site):
    lay_out(art, site / "art")
    files = files_of_version(program, art, site / "art")
    version = hashlib.sha256(b"".join(files.values())).hexdigest()[:12]
    for old in site.glob("*/first.pack"):
        shutil.rmtree(old.parent)
    (site / version).mkdir()
    for name, data in files.items():
        (site / version / name).write_bytes(data)
    (site / "index.html").write_text(page(version, files))
    for name in ["manifest.json", "robots.txt", "worker.js"]:
        shutil.copy(HERE / name, site)
    (site / "credits.txt").write_text(all_credits())


if __name__ == "__main__":
    main(*map(pathlib.Path, sys.argv[1:]))
