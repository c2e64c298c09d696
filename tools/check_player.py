#!/usr/bin/env python3
"""Checks that a player of content/server/ could be real: that everything exists, fits and is allowed by the tables.
`servers --check` tells whether the servers can read it at all.

    check_player.py [--content FOLDER] [grown_player]

Tells what is wrong, then what the player has. It also names cards and items that the tables have got since the file was made.
"""
import argparse
import collections
import csv
import json
import os
import re
import sys

ROOT = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..')
RARITIES = ['None', 'N', 'R', 'Sr', 'Ssr', 'Ur']
TEAMS = {'ArenaTrinityDefence': 3, 'ArenaTrinityAttack': 3, 'EventGuildBattleRaid': 3}
DECKS = {'Common': [group * 100 + number for group in range(1, 7) for number in range(1, 8)], 'ArenaDefence': [1],
         'EventRaid': range(1, 6), 'EventRaidRescue': range(1, 6), 'EventGuildBattleRaid': [1], 'RecaptureBattle': [1, 2, 3],
         'ArenaTrinityDefence': [1], 'ArenaTrinityAttack': [1], 'EventLimitedPvpDefence': [1]}
faults = []


def expect(is_right, *what):
    if not is_right: faults.append(' '.join(map(str, what)))
    return is_right


