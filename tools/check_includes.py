#!/usr/bin/env python3
"""Names what a source file uses without including it, directly or through its headers.

Files compile together, so one may live off what its neighbour includes, until somebody moves them apart. To compile
each alone would take minutes; this reads them in a second. It knows types, constants, globals and free functions of
src/ by the form in which clang-format leaves them.
"""
import collections
import functools
import pathlib
import re
import sys

SOURCE = pathlib.Path(__file__).parent.parent / 'src'
NO_CODE = re.compile(r'//[^\n]*|^#define (?:.*\\\n)*.*|"(?:\\.|[^"\\\n])*"|\'(?:\\.|[^\'\\])\'|^#include.*', re.M)
INCLUDE = re.compile(r'^#include "([^"]+)"', re.M)
TYPE = re.compile(r'^(?:template <([^\n]*)>\n)?(?:class|struct|enum(?: class)?) (\w+)(?: final)?(?: : ([^{;]*))?'
                  r'\s*\{([^\n]*\};|.*?^\})', re.M | re.S)
GLOBAL = re.compile(r'^(?:using (\w+) =|(?:extern|inline|constexpr) [^(;=]*?(\w+)(?:\[\w*\])?(?: =|\{|;))', re.M)
FUNCTION = re.compile(r'^(?!using|return|struct|class|enum)[A-Za-z][\w:<>,*& ]*[ *&]([a-z]\w*)\(', re.M)
DECLARED = re.compile(r'(?<!\breturn )(?<!\belse )(?<!\bcase )(?:(?<=\w )|(?<=[\w>][&*>] )|(?<=, )(?=\w+\{\}))(\w+)\b')
ENUMERATION = re.compile(r'\b(?:enum\b[^;{]*\{|(?:ENUM|FIELDS)\()([^})]*)')
BINDING = re.compile(r'&? \[([\w, ]+)\]')
CALL = re.compile(r'(?<![\w.>:~])([a-z]\w*)\(')
NAME = re.compile(r'(?<![\w.:])([A-Z]\w*|[gk]_?[A-Z]\w*|mx\w+)\b')


class File:
    def __init__(self, text):
        self.includes = INCLUDE.findall(text)
        self.code = NO_CODE.sub('', text)
        lists = ENUMERATION.findall(self.code) + BINDING.findall(self.code)
        self.declared = set(DECLARED.findall(self.code)) | set(re.findall(r'\w+', ' '.join(lists)))
        self.types = {name: (f'{defaults} {bases}', body) for defaults, name, bases, body in TYPE.findall(self.code)}
        self.globals = set(self.types) | {name for found in GLOBAL.findall(self.code) for name in found if name}
        self.functions = set(FUNCTION.findall(self.code))


# A room includes only those of less height.
HEIGHT = {'engine': 0, 'gamebase': 1, 'gamecore': 2, 'practice': 3, 'gamelogic': 3.5, 'gamemain': 4}


def can_include(path, other):
    room, below = path.split('/')[0], other.split('/')[0]
    return room == below or int(HEIGHT[below]) < HEIGHT[room] // 1


files = {str(path.relative_to(SOURCE)): File(path.read_text())
         for path in sorted(SOURCE.rglob('*')) if path.suffix in ('.h', '.cpp')}
types = {name: found for file in files.values() for name, found in file.types.items()}
homes = collections.defaultdict(set)
for path, file in files.items():
    for name in file.globals | file.functions if re.search(r'(?<!_kit)\.h$', path) else ():
        homes[name].add(path)


@functools.cache
def members(name):
    """What a class calls without naming an object: its own functions and those that it inherits."""
    bases, body = types.get(name, ('', ''))
    return set(DECLARED.findall(body)).union(*(members(base) for base in re.findall(r'\w+', bases) if base != name))


def included(path):
    found, waiting = set(), [path]
    while waiting:
        path = waiting.pop()
        if path in files and path not in found:
            found.add(path)
            waiting += files[path].includes
    return found


def missing(path):
    file, around = files[path], included(path)
    if kit := re.match(r'gamecore/combat/(units|buffs)/', path):  # the build puts these together under their kit
        around |= included('gamecore/combat/' + {'units': 'skill_kit.h', 'buffs': 'buff_kit.h'}[kit[1]])
    declared = set().union(*(files[other].declared for other in around))
    named = set(NAME.findall(file.code)) - declared
    own = set(file.types) | set(re.findall(r'\b(\w+)::~?\w+\(', file.code))
    callable_here = file.declared.union(*(members(name) for name in own))
    called = set(CALL.findall(file.code)) - callable_here
    near = {name: {home for home in homes[name] if can_include(path, home)} for name in named | called if name in homes}
    return {name: where for name, where in sorted(near.items()) if where and not where & around}


faults = [f'src/{path} uses {name} of {" or ".join(sorted(home))} and doesn\'t include it'
          for path in files for name, home in missing(path).items()]
if faults:
    print(*faults, sep='\n')
sys.exit(bool(faults))
