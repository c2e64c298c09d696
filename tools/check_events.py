#!/usr/bin/env python3
"""Checks whether what the local servers offer makes sense; `servers --check` tells whether they can read it.

    check_events.py [--content FOLDER] [--from 2027-01-01] [--days 730]

Finds rewards that there are not, what is given and good for nothing, what nobody gives, events without a running schedule, stories that nobody can reach, wares that may be sold at a profit, and rewards that can be had again and again for nothing. Then tells what runs when.
"""
import argparse
import csv
import datetime
import glob
import json
import os
import re

ROOT = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..')
HOUR, DAY = 3600, 86400
MONDAY = 4  # 5 January 1970, counted from the first
faults = []


def fault(place, text): faults.append(f'{place}: {text}')


class Content:
    def __init__(self, folder):
        self.folder = folder
        self.tables = {}
        for part in ('tables', 'server'):
            for name in sorted(os.listdir(os.path.join(folder, part))):
                if name.endswith('.csv'): self.read_table(part, name[:-4])
        released = self.read('common_result')['tag_schedule_version']
        later = {row['key'] for row in self.tables['scheduletaglist'] if int(row['scheduleVer']) > released}
        self.hidden = {row['key'] for table in ('battlecard', 'assistcard') for row in self.tables[table] if row['scheduleTag'] in later}

    def read_table(self, part, name):
        with open(os.path.join(self.folder, part, name + '.csv'), encoding='utf-8') as file: lines = file.readlines()
        self.tables[name] = list(csv.DictReader(line for line in lines if line.strip() and not re.match(r'#( |$)|@', line)))

    def keys(self, table):
        rows = self.tables[table]
        return {row.get('key') if 'group' not in row else row['group'] for row in rows}

    def read(self, name):
        with open(os.path.join(self.folder, 'server', name + '.json'), encoding='utf-8') as file: value = json.load(file)
        self.check_rewards(name, value)
        return value

    def check_rewards(self, place, value):
        """Those in any record."""
        if isinstance(value, list):
            for one in value: self.check_rewards(place, one)
        elif isinstance(value, dict):
            for field, inner in value.items(): self.check_rewards(f'{place}.{field}', inner)
            is_reward = value.get('type') in (*self.REWARDS, *self.OF_EVENTS) and isinstance(value.get('id', 0), int)
            if is_reward and 'param' not in value: self.check_reward(place, value)

    REWARDS = {'Item': 'item', 'Rune': 'itemrune', 'BattleCard': 'battlecard', 'AssistCard': 'assistcard', 'Stamp': 'stamp',
               'UserTitle': 'usertitle', 'OfficeFurniture': 'officeroomfurniture', 'PurchaseItem': 'purchaseitem',
               'GuildTitle': 'guildtitle'}
    OF_EVENTS = ('MoneyEventPoint', 'MoneyEventBossTicket', 'MoneyEventCarnival', 'MoneyFloodCoopTicket', 'FloodCoopPoint')

    given = {}  # (kind, id): where it was seen first

    def check_reward(self, place, reward):
        kind, id, num = reward['type'], str(reward.get('id', 0)), int(reward.get('num', 1))
        if not place.startswith('grown_player'): self.given.setdefault((kind, id), place)
        if kind in self.REWARDS and id not in self.keys(self.REWARDS[kind]): fault(place, f'{kind} {id} is missing')
        if kind in ('BattleCard', 'AssistCard') and id in self.hidden: fault(place, f'{kind} {id} isn’t released yet, so nobody sees it among their cards')
        if kind in self.OF_EVENTS and str(reward.get('param1', id)) not in self.events: fault(place, f'{kind} without an event')
        if num < 1: fault(place, f'{kind} {id} comes {num} times')

    events = {}


