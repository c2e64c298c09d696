#!/usr/bin/env python3
"""Writes content/server/grown_player.json: somebody who has played for months, made from the tables.

    grown_player.py [--content FOLDER]

Run it again when the tables have changed; tools/check_player.py tells when that is due. What doesn't follow from the tables stands
at the top. A card keeps its growth when others are added.
"""
import argparse
import csv
import json
import os
import random
import struct

ROOT = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..')
HOUR, DAY = 3600, 86400
NOW = 1767236400  # the moment that all times in the file are told for: noon in Japan, 1 January 2026

RANK = 60
RUNES = 880
PRESENTS = 250
LOGINS = 143
GUILD = 4

# Four battle cards that lack one step each; whatever else they can reach they have.
ONE_STEP_BELOW = {100100101: 'level', 100400101: 'limit break', 100200101: 'skill', 100300101: 'power-up'}

# These cards, and the first assist cards, have grown most. The assist cards of a team are the first ones of its members, then the second ones.
TEAMS = {
    'main': ([100100101, 100400101, 100200101, 100300101],
             [200100101, 200400101, 200200101, 200300101, 200600101, 200800101, 200500101, 201200101]),
    'night': ([100700101, 100100103, 101100101, 101200101],
              [200700101, 200100102, 201100101, 201200102, 200400102, 200900102, 200200102, 200800102]),
    'stars': ([100500101, 100900103, 100400103, 100600103],
              [200500102, 200900101, 200300102, 200600102, 201000101, 200700102, 201100102, 201000102]),
    'works': ([100800103, 101000103, 100200103, 100300103],
              [200800101, 201000102, 200200101, 200300101, 200100101, 200400101, 200600101, 200500101]),
}

# Type, number, name, cards by their places, assist cards. A place without a card has none.
DECKS = [
    ('Common', 101, 'いつもの四人', *TEAMS['main']),
    ('Common', 102, '屋根の上の夜番', *TEAMS['night']),
    ('Common', 103, '星を見る会', *TEAMS['stars']),
    # Two of the usual ones, two from the roofs, and their assist cards.
    ('Common', 104, '急ぎのとき', [100100101, 100700101, 100300101, 101100101],
     [200100101, 200700101, 200300101, 201100101, 200600101]),
    ('Common', 105, 'ひとりで特訓', [100500103], []),
    ('Common', 106, '', [], []),
    ('Common', 107, '団長が三人', [100400101, 100400102, 100400103, 100800101], [200400101, 200400102]),
    ('Common', 201, '工房の残業組', *TEAMS['works']),
    ('ArenaDefence', 1, '門番', [100400101, 100100103, 101100101, 100700101], [200400101, 200100102, 201100101, 200700101]),
    ('EventLimitedPvpDefence', 1, '三日月の留守番', *TEAMS['stars']),
    # No card goes out with two of these. The third is borrowed.
    ('RecaptureBattle', 1, '坂の一番隊', *TEAMS['main']),
    ('RecaptureBattle', 2, '坂の二番隊', *TEAMS['stars']),
    # Three teams in one.
    ('ArenaTrinityDefence', 1, '三つの門', *zip(TEAMS['main'], TEAMS['night'], TEAMS['stars'])),
    ('ArenaTrinityAttack', 1, '三つの灯り', *zip(TEAMS['night'], TEAMS['stars'], TEAMS['main'])),
    ('EventGuildBattleRaid', 1, '綱引きの三隊', *zip(TEAMS['main'], TEAMS['stars'], TEAMS['night'])),
]
GROUPS = ['ふだん', '工房', 'お試し', '', '', '']
RENTAL = 2  # of server/rentaldecks.json

# Stories up to there are cleared, the next one is open. Behind some the sub-goals that were missed.
CLEARED = {
    100010106: {100010105: {3}, 100010106: {2}}, 100010184: {100010182: {2, 3}, 100010183: {3}, 100010184: {1, 3}},
    100010205: {100010202: {3}, 100010203: {2, 3}, 100010204: {2}}, 100010281: {100010281: {1, 2}},
    100010302: {100010301: {2}, 100010302: {1, 3}},
    321010003: {}, 321020002: {}, 321030002: {}, 321040001: {},
    1000010104: {1000010103: {1}},
    400010104: {}, 400010202: {400010202: {3}}, 400010301: {400010301: {3}}, 400010381: {}, 400020101: {}, 700010101: {},
}

