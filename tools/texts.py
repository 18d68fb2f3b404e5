#!/usr/bin/env python3
"""Compares the catalogues in i18n/ with the texts for players that stand in the sources.

    tools/texts.py            what each catalogue lacks, and where that stands, and what it has too much
    tools/texts.py en         the same for one language
    tools/texts.py --list     every text and its places, as JSON
    tools/texts.py --tidy     catalogues in the order of the sources, without what no source says any more

No text can be missed: the compiler itself tells where a literal becomes one. With LIST_TEXTS defined, the
constructors in words/text.h are marked as deprecated, and each warning names a literal's place and length.
"""
import json
import os
import pathlib
import re
import subprocess
import sys

ROOT = pathlib.Path(__file__).resolve().parent.parent
BUILD = ROOT / "build/texts"
LANGUAGES = ["en", "es", "pt", "de", "ru"]
# What ccache has kept may name the file from another folder.
WARNING = re.compile(r"^.*/((?:src|apps)/.+?):(\d+):(\d+): warning: .*\[with .*N = (\d+)\D.* is deprecated", re.M)
TOKEN = re.compile(
    rb"""(?P<space>\s+|//[^\n]*|/\*.*?\*/)|"(?P<text>(?:[^"\\\n]|\\.)*)"|(?P<letter>'(?:\\[^']+|[^'\\])')
       |(?P<open>[(\[{])|(?P<close>[)\]}])|(?P<other>[^\s"'()\[\]{}/]+|.)""", re.S | re.X)
PAST_TEXT = re.compile(r'\b(?:translate\(|Line ?\{)"')  # a literal that never becomes a Text
PICTURE = re.compile(r"[a-z]+(?:_[a-z0-9]+)+")  # its name may stand in the same call and be as long as the text
ESCAPES = {"n": "\n", "t": "\t", '"': '"', "\\": "\\", "'": "'", "?": "?"}


def warnings():
    """Builds anew, since only what is compiled warns. What has not changed comes from ccache, warnings and all."""
    configure = ["cmake", "--fresh", "--preset", "release", "-B", BUILD, "-DCMAKE_BUILD_TYPE=",
                 "-DCMAKE_CXX_FLAGS=-O0 -DLIST_TEXTS -fdiagnostics-column-unit=byte"]
    build = ["cmake", "--build", BUILD, "--clean-first", "--target", "vornelle", "server", "site"]
    subprocess.run(configure, cwd=ROOT, check=True, stdout=subprocess.DEVNULL)
    done = subprocess.run(build, capture_output=True, text=True, env=os.environ | {"LC_ALL": "C"})
    if done.returncode:
        sys.exit(done.stdout)
    return WARNING.findall(done.stdout)


class Source:
    """A file's literals and brackets, to find the text that a warning speaks of."""

    def __init__(self, file):
        self.code = file.read_bytes()
        self.lines = [0]
        for line in self.code.splitlines(keepends=True):
            self.lines.append(self.lines[-1] + len(line))
        self.partners = {}  # of brackets, in both directions
        self.literals = []  # (begin, brackets around it, text); neighbours are one text
        opened = []
        joins = False
        for token in TOKEN.finditer(self.code):
            begin, kind = token.start(), token.lastgroup
            if kind == "text":
                if not joins:
                    self.literals.append((begin, len(opened), ""))
                self.literals[-1] = (*self.literals[-1][:2], self.literals[-1][2] + unescaped(token["text"]))
            elif kind == "open":
                opened.append(begin)
            elif kind == "close" and opened:
                self.partners[begin] = opened.pop()
                self.partners[self.partners[begin]] = begin
            if kind != "space":
                joins = kind == "text"

    def texts(self, line, column, length):
        """A warning stands at the literal, at a bracket of the call around it, or where its expression ends."""
        at = self.lines[line - 1] + column - 1
        first, last = sorted((at, self.partners.get(at, at)))
        fitting = [literal for literal in self.literals if literal[0] <= last and len(literal[2].encode()) == length]
        within = [literal for literal in fitting if first <= literal[0]] or fitting[-1:]
        depth = min((literal[1] for literal in within), default=0)
        found = [text for _, its_depth, text in within if its_depth == depth]
        return [text for text in found if not PICTURE.fullmatch(text)] if len(found) > 1 else found


def unescaped(raw):
    def character(match):
        code = match[1]
        return chr(int(code[1:], 16)) if code[0] in "uUx" else ESCAPES[code]
    return re.sub(r"\\(u[0-9A-Fa-f]{4}|U[0-9A-Fa-f]{8}|x[0-9A-Fa-f]+|.)", character, raw.decode())


def texts():
    """Each French text with the places where it stands."""
    for file in (ROOT / "src").rglob("*.cpp"):
        if PAST_TEXT.search(file.read_text()):
            sys.exit(f"{file}: a literal goes to players without becoming a Text first")
    places = {(file, int(line), int(column), int(size) - 1) for file, line, column, size in warnings()}
    sources = {}
    found = {}
    for file, line, column, size in sorted(places):
        if file not in sources:
            sources[file] = Source(ROOT / file)
        here = sources[file].texts(line, column, size)
        if not here:
            sys.exit(f"{file}:{line}:{column}: there should be a text of {size} bytes")
        for text in filter(None, here):  # an empty one needs no words
            found.setdefault(text, set()).add(f"{file}:{line}")
    return {text: sorted(found[text]) for text in found}


def read_catalogue(language):
    file = ROOT / f"i18n/{language}.json"
    return json.loads(file.read_text()) if file.exists() else {}


def tidy(sources):
    for language in LANGUAGES:
        catalogue = read_catalogue(language)
        kept = {text: catalogue[text] for text in sources if text in catalogue}
        (ROOT / f"i18n/{language}.json").write_text(json.dumps(kept, ensure_ascii=False, indent=1) + "\n")


def compare(sources, language):
    """Prints what differs and returns whether nothing does."""
    catalogue = read_catalogue(language)
    lacking = [text for text in sources if text not in catalogue]
    surplus = [text for text in catalogue if text not in sources]
    print(f"{language}: {len(sources)} texts, {len(lacking)} lacking, {len(surplus)} too many")
    for text in lacking:
        print(f"  lacks {json.dumps(text, ensure_ascii=False)}  {sources[text][0]}")
    for text in surplus:
        print(f"  has   {json.dumps(text, ensure_ascii=False)}")
    return not lacking and not surplus


def main(arguments):
    if arguments not in (["--list"], ["--tidy"]) and not set(arguments) <= set(LANGUAGES):
        print(__doc__)
        return 0 if arguments == ["--help"] else 2
    sources = texts()
    if arguments == ["--list"]:
        return print(json.dumps(sources, ensure_ascii=False, indent=1))
    if arguments == ["--tidy"]:
        return tidy(sources)
    complete = [compare(sources, language) for language in arguments or LANGUAGES]
    return 0 if all(complete) else 1


if __name__ == "__main__":
    sys.exit(main(sys.argv[1:]))