def check_tables(content):
    """What the tables of the servers name."""
    def exists(place, table, key):
        if str(key) not in ('0', '', 'None') and str(key) not in content.keys(table): fault(place, f'{table} {key} is missing')

    for reference in ('people.team teams', 'people.guild guilds', 'guildchat.group guilds', 'guildchat.person people',
                      'officeorders.rewards rewards', 'officeorders.add rewards', 'missionreward.group mission',
                      'battlereward.drops rewards', 'battlereward.first rewards', 'battlereward.subgoals rewards'):
        name, field, table = re.split('[. ]', reference)
        for row in content.tables[name]: exists(name, table, row[field])
    for name in ('rewards', 'missionreward', 'deals', 'drawnitems', 'itembox', 'rankings', 'stars', 'limitedpvp'):
        for row in content.tables[name]: content.check_reward(f'{name} {row["group"]}', dict(row, num=row.get('count', row['num'])))
    rewarded = content.keys('missionreward')
    for row in content.tables['mission']:
        place = f'mission {row["key"]}'
        if row['key'] not in rewarded: fault(place, 'gives nothing')
        if row['contentType'].startswith('Story') and row['content_param1'].isdigit() and row['content_param1'] not in content.events:
            exists(place, 'story', row['content_param1'])
        if row['completeCountType1'] == 'StoryClear': exists(place, 'story', row['completeCountParam1st1'])
    for row in content.tables['teams']:
        cards = list(row.values())[1:]
        if len(set(cards)) < len(cards): fault('teams', f'{row["key"]} has a card twice')
    books = content.keys('storybook') | content.keys('storyseries')
    goals = {}  # of a book's usual stories, and of its hard ones; towers and an event's bosses have but one sum
    for row in content.tables['story']:
        number = int(row['key'])
        is_tower = number >= 1_000_000_000
        is_hard = not is_tower and number % 100 > 80 and row['bossType'] == 'None'
        place = str(number // (10000 if is_tower else 100)), str(int(is_hard))
        goals[place] = goals.get(place, 0) + sum(row[f'subgoalid{goal}'] not in ('', '0') for goal in (1, 2, 3))
    for row in content.tables['stars']:
        if row['group'] not in books: fault('stars', f'{row["group"]} is neither a book nor a series')
        most = goals.get((row['group'], row['hard']), 0)
        if int(row['count']) > most: fault('stars', f'{row["group"]} asks for {row["count"]}, but has only {most}')
    for row in content.tables['battlecontent']:
        against_people = row['battleType'] in ('Arena', 'ArenaTrinity', 'LimitedPvp')
        if not against_people and row['group'] not in content.keys('enemies'): fault('enemies', f'nobody stands in {row["group"]}')


# What players can do something with. Whoever brings another kind writes first what takes it. What raises a character's status isn't
# among them: it counts by the character's rank alone.
USABLE = {'GachaTicket', 'GachaSubTicket', 'ItemBox', 'CardAddExp', 'CardLimitBreak', 'CardStatusup', 'CardSkillRankup', 'CardOpenRuneSlot',
          'RuneRankup', 'RuneRefine', 'CharaPresent'}


def check_promises(content):
    """Whether all that is given is good for something, and all that is told can be had."""
    kinds = {row['key']: row['type'] for row in content.tables['item']}
    for (kind, id), place in content.given.items():
        if kind != 'Item' or id not in kinds: continue
        if kinds[id] not in USABLE: fault(place, f'nothing takes item {id}, a {kinds[id]}')
        if kinds[id] == 'ItemBox' and id not in content.keys('itembox'): fault(place, f'nothing is in item {id}')

    titles = {id for kind, id in content.given if kind.startswith('UserTitle')}
    titles |= {str(title['user_titleid']) for diff in content.read('new_player')['user_user_title'] for title in diff['modify']}
    for reward in content.tables['chararankreward']:
        if reward['reward_type'] != 'UserTitleWithChara': continue
        titles |= {str(4 * 10**7 + int(chara) * 1000 + int(reward['reward_id'])) for chara in content.keys('chara')}
    for id in sorted(content.keys('usertitle') - titles): fault('usertitle', f'nothing gives {id}')

    code = ''
    for path in glob.glob(os.path.join(ROOT, 'servers/*/*.cpp')):
        with open(path, encoding='utf-8') as file: code += file.read()
    for row in content.tables['purchaseitemeffectgroup']:
        if not re.search(rf'PurchaseItemEffectType::{row["type"]}\b', code): fault('purchaseitemeffectgroup', f'no server reads {row["type"]}')


def check_stories(content):
    """Whether each can be reached: one opens the next, the last of a book the next book and the hard ones."""
    ids = sorted(int(key) for key in content.keys('story'))
    books = {int(key) for key in content.keys('storybook')}
    for id in ids:
        if id // 100 not in books: fault('story', f'{id} has no book')
    open_, told = set(), set()
    for path in glob.glob(os.path.join(content.folder, 'stories/*.story.txt')):
        with open(path, encoding='utf-8') as file: told |= set(re.findall(r'^== (\d+) ', file.read(), re.M))
    first = [story['storyid'] for diff in content.read('new_player')['user_story'] for story in diff['modify']]
    waiting = first + [id for id in ids if id % 100 == 1 and id // 10**8 in (3, 4, 5, 10)]
    while waiting:
        id = waiting.pop()
        if id in open_ or id not in ids: continue
        open_.add(id)
        if id + 1 in ids: waiting.append(id + 1)
        elif id % 100 < 80: waiting += [(id // 100 + 1) * 100 + 1, id // 100 * 100 + 81]
    for id in set(ids) - open_: fault('story', f'{id} never opens')
    fights = {row['battleContentid'] for row in content.tables['battlewave']}
    for row in content.tables['story']:
        has_script = 'true' in (row['hasScriptIntro'], row['hasScriptOutro'])
        if has_script and row['key'] not in told: fault('story', f'{row["key"]} has no script')
        if not has_script and row['key'] not in fights: fault('story', f'{row["key"]} has neither script nor battle')


# ---- what runs when

def turn_start(turns, kind, id, now):
    """When the turn began that runs then, in seconds; 0 where nothing comes back."""
    days = turns.get((kind, str(id)))
    if not days: return 0
    today = int((now + 9 * HOUR - 5 * HOUR) // DAY)
    return (today - (today - MONDAY) % days) * DAY - 4 * HOUR


def runs(schedule, begin, now):
    start, end = schedule['start_time'], schedule['end_time']
    return start <= 0 and end <= 0 or begin + start * HOUR <= now < (begin + end * HOUR if end > 0 else 1 << 40)


def check_events(content, first, days):
    turns = {(row['group'], row['key']): int(row['days']) for row in content.tables['turns']}
    stories, coops, battles = content.keys('story'), content.keys('coop'), content.keys('battlecontent')
    missions = [int(key) for key in content.keys('mission')]
    with open(os.path.join(content.folder, 'pictures/events.pictures.txt'), encoding='utf-8') as file:
        pictures = set(re.findall(r'^  (\d+) ', file.read(), re.M))
    seldom = ('battle_boosts', 'coop_boosts', 'powerup_item_rate_up_info')  # these take turns
    shown = {}  # kind: day: hours at which it runs
    kinds = {}
    for event in content.events.values():
        top, place = event['event_topid'], f'event {event["event_topid"]}'
        if event.get('home_iconid') and str(event['home_iconid']) not in pictures: fault(place, f'no picture {event["home_iconid"]}')
        stalls = {str(shop['eventid']) for shop in event.get('event_point_shops', [])}
        keys = {row['card'] for row in content.tables['deals'] if row['group'] in stalls}
        for card in (card for part in event.get('card_limit_breaks', []) for card in part['itemids']):
            if str(card) not in keys: fault(place, f'shows the keys of {card}, but no stall has them')
        ids = []
        for kind, parts in event.items():
            if not isinstance(parts, list): continue
            kinds.setdefault(kind, []).append(event)
            for part in parts:
                info = part.get('event_info', part)
                if 'eventid' not in info: continue
                ids.append(info['eventid'])
                if info['eventid'] // 100 != top: fault(place, f'{info["eventid"]} belongs to another one')
                part, name = info['eventid'], info.get('event_type')
                mission = {'MissionDaily': 2, 'Mission': 3, 'SpecialMission': 3, 'UiMissionTotal': 6}.get(name, 0)
                if kind == 'panel_missions': mission = 10
                if mission and mission * 10**6 + part not in {id // 100 for id in missions}: fault(place, f'no missions for {part}')
                if name in ('Story', 'Boss') and not any(id.startswith(f'4{part:06}') for id in stories): fault(place, f'no stories for {part}')
                if kind == 'competitions' and f'{3 * 10**10 + 10**6 + part}' not in battles: fault(place, f'no battle for {part}')
        if len(ids) > len(set(ids)) + ('panel_missions' in event): fault(place, 'two parts have the same id')
        if 'flood_coops' in event and not any(id.startswith(f'2{top:04}') for id in coops): fault(place, 'no co-op quests')
        main, full = event['main_schedule'], event['schedule']
        if not full['start_time'] <= main['start_time'] <= main['end_time'] <= full['end_time']: fault(place, 'is played outside its time')
        if ('Event', str(top)) in turns and full['end_time'] > turns['Event', str(top)] * 24: fault(place, 'ends after its turn')
        for pvp in event.get('limited_pvps', []):
            periods = [p for phase in pvp['schedules'] for p in phase['type_schedules']]
            if any(a['end_time'] != b['start_time'] for a, b in zip(periods, periods[1:])): fault(place, 'has gaps between its periods')
    tops = {str(id // 10**4 % 10**4) for id in missions if id // 10**8 in (2, 3, 6, 9, 10)}
    for top in tops - set(content.events): fault('mission', f'event {top} is missing')
    gachas = content.read('gachas')['gacha_list']
    bonuses = content.read('loginbonuses')['login_bonuses']

    begin = int(datetime.datetime.fromisoformat(first).timestamp())

    def any_runs(kind, records, schedule, id):
        return lambda now: any(runs(r[schedule], turn_start(turns, kind, id(r), now), now) for r in records)
    wanted = {kind: any_runs('Event', events, 'main_schedule', lambda e: e['event_topid']) for kind, events in kinds.items()}
    wanted['a campaign'] = lambda now: any(wanted[kind](now) for kind in seldom)
    wanted['a gacha with a pickup'] = any_runs('Gacha', [g for g in gachas if g.get('pickups')], 'schedule', lambda g: g['gacha_base']['gachaid'])
    wanted['a login bonus'] = any_runs('LoginBonus', bonuses, 'schedule', lambda b: b['login_bonus_id'])
    for day in range(days):
        for hour in range(0, 24, 3):
            for kind, is_on in wanted.items():
                if is_on(begin + day * DAY + hour * HOUR): shown.setdefault(kind, {}).setdefault(day, set()).add(hour)
    print(f'{days} days from {first}: days on which it runs, share of the time')
    for kind in wanted:
        on = shown.get(kind, {})
        print(f'  {kind:<28}{len(on):>5}{sum(map(len, on.values())) / days / 8:>7.0%}')
        if len(on) < days and kind not in seldom and not kind.startswith(('flood', 'guild')): fault('events', f'{kind} rests on {days - len(on)} days')


def check_economy(content):
    """Nothing is sold dearer than it was bought, and no battle without a price pays twice."""
    price = {row['key']: int(row['price']) for row in content.tables['item']}
    money_shops = {row['key'] for row in content.tables['shop'] if row['needRewardType'] == 'Money'}
    for row in content.tables['deals']:
        if row['group'] not in money_shops or row['type'] != 'Item': continue
        if price[row['id']] * int(row['num']) >= int(row['price']): fault('deals', f'{row["id"]} sells for more than it costs')
    prices = {product['id']: product['price'] for product in content.read('payments')['products']}
    for lineup in content.read('store')['lineups']:
        for product in lineup.get('purchase_product', []):
            if prices.get(product['productid']) != product['price']: fault('payments', f'{product["productid"]} has another price in the store')
    for row in content.tables['deals']:
        shelf = [r for r in content.tables['shops'] if r['key'] == row['group']]
        if not shelf: fault('shops', f'nobody says when {row["group"]} begins anew')
        elif int(row['turns']) and shelf[0]['shelf'] == '0': fault('shops', f'{row["group"]} has no room for what takes turns')
        if row['lineup'] and not row['card']: fault('deals', f'a ware of {row["group"]} with steps is no key of a card')
    for row in content.tables['battlereward']:
        is_free = row['group'].startswith(('30001', '30002', '90003'))
        pays = row['drops'] or any(int(row[field]) for field in ('expUser', 'expCard', 'expChara', 'money'))
        if is_free and pays: fault('battlereward', f'{row["group"]} costs nothing and pays each time')
    for row in content.tables['draws']:
        if sum(int(row[kind]) for kind in ('N', 'R', 'Sr', 'festival')) != 10000: fault('draws', f'the shares of {row["group"]} are not 10000')


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument('--content', default=os.path.join(ROOT, 'content'))
    parser.add_argument('--from', dest='first', default=datetime.date.today().isoformat())
    parser.add_argument('--days', type=int, default=730)
    options = parser.parse_args()
    content = Content(options.content)
    Content.events = {str(e['event_topid']): e for e in content.read('everybody')['event_top_cache'][0]['modify']}
    for path in glob.glob('**/*.json', root_dir=os.path.join(content.folder, 'server'), recursive=True): content.read(path[:-5])
    check_tables(content)
    check_promises(content)
    check_stories(content)
    check_events(content, options.first, options.days)
    check_economy(content)
    print('\n'.join(faults) or 'no faults')
    return bool(faults)


if __name__ == '__main__': raise SystemExit(main())