# What was done how often.
DONE = {
    'DailyLogin': LOGINS, 'DailyLoginHourAfter12': 118, 'DailyLoginHourAfter18': 96, 'CardRankup': 934, 'CardSkillup': 261,
    'CardPowerupRankup': 288, 'CardLimitBreak': 97, 'StorySkip': 240, 'ArenaPlay': 188, 'ArenaWin': 104, 'ShopBuy': 91,
    'EventBossPlay': 57, 'PveWin': 561, 'RuneRefine': 58, 'RuneRankup': 1420, 'OfficeWorkStart': 121, 'OfficeWorkFinish': 120,
    'CpPresent': 186, 'CoopClearWithUserMatch': 63, 'Stamina': 24380,
}
# Orders of the office, how many minutes ago they were begun, and the assist cards that went: the first one is done.
AT_WORK = [(27, 150, [200100102, 200300101, 201100101, 200600101]), (33, 200, [200200102, 201000102, 200700101])]
REWARDS_WAIT = {400000006, 400000304, 400000503, 400000702, 400001003}  # of those missions that are complete
EXPIRED = [300040601, 300040602]  # complete, but their event was over before their rewards were fetched

MONEYS = {
    'Money': 1284300, 'MoneyCoop': 5460, 'MoneyArena': 8320, 'MoneyArenaTrinity': 1240, 'MoneyLimitBreakPieceBattle': 340,
    'MoneyLimitBreakPieceAssist': 215, 'MoneyLimitBreakPieceBattleFestival': 40, 'MoneyLimitBreakPieceAssistFestival': 20,
    'MoneyGuild': 2750, 'MoneyCompetition': 960, 'MoneyRecaptureBattle': 1830,
    'MoneyGuildStaminaTradeTicket': 3,
}
EXPLAINED = [112, 209, 609]  # events whose beginning the player has seen
PASSES = {3: 18, 2: 2}  # days left of those that the player has bought
EVENT_MONEYS = {('MoneyEventPoint', 1): 4200, ('MoneyEventBossTicket', 1): 14, ('MoneyFloodCoopTicket', 2): 6,
                ('MoneyEventCarnival', 8): 35, ('MoneyEventPoint', 9): 7250}

# Points that come back: how many are left, the most, seconds and points of a step.
POINTS = {
    'Stamina': (96, None, 180, 1), 'CoopStamina': (2700, 4500, 14400, 300), 'CoopStaminaBuyCount': (10, 10, 0, 0),
    'CoopStaminaPurchase': (600, 4500, 0, 0), 'ArenaPlay': (5, 5, 0, 0), 'ArenaTrinityPlay': (3, 3, 0, 0),
    'LimitedShopUpdate': (400, 400, 0, 0), 'UserGuildExpNumAddMax': (0, 300, 0, 0), 'OfficeRoomStaminaNormal': (12, 30, 1440, 1),
    'StoryTowerStamina': (7, 10, 3600, 1),
}

# What lies in the present box, over and over, with the reason that stands on it.
GIFTS = [
    ('LoginBonus', 'Item', 1001, 1), ('LoginBonus', 'Money', 0, 3000), ('ArenaDailyRanking', 'MoneyArena', 0, 120),
    ('LoginBonus', 'PaypointFree', 0, 20), ('InventoryOver', 'Rune', 2101, 1), ('GuildLoginBonus', 'MoneyGuild', 0, 50),
    ('ExpiredMissionReward', 'Item', 110001002, 2), ('GachaBonus', 'Item', 1102, 3), ('InventoryOver', 'Rune', 403, 1),
    ('MissionReward', 'Item', 1101, 1), ('Recapture', 'MoneyRecaptureBattle', 0, 150), ('LoginBonus', 'Item', 4002, 2),
    ('System', 'Stamina', 0, 50), ('EventTotal', 'Item', 2501, 1), ('Ranking', 'Item', 3003, 2),
    ('CompetitionOnceClearReward', 'MoneyCompetition', 0, 40), ('EventLimitedPvpGroupRanking', 'MoneyArena', 0, 400),
    ('InventoryOver', 'Rune', 1304, 1), ('EventTotal', 'MoneyEventPoint', 1, 300), ('EventTotal', 'MoneyEventBossTicket', 1, 3),
    ('LoginBonus', 'MoneyCoop', 0, 200), ('MissionReward', 'MoneyEventCarnival', 8, 5),
    ('MissionReward', 'MoneyFloodCoopTicket', 2, 1), ('Admcmd', 'BattleCard', 100500101, 1),
    ('GachaBonus', 'AssistCard', 200300101, 1), ('MissionReward', 'OfficeFurniture', 306, 1), ('Admcmd', 'Stamp', 12, 1),
    ('Ranking', 'UserTitle', 50011201, 1), ('GachaBonus', 'MoneyLimitBreakPieceBattle', 0, 20),
    ('GachaBonus', 'MoneyLimitBreakPieceAssist', 0, 10), ('GuildLoginBonus', 'UserGuildExpPoint', 0, 30),
    ('System', 'Item', 5002, 1),
]
# Bought two passes and some gems, so the store knows the month of birth.
def gems(days_ago, name, num):
    sign = '+' if num > 0 else '−'
    return {'name': f'{name}　{sign}{abs(num):,}個', 'history_time': NOW - days_ago * DAY, 'pay_point': abs(num)}