class Check:
    def __init__(self, folder, name):
        self.folder, self.tables = folder, {}
        self.has_all = name == 'grown_player'
        with open(os.path.join(folder, 'server', name + '.json'), encoding='utf-8') as file: self.file = json.load(file)
        with open(os.path.join(folder, 'server/everybody.json'), encoding='utf-8') as file: everybody = json.load(file)
        self.constants = everybody['server_const'][0]['modify'][0]
        self.events = {event['event_topid']: event for event in everybody['event_top_cache'][0]['modify']}
        with open(os.path.join(folder, 'server/common_result.json'), encoding='utf-8') as file: self.schedule = json.load(file)['tag_schedule_version']

    def table(self, name, key='key'):
        if (name, key) not in self.tables:
            paths = [os.path.join(self.folder, part, name + '.csv') for part in ('tables', 'server')]
            with open(next(path for path in paths if os.path.exists(path)), encoding='utf-8') as file:
                lines = [line for line in file if line.strip() and not re.match(r'#( |$)|@', line)]
            rows = {}
            for row in csv.DictReader(lines):
                row = {field: int(text) if re.fullmatch(r'-?\d+', text or '') else text for field, text in row.items()}
                rows.setdefault(row[key], []).append(row)
            self.tables[name, key] = rows
        return self.tables[name, key]

    def row(self, table, key, place):
        rows = self.table(table).get(key)
        return rows[0] if expect(rows, place, 'names', key, 'which', table, 'lacks') else None

    def is_released(self, row): return not row['scheduleTag'] or self.table('scheduletaglist')[row['scheduleTag']][0]['scheduleVer'] <= self.schedule

    def all(self, kind): return [one for diff in self.file.get(kind, []) for one in diff.get('modify', [])]
    def one(self, kind): return (self.all(kind) or [{}])[0]

    # ---- what players have

    def check_numbers(self):
        for kind, field in (('user_battle_card', 'battle_card_uniqid'), ('user_assist_card', 'assist_card_uniqid'), ('user_item', 'uniqid'),
                            ('user_rune', 'uniqid'), ('user_office_furniture', 'uniqid')):
            expect(all(0 < one[field] <= 1000 for one in self.all(kind)), kind, 'has numbers above 1000, which the server gives out')

    def check_reward(self, place, reward):
        type, id, event = reward['type'], reward.get('id', 0), reward.get('param1', 0)
        table = {'Item': 'item', 'Rune': 'itemrune', 'BattleCard': 'battlecard', 'AssistCard': 'assistcard', 'Stamp': 'stamp', 'UserTitle': 'usertitle',
                 'OfficeFurniture': 'officeroomfurniture'}.get(type)
        if table: self.row(table, id, place)
        expect(reward.get('num', 0) > 0, place, 'gives nothing:', reward)
        if type.startswith('MoneyEvent') or type == 'MoneyFloodCoopTicket': expect(event in self.events, place, type, 'of an event that there is not:', event)

    def check_status(self):
        status = self.one('user_status')
        rank, ranks = status['rank'], self.table('userrank')
        expect(ranks[rank][0]['totalExp'] <= status.get('total_exp', 0) < ranks[rank + 1][0]['totalExp'], 'experience isn’t that of the rank')
        for kind in ('battle', 'assist'): expect(status[f'{kind}_card_num'] == len(self.all(f'user_{kind}_card')), 'another number of', kind, 'cards')
        owned = {card['battle_cardid'] for card in self.all('user_battle_card')}
        shown = [status[field] for field in status if field.startswith('homeuitab')] + [chara['cardid'] for chara in status['home_charas']['home_charas']]
        for card in shown: expect(card in owned, 'home shows the card', card, 'that the player lacks')
        titles = {title['user_titleid'] for title in self.all('user_user_title')}
        for title in titles: self.row('usertitle', title, 'a title')
        for title in status['select_user_titles']['select_user_title_list']:
            expect(title.get('select_user_title_id', 0) in titles | {0}, 'wears a title that the player lacks')
        for point in self.all('user_limited_point'):
            if point['type'] == 'Stamina': expect(point['point_max'] == ranks[rank][0]['maxStamina'], 'stamina isn’t that of the rank')
        guild = self.one('user_guild')
        row = guild and self.row('guilds', guild['cache_guildid'], 'the guild')
        if row: expect(row['name'] == guild['cache_guild_name'], 'the guild has another name')

    def check_cards(self):
        rank = self.one('user_status')['rank']
        for kind in ('battle', 'assist'):
            for card in self.all(f'user_{kind}_card'):
                number = card[f'{kind}_cardid']
                row = self.row(f'{kind}card', number, 'a card')
                if not row: continue
                expect(self.is_released(row), number, 'isn’t released yet, so no list shows it')
                level, breaks, powerups, skill = (card.get('card_grow_' + part, 0) for part in ('rank', 'limit_break_count', 'powerup_rank', 'skill_rank1'))
                expect(1 <= level <= rank, number, 'has level', level)
                expect(RARITIES.index(row['rarity']) <= breaks <= 6, number, 'has', breaks, 'limit breaks')
                expect(1 <= powerups <= 10 and self.table('cardpoweruprank')[powerups][0]['needCardRank'] <= level, number, 'has power-up rank', powerups)
                expect(1 <= skill <= self.constants[f'card_skill_rank_max_limit_break_{breaks}'], number, 'has skill rank', skill)
                rate = self.constants['card_rank_exp_rate_rarity_' + row['rarity'].lower()] / 100
                least, end = (self.table('cardrank')[at][0]['totalExp'] * rate for at in (level, level + 1))
                exp = card.get('card_grow_exp', 0)
                expect(least - 1 <= exp < end, number, 'has the experience', exp, 'at level', level)
                expect(level < rank or exp <= least, number, 'has more experience than the player’s rank allows')
                slots = card.get('card_grow_open_rune_slot_count', 0)
                expect(slots == 0 or self.table('cardopenruneslot')[slots][0]['needLimitBreakCount'] <= breaks, number, 'has', slots, 'more rune slots')
            enemies = 1_000_000_000
            missing = {key for key, (row, *_) in self.table(f'{kind}card').items() if key < enemies and self.is_released(row)} - {card[f'{kind}_cardid'] for card in self.all(f'user_{kind}_card')}
            expect(not missing or not self.has_all, 'new in the tables:', *missing)
        ranks = self.table('chararank')
        for chara in self.all('user_chara'):
            at, exp = chara['chara_rank'], chara.get('chara_exp', 0)
            expect(ranks[at][0]['totalExp'] <= exp and (at + 1 not in ranks or exp < ranks[at + 1][0]['totalExp']), 'character', chara['charaid'], 'at rank', at)

    def check_runes(self):
        lots = {lot: {row['key'] for row in rows} for lot, rows in self.table('itemrunesublottery', 'group').items()}
        runes = {}
        for rune in self.all('user_rune'):
            row = self.row('itemrune', rune['runeid'], 'a rune')
            if not row: continue
            runes[rune['uniqid']] = row
            expect(1 <= rune['lv'] <= self.constants['rune_rank_limit_' + row['rarity'].lower()], 'rune', rune['uniqid'], 'has rank', rune['lv'])
            subs = [rune.get(f'subid{place}', 0) for place in (1, 2, 3)]
            fixed = [row.get(f'subId{place}') or 0 for place in (1, 2, 3)]
            expect(subs == fixed if any(fixed) else all(sub in lots[row['lotName']] for sub in subs if sub), 'rune', rune['uniqid'],
                   'can’t have the sub effects', subs)
            expect(subs == sorted(subs, key=lambda sub: sub == 0), 'rune', rune['uniqid'], 'has a gap in its sub effects')
        storage = self.constants['inventory_rune_max'] + self.one('user_status').get('rune_storage_extend', 0) * self.constants['rune_inventory_extend_step']
        expect(len(runes) <= storage, len(runes), 'runes, and room for', storage)
        return runes

    def check_worn(self, place, card, worn, runes):
        row = self.table('battlecard')[card['battle_cardid']][0]
        expect(len(worn) == 5, place, 'has', len(worn), 'places for runes')
        for at, rune in enumerate(worn, 1):
            if not rune: continue
            expect(at <= 3 + card.get('card_grow_open_rune_slot_count', 0), place, 'wears a rune in a closed place:', at)
            if expect(rune in runes, place, 'wears a rune that the player lacks:', rune):
                expect(runes[rune]['runeShape'] == row[f'runeSlotShape{at}'], place, 'wears a rune that doesn’t fit:', rune)

    def check_decks(self, runes):
        battle = {card['battle_card_uniqid']: card for card in self.all('user_battle_card')}
        assist = {card['assist_card_uniqid']: card for card in self.all('user_assist_card')}
        expect(not battle.keys() & assist.keys(), 'battle and assist cards with the same number')
        for number, card in battle.items():
            presets = card.get('rune_presets', {}).get('rune_presets', [])
            expect(len(presets) <= 3, number, 'has', len(presets), 'presets')
            for preset in presets: self.check_worn(f'preset of {card["battle_cardid"]}', card, preset['rune_uniqids'], runes)
        sent = collections.Counter()  # recapture decks share no card
        for deck in self.all('user_deck'):
            type = deck['deck_type']
            place = f'deck {type} {deck["deckid"]}'
            expect(deck['deckid'] in DECKS[type], place, 'has a wrong number')
            expect(len(deck['decks']) == TEAMS.get(type, 1), place, 'has', len(deck['decks']), 'teams')
            cards, helpers, worn = [], [], []
            for team in deck['decks']:
                expect(len(team['slots']) == 4, place, 'has', len(team['slots']), 'places')
                places = [slot.get('battle_card_uniqid', 0) for slot in team['slots']]
                expect(places == sorted(places, key=lambda card: card == 0), place, 'has a gap')
                cards += [card for card in places if card]
                for slot in team['slots']:
                    card, own = slot.get('battle_card_uniqid', 0), [one for one in slot.get('assist_card_uniqids', []) if one]
                    expect(len(slot.get('assist_card_uniqids', [])) in (0, 2), place, 'has another number of assist cards')
                    helpers += own
                    if card and expect(card in battle, place, 'has a card that the player lacks:', card):
                        self.check_worn(place, battle[card], slot.get('rune_uniqids', [0] * 5), runes)
                        worn += [rune for rune in slot.get('rune_uniqids', []) if rune]
                    elif not card: expect(not own and not any(slot.get('rune_uniqids', [])), place, 'has assist cards or runes without a card')
            for one in helpers: expect(one in assist, place, 'has an assist card that the player lacks:', one)
            for what in (cards, helpers, worn): expect(len(set(what)) == len(what), place, 'has something twice')
            if type == 'RecaptureBattle': sent.update(cards + helpers)
            for lent in deck.get('rental_decks', []): self.check_lent(place, type, lent, cards)
        expect(all(times == 1 for times in sent.values()), 'two recapture decks share a card')
        known = {(deck['deck_type'], deck['deckid']) for deck in self.all('user_deck')}
        for type in self.all('user_deck_type'): expect((type['deck_type'], type['select_deckid']) in known, 'the chosen deck is missing:', type)
        expect({type for type, _ in known} == {type['deck_type'] for type in self.all('user_deck_type')}, 'a type of decks without a chosen one')

    def check_lent(self, place, type, lent, cards):
        offers = {deck['rental_deckid']: deck for event in self.events.values() for offer in event.get('rental_decks', []) for deck in offer['rental_deck_infos']}
        expect(type == 'RecaptureBattle' and not cards, place, 'can’t be borrowed')
        if not expect(lent['rental_deckid'] in offers, place, 'is one that nobody offers'): return
        for slot in lent['rental_decks'][0]['slots']:
            for table, card in [('battlecard', slot['battle_cardid'])] + [('assistcard', card) for card in slot['assist_cardids']]:
                row = self.row(table, card, place)
                expect(row and row['element'] in offers[lent['rental_deckid']]['rental_deck_elements'], place, 'has another element than told:', card)

    def check_goods(self):
        keys, items = self.constants['item_card_limit_break_itemid'], set()
        cards = self.table('battlecard').keys() | self.table('assistcard').keys()
        for item in self.all('user_item'):
            self.row('item', item['itemid'], 'an item')
            items.add(item['itemid'])
            expect((item['itemid'] == keys) == (item.get('param', 0) in cards), 'item', item['itemid'], 'belongs to', item.get('param', 0))
            expect(0 <= item.get('num', 0) <= item.get('total', 0), 'item', item['itemid'], 'more than there ever were')
        missing = self.table('item').keys() - items
        expect(not missing or not self.has_all, 'new in the tables: item', *missing)
        for money in self.all('user_money'): self.check_reward('money', {**money, 'param1': money.get('param', 0)})
        for kind, field, table in (('user_stamp', 'stampid', 'stamp'), ('user_office_furniture', 'furnitureid', 'officeroomfurniture'), ('user_shop', 'shopid', 'shop')):
            for one in self.all(kind): self.row(table, one[field], kind)

    # ---- what players have done

    def check_stories(self):
        rows, stories = self.table('story'), {story['storyid']: story for story in self.all('user_story')}
        cleared = {story for story, record in stories.items() if record['state'] == 'OnceRewardReceived'}
        ranks = {chara['charaid']: chara['chara_rank'] for chara in self.all('user_chara')}
        told_from = {row.get(f'charaRankOpenRewardIndexName{place}'): rank for rank, (row, *_) in self.table('chararankbenefit').items()
                     for place in (1, 2, 3) if row.get(f'charaRankOpenRewardType{place}') == 'Story'}
        for story, record in stories.items():
            row = self.row('story', story, 'a story')
            if not row: continue
            goals = sum(1 << place for place in range(3) if row[f'subgoalid{place + 1}'])
            flag = record.get('subgoal_flag', 0)
            expect(flag in (0, 15) or flag | goals == 7, story, 'lacks stars that it doesn’t give:', flag)  # a victory reaches those
            expect(story in cleared or not flag, story, 'has stars and isn’t cleared')
            book, small = story // 100, story % 100
            if story // 100_000_000 == 5: opens = ranks[story // 10000 % 10000] >= told_from[row['indexName']]
            elif small not in (1, 81): opens = story - 1 in cleared
            elif small == 81: opens = max(other for other in rows if other // 100 == book and other % 100 < 80) in cleared
            elif book // 10 == 100010 and book % 100 > 1: opens = max(other for other in rows if other // 100 == book - 1 and other % 100 < 80) in cleared
            else: opens = True
            expect(opens, story, 'can’t be open yet')
        for story in cleared:
            if story // 100_000_000 != 5: expect(story + 1 not in rows or story + 1 in stories, story, 'is cleared, but the next one is closed')
        bosses = {story for story, (row, *_) in rows.items() if row['bossType'] != 'None'}  # their stars count with the usual stories
        for kind, number, field in (('user_story_book', 'story_bookid', ''), ('user_story_series', 'story_seriesid', None)):
            for record in self.all(kind):
                for hard, end in enumerate(('_normal', '_hard')) if field == '' else [(0, '')]:
                    group, size = record[number], 100 if field == '' else 10000
                    own = [one for story, one in stories.items() if story // size == group and (field is None or (story % 100 > 80 and story not in bosses) == hard)]
                    count = sum(1 for one in own for place in range(3) if rows[one['storyid']][0][f'subgoalid{place + 1}'] and one.get('subgoal_flag', 0) >> place & 1)
                    told = record.get('subgoal_clear_count' + end, 0)
                    expect(count == told, kind, group, end, 'tells', told, 'stars of', count)
                    for step in record.get('subgoal_total_reward_state' + end, []):
                        expect((step['state'] == 'Close') == (step['count'] > count), kind, group, 'gives', step['count'], 'too early or late')

    def check_missions(self):
        done = {record['record_count_type']: record['record_total'] for record in self.all('user_record')}
        cleared = {story['storyid'] for story in self.all('user_story') if story['state'] == 'OnceRewardReceived'}
        for mission in self.all('user_mission'):
            number, state, num, most = mission['missionid'], mission['state'], mission.get('num', 0), mission['num_max']
            row = self.row('mission', number, 'a mission')
            if not row: continue
            expect(num <= most and (num < most) == (state == 'Open'), 'mission', number, 'is', state, 'with', num, 'of', most)
            if row['completeCountType1'] == 'Record' and number // 100_000_000 in (4, 5):
                expect(num == min(done.get(row['completeCountrecordCountType1'], 0), most), 'mission', number, 'counts otherwise than the records')
            if row['completeCountType1'] == 'StoryClear': expect((row['completeCountParam1st1'] in cleared) == (num == 1), 'mission', number, 'against the stories')
            given = [(reward['type'], reward['id'], reward['num']) for reward in self.table('missionreward', 'group').get(number, [])]
            expect([(reward['type'], reward.get('id', 0), reward['num']) for reward in mission['rewards']] == given, 'mission', number, 'has other rewards')
            expect(number // 100_000_000 != 1 and number // 10000 != 39001, 'mission', number, 'is one of the day or week, which the server opens')

    def check_presents(self):
        presents, now = self.file.get('presents', []), self.file.get('as_of', 0)
        waiting = [present for present in presents if present.get('state', 'NotYet') == 'NotYet']
        told = self.one('user_present_box_count_cache').get('count', 0)
        expect(told == len(waiting), 'told are', told, 'presents of', len(waiting))
        expect(len({present['presentid'] for present in presents}) == len(presents), 'two presents with one number')
        for present in presents:
            place, limit = f'present {present["presentid"]}', present.get('limit_tm', 0)
            self.check_reward(place, present['reward'])
            expect(present['add_tm'] <= now, place, 'comes from the future')
            if present in waiting: expect(not limit or limit > now, place, 'should be gone')
            if present.get('state') == 'LimitOver': expect(0 < limit < now, place, 'isn’t over')
            expect(('receive_tm' in present) == (present.get('state') == 'Already'), place, 'was fetched or not')

    def run(self):
        self.check_numbers()
        self.check_status()
        self.check_cards()
        runes = self.check_runes()
        self.check_decks(runes)
        self.check_goods()
        self.check_stories()
        self.check_missions()
        self.check_presents()

    def tell(self):
        def count(kind, field): return dict(collections.Counter(record.get(field) for record in self.all(kind)))
        now, presents = self.file.get('as_of', 0), self.file.get('presents', [])
        runes = [row for rune in self.all('user_rune') for row in self.table('itemrune').get(rune['runeid'], [])]
        print('records:', {kind[5:]: len(self.all(kind)) for kind in self.file if kind.startswith('user_') and len(self.all(kind)) > 1})
        print('runes:', dict(collections.Counter(row['setName'] for row in runes)), dict(collections.Counter(row['rarity'] for row in runes)),
              'locked:', sum(rune.get('is_lock', 0) for rune in self.all('user_rune')))
        print('decks:', count('user_deck', 'deck_type'))
        print('missions:', count('user_mission', 'state'))
        print('presents:', dict(collections.Counter(present.get('state', 'NotYet') for present in presents)),
              'of', len({present['reward']['type'] for present in presents}), 'kinds, gone within a day:',
              sum(now < present.get('limit_tm', 0) < now + 86400 for present in presents))


def main():
    options = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    options.add_argument('--content', default=os.path.join(ROOT, 'content'))
    options.add_argument('name', nargs='?', default='grown_player')
    chosen = options.parse_args()
    check = Check(chosen.content, chosen.name)
    check.run()
    for fault in faults: print('!', fault)
    check.tell()
    print(len(faults), 'faults')
    sys.exit(bool(faults))


if __name__ == '__main__': main()
