#!/usr/bin/env python3
"""Checks what the compiler lets pass: that nobody includes a header of a later floor or a page of another feature, that the pages
that code names exist, and the format."""
import concurrent.futures
import glob
import os
import re
import shutil
import subprocess
import sys

os.chdir(os.path.join(os.path.dirname(os.path.abspath(__file__)), '..'))
with open('CMakeLists.txt', encoding='utf-8') as file: FLOORS = re.search(r'set\(FLOORS (.*)\)', file.read())[1].split()
PARTS_OF_BATTLE = ['state', 'simulator', 'stage', 'screen', 'directions', 'net', 'result', 'script']  # each knows those before it


def is_later(order, own, other): return own in order and other in order and order.index(other) > order.index(own)


def check_include(path, header):
    """What is wrong with it, if anything."""
    _, floor, part, *_ = path.split('/')
    of, where, *_ = header.split('/') + ['']
    if is_later(FLOORS, floor, of): return f'{of}/ stands above {floor}/'
    if floor == of == 'pages' and where != part: return 'belongs to another feature'
    if floor == of == 'battle' and is_later(PARTS_OF_BATTLE, part, where): return f'battle/{where}/ stands above battle/{part}/'


def check_includes():
    for path in glob.glob('src/**/*.*', recursive=True):
        with open(path, encoding='utf-8') as file: lines = file.read().split('\n')
        for number, line in enumerate(lines, 1):
            header = re.match(r'#include "(.+/.+)"', line)
            if header and (fault := check_include(path, header[1])): yield f'{path}:{number}: {header[1]} {fault}'


# Where a text is the name of a page: compared with one, or given to what opens, finds and forgets them.
PAGE = re.compile(r'''(?:\b(?:page|[pP]ageName|page_name|pageBelow|from|last\(\)|hierarchyData->name)\s*[!=]=\s*
  |\b(?:mainContext->Change|context\.Change|FindPage|LeaveTo|OpenSystemPage|RemoveFromHistory|history\.Push|GetList\(\)\.Remove)
   \()"(\w+)"''', re.X)
LIST = re.compile(r'\{\s*("\w+"(?:,\s*"\w+")+)\s*\}')  # a list of texts, most of which are pages, has no others


def check_pages():
    known = {'Adventure'}  # stories call themselves so
    for path in glob.glob('content/pages/**/*.scenes.txt', recursive=True):
        with open(path, encoding='utf-8') as file: known |= set(re.findall(r'^ +(?:page|popup|system) (\w+)', file.read(), re.M))
    for path in glob.glob('src/**/*.cpp', recursive=True):
        with open(path, encoding='utf-8') as file: text = file.read()
        names = [(found.start(), found[1]) for found in PAGE.finditer(text)]
        for found in LIST.finditer(text):
            listed = re.findall(r'\w+', found[1])
            if sum(name in known for name in listed) * 2 > len(listed): names += [(found.start(), name) for name in listed]
        for place, name in names:
            if name not in known: yield f'{path}:{text.count(chr(10), 0, place) + 1}: there is no page {name}'


def check_format():
    if not shutil.which('clang-format-16'): return  # other versions break lines elsewhere
    paths = [path for folder in ('src', 'servers', 'tools', 'tests', 'benchmarks') for end in ('h', 'cpp')
             for path in glob.glob(f'{folder}/**/*.{end}', recursive=True)]
    def check(some): return subprocess.run(['clang-format-16', '--dry-run', *some], capture_output=True, text=True).stderr
    with concurrent.futures.ThreadPoolExecutor(os.cpu_count()) as pool:
        told = ''.join(pool.map(check, (paths[place:place + 50] for place in range(0, len(paths), 50))))
    wrong = sorted(set(re.findall(r'^(\S+?):\d+:\d+: ', told, re.M)))
    if wrong: yield 'clang-format-16 -i ' + ' '.join(wrong)


faults = [*check_includes(), *check_pages(), *check_format()]
print('\n'.join(faults))
sys.exit(bool(faults))