STORE = {'birth_year': 1998, 'birth_month': 4, 'bought': [301, 302, 103],
         'deposits': [gems(5, '宝石の小箱', 880), gems(12, 'クオリン市民証', 500), gems(14, 'ごほうび', 50)],
         'payments': [gems(2, 'スタミナの回復', -30), gems(6, 'ルーンの置き場所', -50), gems(9, 'スタミナの回復', -30)]}
WON = [20001000101, 20001000102, 20001000103, 20001000201, 20001000202]  # co-op quests, by their battles
VICTORIES = [70, 66, 45, 27, 21]  # on the map of the recapture event, so many hours ago
FETCHED = 24  # presents that only the history still shows, the last ones because their time had run out
UNOWNED = {'stamp': {12, 13}, 'officeroomfurniture': {206, 306}}


class Tables:
    def __init__(self, folder): self.folder, self.known = folder, {}

    def __call__(self, name):
        if name in self.known: return self.known[name]
        path = os.path.join(self.folder, 'tables', name + '.csv')
        if not os.path.exists(path): path = os.path.join(self.folder, 'server', name + '.csv')
        with open(path, encoding='utf-8') as file:
            lines = [line for line in file if line.strip() and not line.startswith(('# ', '#\n', '@'))]
        rows = [{field: int(text) if text.lstrip('-').isdigit() else text for field, text in row.items()} for row in csv.DictReader(lines, restval='')]
        return self.known.setdefault(name, rows)

    def by_key(self, name): return {row['key']: row for row in self(name)}

    def constants(self):
        with open(os.path.join(self.folder, 'server/everybody.json'), encoding='utf-8') as file:
            return json.load(file)['server_const'][0]['modify'][0]


def single(number): return struct.unpack('f', struct.pack('f', number))[0]


RARITIES = ['None', 'N', 'R', 'Sr', 'Ssr', 'Ur']


