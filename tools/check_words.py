#!/usr/bin/env python3
"""Checks whether all texts call a thing by the one name that it has: see "Words" in content/README.md, whose table this reads."""
import os
import re
import sys

ROOT = os.path.normpath(os.path.join(os.path.dirname(os.path.abspath(__file__)), '..'))
TEXTS = {'content': ('.txt', '.csv', '.json', '.html', '.svg'), 'servers': ('.cpp',)}


def read_names():
    """What each name replaces, and what only looks like it."""
    with open(os.path.join(ROOT, 'content', 'README.md'), encoding='utf-8') as file: text = file.read()
    names = []
    for row in re.search(r'^\| name \| for \| not \| but \|\n.*?\n((?:\|.*\n)+)', text, re.M)[1].splitlines():
        name, _, lost, others = (cell.strip() for cell in row[1:-1].split('|'))
        if lost: names.append((name, re.compile(lost.replace(', ', '|')), re.compile(others.replace(', ', '|') or '$.')))
    return names


def texts():
    for folder, endings in TEXTS.items():
        for path, _, files in os.walk(os.path.join(ROOT, folder)):
            yield from (os.path.join(path, name) for name in sorted(files) if name.endswith(endings))


names = read_names()
any_lost = re.compile('|'.join(lost.pattern for _, lost, _ in names))
faults = 0
for path in texts():
    with open(path, encoding='utf-8') as file: lines = file.read().splitlines()
    for number, line in enumerate(lines, 1):
        if not any_lost.search(line): continue
        for name, lost, others in names:
            if found := lost.search(others.sub(' ', line)):
                print(f'{os.path.relpath(path, ROOT)}:{number}: {found[0]} is called {name}')
                faults += 1
sys.exit(faults > 0)
