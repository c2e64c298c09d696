#!/usr/bin/env python3
"""Compares the messages of battles that the client has a handler for with those that anybody sends: the local action server,
or a script by BattleMessages. What the client can show and nobody tells is never seen by a player, nor by who tests it.

    check_messages.py [--all]

Tells what is missing without a reason; with --all the reasons, too.
"""
import glob
import os
import re
import sys

ROOT = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..')
HANDLERS = 'src/battle/net/*Handler.h'
SENDERS = ['servers/**/*.cpp', 'servers/**/*.h', 'src/battle/simulator/*']
# Whoever sends one of these after all takes it out here.
NOT_SENT = {
    'an older form of a message that is sent': ['Card.ActionSkill2', 'Card.ActionSpecial', 'Player.UpdateResult2'],
    'whoever comes back may choose anew': ['Card.ActionSelectExec'],
    'for raids, leagues and conditions that our rules don\'t have': [
        'Card.ActionConditionAllErase', 'Card.ActionConditionHot', 'Card.ActionConditionTrigger', 'Card.ActionParamAdd',
        'Card.ActionParamSub'],
}


def read(pattern):
    for path in sorted(glob.glob(os.path.join(ROOT, pattern), recursive=True)):
        with open(path, encoding='utf-8') as file: yield file.read()


def handled():
    for text in read(HANDLERS):
        group = re.search(r'public Actionsv(\w+?)MsgPackHandlerGen', text)
        if not group: continue
        for name in re.findall(r'^  HANDLES\((\w+)\)|OnRecv(\w+)\(Messages::', text, re.M):
            yield f'{group[1]}.{name[0] or name[1]}'


def sent():
    # As the sources name a message: GameGen::Finish, or ActionsvGameMsgPackGen::Finish
    named = r'(?:Actionsv)?(Game|Card|Player|User|Multi)(?:MsgPack)?Gen::(\w+)'
    for pattern in SENDERS:
        for text in read(pattern):
            for group, name in re.findall(r'(?:Tell\w*|ShowParam)<' + named + '>', text): yield f'{group}.{name}'
            for group, name in re.findall(r'Send\(\{' + named + '::INDEX', text): yield f'{group}.{name}'


def main():
    reasons = {name: why for why, names in NOT_SENT.items() for name in names}
    heard, told = set(handled()), set(sent())
    faults = [f'{name} has a handler, and nobody sends it' for name in sorted(heard - told - reasons.keys())]
    faults += [f'{name} is sent, or has no handler: it needs no reason' for name in sorted(reasons.keys() - (heard - told))]
    print(f'{len(heard)} messages have a handler, {len(heard & told)} of them are sent')
    if '--all' in sys.argv:
        for name, why in sorted(reasons.items()): print(f'  {name}: {why}')
    for fault in faults: print(fault)
    sys.exit(bool(faults))


if __name__ == '__main__': main()