class Player:
    def __init__(self, tables):
        self.tables, self.constants = tables, tables.constants()
        self.chance = random.Random(RANK)
        self.cards, self.worn, self.grown = {}, {}, {}

    # ---- cards and characters

    def exp_range(self, rarity, level):
        """The least experience of a level, and of the next."""
        rate = single(single(self.constants['card_rank_exp_rate_rarity_' + rarity.lower()]) / 100)
        totals = {row['key']: int(single(rate * single(row['totalExp']))) for row in self.tables('cardrank')}
        return totals[level], totals[level + 1]

    def grow(self, row, is_battle):
        """The growth of a card, by the same rules as the server's."""
        own = random.Random(row['key'])
        lacks = ONE_STEP_BELOW.get(row['key'])
        in_decks = any(row['key'] in cards or row['key'] in assists[:4] for cards, assists in TEAMS.values())
        rarity = RARITIES.index(row['rarity'])
        level = RANK if lacks else own.randint(42, 58) if in_decks else own.choice([1, 1, 8, 15, 22, 30, 37, 45, RANK])
        breaks = 6 if lacks else min(rarity + own.randint(0, 3 if in_decks else 1), 6)
        if lacks == 'level': level -= 1
        if lacks == 'limit break': breaks -= 1
        powerups = max(step['key'] for step in self.tables('cardpoweruprank') if step['needCardRank'] <= level)
        skill = self.constants[f'card_skill_rank_max_limit_break_{breaks}']
        if lacks == 'power-up': powerups -= 1
        if lacks == 'skill': skill -= 1
        if not lacks: powerups, skill = max(powerups - own.randint(0, 2), 1), max(skill - own.randint(0, 4), 1) if level > 1 else 1
        least, next_least = self.exp_range(row['rarity'], level)
        card = {'card_grow_rank': level, 'card_grow_exp': least if level in (1, RANK) else own.randrange(least, next_least),
                'card_grow_limit_break_count': breaks, 'card_grow_powerup_rank': powerups, 'card_grow_skill_rank1': skill}
        if is_battle:
            places = [slot['key'] for slot in self.tables('cardopenruneslot') if slot['needLimitBreakCount'] <= breaks]
            card['card_grow_open_rune_slot_count'] = max(places, default=0) if in_decks else 0
        if not lacks and in_decks: card['card_limit_break_buy_total'] = own.choice([0, 0, 5, 12])
        return card

    def make_cards(self):
        battle, assist = [], []
        for table, records, name in (('battlecard', battle, 'battle'), ('assistcard', assist, 'assist')):
            for row in self.tables(table):
                if row['key'] // 10_000_000 >= 100: continue  # enemies
                self.cards[row['key']] = uniqid = len(self.cards) + 1
                self.grown[row['key']] = growth = self.grow(row, name == 'battle')
                records.append({f'{name}_card_uniqid': uniqid, f'{name}_cardid': row['key'], **growth})
        return battle, assist

    def make_characters(self):
        ranks, records = self.tables('chararank'), []
        for chara in self.tables('chara'):
            if chara['key'] >= 900: continue
            own = random.Random(chara['key'])
            rank = {1: 24, 4: 13, 2: 11, 12: 2}.get(chara['key'], own.randint(3, 9))
            least = ranks[rank - 1]['totalExp']
            exp = least if rank == len(ranks) else own.randrange(least, ranks[rank]['totalExp'])
            records.append({'charaid': chara['key'], 'chara_rank': rank, 'chara_exp': exp})
        return records

    def work(self, slot, number, minutes, cards):
        order = next(row for row in self.tables('officeorders') if row['key'] == number)
        base = {'order_type': order['order_type'], 'work_type': order['work_type'], 'work_minute': order['work_minute'], 'groupid': number,
                'battle_cardid': order['battle_cardid']}
        goods = [row for row in self.tables('rewards') if row['group'] == order['rewards']][:2]
        rows = {row['key']: row for row in self.tables('assistcard')}
        workers = [{'assist_card_uniqid': self.cards[card], 'assist_cardid': card, 'rank': self.grown[card]['card_grow_rank'],
                    'limit_break_count': self.grown[card]['card_grow_limit_break_count'],
                    'skilltags': [rows[card][f'skilltagName{i}'] for i in (1, 2) if rows[card][f'skilltagName{i}']]} for card in cards]
        return {'worker_info': [{
            'order_info': {
                'order': {'office_work_orderid': number, 'order_base': base, 'name': order['name'], 'description': order['description'],
                          'skilltags': [order[f'skilltag{i}'] for i in (1, 2, 3) if order[f'skilltag{i}']], 'limit_time': NOW + 6 * HOUR},
                'cp_reward': {'type': 'ExpCharaUnique', 'id': order['battle_cardid'] // 100000 % 1000, 'num': order['charaPoints']},
                'money_reward': {'type': 'Money', 'num': order['money']},
                'card_exp_reward': {'type': 'ExpCardUnique', 'num': order['cardExp']},
                'rewards': [{'type': row['type'], 'id': row['id'], 'num': row['num']} for row in goods]},
            'worker': {'slot_no': slot, 'office_work_orderid': number, 'order_base': base, 'start_time': NOW - 60 * minutes, 'assist_cards': workers},
            'log': {'minute': order['work_minute'] // 4, 'progress_eventid': 1001 + number * 10, 'cardid': [cards[0]]}}]}

    # ---- runes: each card wears the same ones in all decks

    def make_runes(self):
        kinds, records = self.tables('itemrune'), []
        lots = {}
        for row in self.tables('itemrunesublottery'): lots.setdefault(row['group'], []).append(row)
        for uniqid in range(1, RUNES + 1):
            kind = kinds[(uniqid - 1) % len(kinds)]
            highest = self.constants['rune_rank_limit_' + kind['rarity'].lower()]
            level = self.chance.choice([1, 1, 1, 1, 2, 3, 5, 8, highest - 1, highest])
            lot = lots.get(kind['lotName'])
            if lot: subs = self.chance.choices([row['key'] for row in lot], [row['rate'] for row in lot], k=self.chance.choice([0, 0, 1, 1, 2, 3]))
            else: subs = [kind[f'subId{place}'] for place in (1, 2, 3) if kind[f'subId{place}']]
            rune = {'uniqid': uniqid, 'runeid': kind['key'], 'num': 1, 'lv': min(level, highest)}
            rune.update({f'subid{place}': sub for place, sub in enumerate(subs, 1)})
            records.append(rune)

        free = {}  # by shape, the best ones last
        for rune in sorted(records, key=lambda rune: (rune['lv'], rune['uniqid'])):
            free.setdefault(self.tables.by_key('itemrune')[rune['runeid']]['runeShape'], []).append(rune)
        for cards, _ in TEAMS.values():
            for card in cards:
                row, places = self.tables.by_key('battlecard')[card], 3 + self.grown[card]['card_grow_open_rune_slot_count']
                runes = [free[row[f'runeSlotShape{place}']].pop() for place in range(1, places + 1)]
                self.worn[card] = [rune['uniqid'] for rune in runes] + [0] * (5 - places)
                for rune in runes: rune['is_lock'] = 1
        for rune in records[::23]: rune['is_lock'] = 1
        return records

    # ---- decks

    def make_deck(self, type, number, name, cards, assists):
        teams = list(zip(cards, assists)) if cards and isinstance(cards[0], (list, tuple)) else [(cards, assists)]
        deck = {'deck_type': type, 'deckid': number, 'name': name, 'decks': []}
        for members, helpers in teams:
            slots = []
            for place in range(4):
                card = members[place] if place < len(members) else 0
                own = [helpers[at] if card and at < len(helpers) else 0 for at in (place, place + 4)]
                slots.append({'battle_card_uniqid': self.cards.get(card, 0), 'assist_card_uniqids': [self.cards.get(one, 0) for one in own],
                              'rune_uniqids': self.worn.get(card, [0] * 5)})
            deck['decks'].append({'slots': slots})
        return deck

    def make_decks(self):
        decks = [self.make_deck(*deck) for deck in DECKS]
        rented = self.make_deck('RecaptureBattle', 3, '', [], [])
        with open(os.path.join(self.tables.folder, 'server/rentaldecks.json'), encoding='utf-8') as file:
            lent = next(team for team in json.load(file)['rental_decks'] if team['rental_deckid'] == RENTAL)
        return decks + [{**rented, 'rental_decks': [lent]}]

    # ---- stories

    def make_stories(self, characters):
        rows, records = self.tables.by_key('story'), {}
        battles = {row['battleContentid'] for row in self.tables('battlewave') if row['battleType'] == 'Story'}

        def put(story, is_clear, missed=()):
            # A victory reaches all goals that the story doesn't have.
            flag = sum(1 << place - 1 for place in (1, 2, 3) if place not in missed) if is_clear and story in battles else 0
            if flag == 7: flag = 15
            records[story] = {'storyid': story, 'state': 'OnceRewardReceived' if is_clear else 'Open', 'subgoal_flag': flag}

        for last, missed in CLEARED.items():
            first = last // 100 * 100 + (81 if last % 100 > 80 else 1)
            for story in range(first, last + 1): put(story, True, missed.get(story, ()))
            if last + 1 in rows: put(last + 1, False)
        for chara in characters:
            story = 500000101 + chara['charaid'] * 10000
            for number, rank in enumerate((5, 14)):
                if chara['chara_rank'] >= rank: put(story + number, chara['chara_rank'] > rank)
        return [records[story] for story in sorted(records)]

    def make_stars(self, stories):
        """What the goals of a book or of a tower have given. An event's bosses are counted with the usual stories."""
        rows, counts, books, series = self.tables.by_key('story'), {}, {}, {}
        for story in stories:
            number = story['storyid']
            goals = sum(1 for place in (1, 2, 3) if rows[number][f'subgoalid{place}'] and story['subgoal_flag'] >> place - 1 & 1)
            if number >= 1_000_000_000: group, hard = number // 10000, 0
            else: group, hard = number // 100, number % 100 > 80 and rows[number]['bossType'] == 'None'
            counts[group, int(hard)] = counts.get((group, int(hard)), 0) + goals
        for (group, hard), count in sorted(counts.items()):
            steps = [row for row in self.tables('stars') if row['group'] == group and row['hard'] == hard]
            if not steps: continue
            reached = [step['count'] for step in steps if step['count'] <= count]
            waits = reached[-1:] if group != 1000101 else []
            states = [{'count': step['count'],
                       'state': 'Close' if step['count'] > count else 'Open' if step['count'] in waits else 'Received',
                       'reward_simple': {'type': step['type'], 'id': step['id'], 'num': step['num']}} for step in steps]
            if group < 1_000_000:
                series[group] = {'story_seriesid': group, 'subgoal_clear_count': count, 'subgoal_total_reward_state': states}
            else:
                book, kind = books.setdefault(group, {'story_bookid': group}), 'hard' if hard else 'normal'
                book[f'subgoal_clear_count_{kind}'], book[f'subgoal_total_reward_state_{kind}'] = count, states
        return list(books.values()), list(series.values())

    # ---- missions: those of days and weeks are the server's

    def make_missions(self, stories, titles):
        cleared = {story['storyid'] for story in stories if story['state'] != 'Open'}
        goals = sum(bin(story['subgoal_flag'] & 7).count('1') for story in stories if story['storyid'] < 200_000_000)
        rewards, records = {}, []
        for row in self.tables('missionreward'):
            rewards.setdefault(row['group'], []).append({'type': row['type'], 'id': row['id'], 'num': row['num']})

        def is_book_clear(book, hard):
            return {row['key'] for row in self.tables('story') if row['key'] // 100 == book and (row['key'] % 100 > 80) == hard} <= cleared

        def add(row, amount, most, state=None):
            missionid = row['key']
            if not state: state = 'Open' if amount < most else 'Clear' if missionid in REWARDS_WAIT else 'Received'
            record = {'missionid': missionid, 'state': state, 'num': min(amount, most), 'num_max': most}
            if state == 'ExpiredClear': record['end_time'] = NOW - 2 * DAY
            records.append({**record, 'rewards': rewards.get(missionid, [])})

        for row in self.tables('mission'):
            if row['key'] in EXPIRED: add(row, 1 << 30, row['completeCountParam2nd1'], 'ExpiredClear')
            if row['key'] // 100_000_000 not in (4, 5): continue
            type, first, second = row['completeCountType1'], row['completeCountParam1st1'], row['completeCountParam2nd1'] or 0
            beginners = sum(record['missionid'] // 100_000_000 == 5 for record in records)
            amount = {
                'UserRank': RANK, 'StoryClear': first in cleared, 'StoryBookClear': is_book_clear(first, False),
                'StoryBookHardClear': is_book_clear(first, True), 'CardCount': len(self.cards), 'StorySubgoalCount': goals,
                'CardRankNumCardCount': sum(card['card_grow_rank'] >= first for card in self.grown.values()),
                'GachaExecuteCount': 1, 'MissionBeginnerClear': beginners, 'Record': DONE.get(row['completeCountrecordCountType1'], 0),
            }[type]
            most = 1 if type in ('StoryClear', 'StoryBookClear', 'StoryBookHardClear') else second or first
            add(row, int(amount), most)
        for record in records:
            if record['state'] == 'Received': titles += [reward['id'] for reward in record['rewards'] if reward['type'] == 'UserTitle']
        return records

    # ---- presents

    def make_presents(self):
        presents = []
        words = self.tables.by_key('presentwords')
        for number in range(FETCHED + PRESENTS):
            reason, type, id, num = GIFTS[number % len(GIFTS)]
            if type == 'Item' and number >= len(GIFTS): id = self.chance.choice([id, 110001001, 2101 + number % 6, 3001, 4001 + number % 8])
            is_of_event = type in {name for name, _ in EVENT_MONEYS}
            reward = {'type': type, 'id': 0 if is_of_event else id, 'num': num, 'param1': id if is_of_event else 0}
            if type == 'Rune': reward['rarity'] = self.tables.by_key('itemrune')[id]['rarity']
            added = NOW - (FETCHED + PRESENTS - number) * 5 * HOUR
            present = {'presentid': number + 1, 'add_tm': added, 'begin_tm': added, 'reward': reward, 'comment': words[reason]['text'], 'reason': reason}
            if number < FETCHED:
                in_time = number < FETCHED - 4
                present.update({'state': 'Already', 'receive_tm': added + 3 * HOUR} if in_time else {'state': 'LimitOver', 'limit_tm': added + 7 * DAY})
            elif number % 8 == 0:  # these run out today, the first ones within the hour
                present['limit_tm'] = NOW + (number - FETCHED + 1) * 4 * 60
            elif number % 3 == 0: present['limit_tm'] = NOW + (2 + number % 29) * DAY
            presents.append(present)
        letter = [present for present in presents if present['reason'] == 'System'][-1]  # one, not a row of them
        letter.update({'is_popup': [1], 'limit_tm': NOW + 7 * DAY})  # so it lies on the first page
        return presents

    # ---- all of it

    def make(self):
        battle, assist = self.make_cards()
        characters, runes = self.make_characters(), self.make_runes()
        for card in battle:
            if card['battle_cardid'] in self.worn: card['rune_presets'] = {'rune_presets': [{'rune_uniqids': self.worn[card['battle_cardid']]}]}
        stories = self.make_stories(characters)
        books, series = self.make_stars(stories)
        titles = [10001200, 50021201] + [40000300 + 1000 * chara['charaid'] for chara in characters if chara['chara_rank'] >= 6]
        missions, presents = self.make_missions(stories, titles), self.make_presents()
        rank = self.tables.by_key('userrank')[RANK]
        guild = self.tables.by_key('guilds')[GUILD]

        keys = [card for card in self.cards if card in ONE_STEP_BELOW or card % 3 == 0]
        items = [(row['key'], 0) for row in self.tables('item') if row['type'] != 'CardLimitBreak']
        items += [(self.constants['item_card_limit_break_itemid'], card) for card in keys]
        seen = {}  # but for what shows openings: the server knows of those
        for row in self.tables('subtutorial'):
            place, bit = divmod(row['key'], 64)
            if row['key'] < 192: seen[place] = seen.get(place, 0) | (1 << bit if bit < 63 else -1 << 63)  # the last one is the sign

        def held(item, param):
            own, row = random.Random(item + param), self.tables.by_key('item')[item]
            num = own.randint(*{'N': (200, 900), 'R': (60, 300), 'Sr': (12, 90), 'Ssr': (3, 8)}[row['rarity']])
            if param in ONE_STEP_BELOW: num += 60  # enough for the step
            return {'itemid': item, 'param': param, 'num': num, 'total': num * 3 + own.randint(0, 99)}

        def point(type, left, most, seconds, step):
            most = most or rank['maxStamina']
            comes = {'interval_sec': seconds, 'interval_point': step, 'point_next_time': NOW + seconds // 3 if left < most else 0} if seconds else {}
            return {'type': type, 'point': left, 'point_max': most, **comes}

        home = 100100101
        return {
            'user': [{'sex': 'Unknown', 'comment': '灯りをつけてから寝ます。ときどき、つけたまま寝ます。', 'profile_cardid': 100500101,
                      'paypoint_googleplay': 820, 'paypoint_free': 6480}],
            'user_name': [{'name': '坂の上のユウ'}],
            'user_status': [{
                'rank': RANK, 'total_exp': rank['totalExp'] + 700,
                'homeuitab_home_battle_cardid': home, 'homeuitab_quest_battle_cardid': 100400101,
                'homeuitab_chara_battle_cardid': 100300101, 'homeuitab_story_battle_cardid': 100500101,
                'quest_complete_num': DONE['PveWin'], 'battle_card_num': len(battle), 'assist_card_num': len(assist),
                'rune_storage_extend': self.constants['rune_inventory_extend_count_max'], 'max_damage': 48210,
                'home_charas': {'home_charas': [{'cardid': card, 'is_card_effect_on': 1} for card in (home, 100500101, 100700101)]},
                'select_user_titles': {'select_user_title_list': [{'select_user_title_id': 60011201}, {'select_user_title_id': 40001300}]}}],
            'user_user_title': [{'user_titleid': title, 'state': 'Open' if title == titles[-1] else 'OpenChecked',
                                 'received_time': NOW - (len(titles) - place) * 6 * DAY} for place, title in enumerate(titles)],
            'user_tutorial': [{'complete_flag': (1 << 18) - 2}],
            'user_flag': [{'flag_type': 'SubTutorial', 'flag_index': index, 'flag': flag} for index, flag in seen.items()] +
                         [{'flag_type': 'Mission', 'flag': 14}, {'flag_type': 'UserExpansion', 'flag': 3}],
            'user_device': [{'push_enable_flag': 63}],
            'user_battle': [{}],
            'user_guild': [{'cache_guildid': GUILD, 'cache_guild_name': guild['name'], 'post_type': 'General', 'user_guild_exp_point_num': 8640}],
            'user_arena': [
                {'arena_type': 'Normal', 'seasonid': 1, 'arena_last_rank': 9, 'arena_best_rank': 7, 'arena_all_time_best_rank': 5},
                {'arena_type': 'Trinity', 'seasonid': 1, 'arena_last_rank': 14, 'arena_best_rank': 11, 'arena_all_time_best_rank': 9}],
            'user_office_work': [{'worker_slots': [*(self.work(slot, *work) for slot, work in enumerate(AT_WORK, 1)), {'is_lock': [1]}]}],
            'user_present_box_count_cache': [{'count': PRESENTS}],
            'user_raid_battle_count_cache': [{}],
            'user_shop': [{'shopid': row['key'], 'state': 'Open'} for row in self.tables('shop')],
            'user_shop_normal_lineups': [{'shopid': 1}, {'shopid': 6}],
            'user_purchase_item': [{'purchase_itemid': item, 'enable_time': NOW - (30 - left) * DAY, 'limit_time': [NOW + left * DAY]}
                                   for item, left in PASSES.items()],
            'user_limited_point': [point(type, *values) for type, values in POINTS.items()],
            'user_money': [{'type': type, 'num': num} for type, num in MONEYS.items()] +
                          [{'type': type, 'param': event, 'num': num} for (type, event), num in EVENT_MONEYS.items()],
            'user_record': [{'record_count_type': type, 'record_total': total} for type, total in DONE.items()],
            'user_event_top': [{'event_topid': 1, 'state': 'Open'}],
            'user_event': [{'eventid': event} for event in EXPLAINED],
            'user_story_type': [{'story_type': type} for type in ('MainQuest', 'Side', 'Grow', 'Event', 'Chara', 'MainStory', 'TowerQuest')],
            'user_story': stories, 'user_story_book': books, 'user_story_series': series,
            'user_chara': characters, 'user_battle_card': battle, 'user_assist_card': assist,
            'user_deck_type': [{'deck_type': type, 'select_deckid': number} for type, number in
                               {deck[0]: deck[1] for deck in reversed(DECKS)}.items()],
            'user_deck_group': [{'deck_type': 'Common', 'group_idx': index, 'name': name or f'グループ{index + 1}'} for index, name in enumerate(GROUPS)],
            'user_deck': self.make_decks(),
            'user_stamp': [{'stampid': row['key']} for row in self.tables('stamp') if row['key'] not in UNOWNED['stamp']],
            'user_office_furniture': [{'uniqid': number, 'furnitureid': row['key'], 'placement': number % 2} for number, row in enumerate(
                (row for row in self.tables('officeroomfurniture') if row['key'] not in UNOWNED['officeroomfurniture']), 1)],
            'user_item': [{'uniqid': number, **held(*item)} for number, item in enumerate(items, 1)],
            'user_mission': missions, 'user_rune': runes,
        }, presents


def tidy(value):
    """Without what is 0 or empty; lists keep their places."""
    if isinstance(value, dict): return {key: tidy(inner) for key, inner in value.items() if inner not in (0, '', [], {}, None)}
    return [tidy(inner) for inner in value] if isinstance(value, (list, tuple)) else value


def line(record): return json.dumps(tidy(record), ensure_ascii=False)


def main():
    options = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    options.add_argument('--content', default=os.path.join(ROOT, 'content'))
    folder = options.parse_args().content
    kinds, presents = Player(Tables(folder)).make()
    parts = [f'"as_of": {NOW}']
    for kind, records in kinds.items():
        parts.append(f'"{kind}": [{{"modify": [\n    ' + ',\n    '.join(map(line, records)) + '\n  ]}]')
    parts.append('"store": ' + line(STORE))
    parts.append('"recapture_victories": ' + line([NOW - hours * HOUR for hours in VICTORIES]))
    parts.append('"won_battles": ' + line(WON))
    parts.append('"presents": [\n    ' + ',\n    '.join(map(line, presents)) + '\n  ]')
    with open(os.path.join(folder, 'server/grown_player.json'), 'w', encoding='utf-8') as file: file.write('{\n  ' + ',\n  '.join(parts) + '\n}\n')


if __name__ == '__main__': main()
