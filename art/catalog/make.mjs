// Writes the tables of people, clubs, cups, levels, packs, missions, events and offers under content/Catalog. The same
// sources give the same text.
import { readFileSync, writeFileSync } from 'node:fs';
import { calendar } from './calendar.mjs';
import { FAMOUS, FIRST_SQUAD, PLACES, REFUSED } from './world.mjs';

const QUALITIES = ['COMMON', 'RARE', 'EPIC', 'LEGENDARY', 'MYTHICAL'], TYPES = ['Gk', 'Def', 'Mid', 'Fwd'];
const PRIZE = {
    PLAYER: 0, SKULLIES: 1, GEMS: 2, BOOSTER_PACK_SILVER: 6, BOOSTER_PACK_GOLD: 7, BOOSTER_PACK_PLATINUM: 8,
    BALL: 9, XP_BOOST: 10, NONE: 18, XP_CAN_1: 20, XP_CAN_2: 21, XP_CAN_3: 22, DROP_BAG: 24,
};
const { round, floor, min, max } = Math, range = n => [...Array(n).keys()];

// The map shows each cup on a ground of its own.
PLACES.forEach(({ id, location }, p) => {
    if (!range(10).includes(location) || PLACES.findIndex(place => place.location === location) < p)
        throw new Error(`world.mjs: ${id} has no ground of its own. There are ten, location 0 to 9, and each has its cup: add clubs to one`);
});

const written = [];
function table(id, rows) {
    const line = row => JSON.stringify(row).replace(/([,{])(?=")/g, '$1 ').replace(/^\{ /, '{').replace(/":/g, '": ');
    writeFileSync(new URL(`../../content/Catalog/${id}.json`, import.meta.url), `[\n${rows.map(line).join(',\n')}\n]\n`);
    written.push(`${id} ${rows.length}`);
}

// Chance that hangs from a name alone: a new person changes nobody else.
function dice(name) {
    let s = 2166136261;
    for (const c of name) s = Math.imul(s ^ c.charCodeAt(0), 16777619) >>> 0;
    const next = () => {
        s = s + 0x6D2B79F5 >>> 0;
        let t = Math.imul(s ^ s >>> 15, s | 1);
        t ^= t + Math.imul(t ^ t >>> 7, t | 61);
        return ((t ^ t >>> 14) >>> 0) / 2 ** 32;
    };
    const mix = list => {
        const l = [...list];
        for (let i = l.length; i > 1; --i) {
            const k = floor(next() * i);
            [l[k], l[i - 1]] = [l[i - 1], l[k]];
        }
        return l;
    };
    next();
    return { next, pick: list => list[floor(next() * list.length)], mix };
}

// ---- levels ------------------------------------------------------------------------------------------------------------
// One scale of experience for all cards. A level costs an eighth more than the one before it, whatever the quality; but those
// that the quality below has, too, cost little: whoever evolves goes through them again. One match raises by one level at most;
// so that a full bar means a level, each costs what a match of the first cups brings.
const BANDS = { COMMON: [1, 15], RARE: [5, 24], EPIC: [10, 34], LEGENDARY: [15, 44], MYTHICAL: [20, 54] };
const AGAIN = 0.15, A_MATCH = 75;
const levels = [];
Object.entries(BANDS).forEach(([quality, [first, last]], q, bands) => {
    const reachedBefore = q ? bands[q - 1][1][1] : 0;
    for (let level = first; level <= last; ++level) {
        const whole = round(8 * 1.125 ** (level - 1)) * 5;
        levels.push({
            Id: `${quality.toLowerCase()}${level}`, PlayerQuality: QUALITIES.indexOf(quality), QualityLevel: level - first + 1,
            AbsLevel: level, RequiredXP: level < reachedBefore ? max(A_MATCH, round(whole * AGAIN)) : whole,
        });
    }
});
table('playerLevelProgress', levels);
// Experience at which a quality's level begins
const startOf = (quality, level) => {
    const at = levels.findIndex(l => l.PlayerQuality === quality && l.AbsLevel === level);
    return levels.slice(0, at).reduce((sum, l) => sum + l.RequiredXP, 0);
};

// ---- people ------------------------------------------------------------------------------------------------------------
const SKIN = ['#F2C7A0', '#E0A578', '#C98556', '#9C6040', '#6E4230'];
const HAIR = ['#3A2333', '#6B3B2E', '#B5562F', '#E8B04B', '#2B1F2E', '#CFC6D6'];
const WILD = ['#FF7057', '#4FB6FF', '#4FDB9A', '#F57FDD', '#FFE08A'];   // for stars, and for those from far out
const INK = '#2B1A48', NIGHT = '#1A0F2E', PAPER = '#FFF5E1', CORAL = '#FF7057', SUN = '#FFC933', PLUM = '#5A4388';
const hair = { short: 1, flat: 2, puff: 3, bun: 4, tail: 5, crest: 6, bob: 7, braids: 8, under: 9 };
const brows = { soft: 1, bushy: 2, arch: 3, lash: 4, calm: 5 };

const OTHER_HAIR = { hobnax: '#3A2333' };   // he looked like Bisket's twin

function look(id, { type, place, slot, number, kit, mates = new Set(), quality, fixed }) {
    const d = dice(`look ${id}`), isFemale = fixed ? !!fixed[7].isFemale : d.next() < 0.48, wild = place > 6 || quality > 2 ? 0.45 : 0.04;
    const pieces = isFemale
        ? [hair.puff, hair.bun, hair.tail, hair.bob, hair.braids, hair.short]
        : [hair.short, hair.flat, hair.puff, hair.crest, hair.tail, 0];
    let piece, colour;
    const head = () => piece + (colour === '#2B1F2E' ? '#3A2333' : colour);   // nobody sees one black from the other
    // team mates are told apart from behind
    do [piece, colour] = [d.pick(pieces), d.next() < wild ? d.pick(WILD) : d.pick(HAIR)]; while (mates.has(head()));
    const extra = d.next(), beard = !isFemale && extra < 0.3 ? 1 + floor(d.next() * 4) : 0;
    const attach = extra > 0.82 ? 1 + floor(d.next() * 3) : 0;
    if (attach === 2) piece = hair.under;
    if (fixed) [, , , , , piece, colour] = fixed;
    colour = OTHER_HAIR[id] ?? colour;
    mates.add(head());
    const keeper = type === 0, [pattern, first, second] = keeper ? kit.keeper : kit.shirt;
    const person = {
        pid: id, hairNum: piece, hairColor: colour, beardNum: fixed ? 0 : beard, beardColor: colour,
        eyeColor: NIGHT, skinColor: fixed?.[4] ?? d.pick(SKIN),
        shirtPattern: pattern, shirtColor1: first, shirtColor2: second, playerNum: number,
        eyebrowsNum: isFemale ? d.pick([brows.lash, brows.lash, brows.arch]) : d.pick([brows.soft, brows.bushy, brows.calm, brows.arch]),
        eyebrowsColor: colour === '#CFC6D6' ? '#6B3B2E' : colour,
        shortsColor: kit.shorts, socksColor: kit.socks, shoesColor: kit.shoes, isGoalKeeper: keeper,
        attachNum: fixed ? 0 : attach, attachColor: attach === 3 ? INK : d.pick([CORAL, SUN, PLUM, PAPER]),
        hasTeeth: d.next() < 0.4, glovesColor: CORAL,
        fieldPos: slot, playerType: type, isCollectible: !!kit.collectible, isFemale, ...fixed?.[7],
    };
    return { Id: id, playerData: person };
}

// Skills: speed, shot, precision, defence, dribbling, physique. What a type gains in one it lacks in another, so that
// all players of a quality are worth the same.
const MEAN = [0.36, 0.46, 0.56, 0.66, 0.75];
const LEAN = [
    [-0.04, -0.12, -0.04, 0.22, -0.12, 0.1],
    [-0.02, -0.1, -0.06, 0.16, -0.06, 0.08],
    [0.02, -0.02, 0.06, -0.04, 0.06, -0.08],
    [0.06, 0.12, 0.05, -0.16, 0.05, -0.12],
];
const SKILLS = ['BaseSpeed', 'BaseShoot', 'BaseShootPrecision', 'BaseDefense', 'BaseDribble', 'BasePhysic'];
// Of the perks there are only those that a match reads
const PERKS = [[15, 19, 5, 12], [3, 8, 12, 7, 5], [1, 10, 6, 12, 5, 7], [9, 10, 5, 2, 7, 6]];
const SUPER_KICKS = [1, 2, 3, 4, 5, 6, 7, 8];

function skills(id, type, quality, off = 0) {
    const d = dice(`skills ${id}`), own = range(6).map(() => d.next() - 0.5), middle = own.reduce((a, b) => a + b) / 6;
    const points = own.map((o, i) => (MEAN[quality] + off + (LEAN[type][i] + (o - middle) * 0.2) * (quality > 2 ? 0.75 : 1)) * 200);
    const whole = points.map(round);
    whole[d.pick([0, 5])] += round(points.reduce((a, b) => a + b)) - whole.reduce((a, b) => a + b);   // what rounding took
    return Object.fromEntries(SKILLS.map((name, i) => [name, whole[i] * 5]));
}

const looks = [], people = [], taken = new Set([...FAMOUS.map(f => f[0]), ...FIRST_SQUAD, ...REFUSED]);
function* names({ id, begin, end }) {
    const d = dice(`names ${id}`), all = begin.flatMap(b => end.map(e => b + e));
    for (const name of d.mix(all)) if (name.length < 10 && !taken.has(name)) { taken.add(name); yield name; }
}

function person(name, { type, quality, place, slot, number, kit, mates, collectable, fixed, off = 0, npc = 0 }) {
    const id = name.toLowerCase();
    looks.push(look(id, { type, place, slot, number, kit: { ...kit, collectible: collectable === 1 }, mates, quality, fixed }));
    return card(id, name, { type, quality, album: kit.album, collectable, off, npc });
}

function card(id, name, { type, quality, album, collectable, off = 0, npc = 0 }) {
    const d = dice(`person ${id}`), perks = d.mix(PERKS[type]).slice(0, [d.next() < 0.3 ? 1 : 0, 1, 2, 3, 4][quality]);
    people.push({
        Id: id, Name: name, AppearanceId: id, CollectablePack: collectable, PlayerQuality: quality, PlayerType: type,
        ...album && { AlbumCategory: album }, ...npc && { NpcAbsLevel: npc }, ...skills(id, type, quality, off),
        ...Object.fromEntries(perks.map((perk, i) => [`Perk${i + 1}`, perk])),
        AmAttack: d.pick(SUPER_KICKS),
        AttitudeAnimation: quality || d.next() < 0.3 ? `attitude${1 + floor(d.next() * 18)}` : 'Idle',
        ...collectable === 1 && { ProbsToGet: 100 },
    });
    return id;
}

const [G, D, M, F] = [0, 1, 2, 3], FIELD = [D, D, D, F, M, F];   // line-up: three at the back, three in front
const home = { shirt: [4, SUN, CORAL], keeper: [0, PLUM, SUN], shorts: INK, socks: PAPER, shoes: CORAL };
const namesOf = PLACES.map(names);

// Those a new club begins with: nobody collects them.
const STARTERS = [[G, 0, 6], [D, 0, 10], [F, 0, 8], [F, 1, 4]];
const own = STARTERS.flatMap(([type, quality, count]) => range(count).map(() => [type, quality]));
own.forEach(([type, quality], i) => {
    const fixed = FAMOUS.find(f => f[0] === FIRST_SQUAD[i]);
    person(FIRST_SQUAD[i], {
        type, quality, place: 0, slot: type === G ? 0 : type === D ? 1 + i % 3 : 4 + i % 3, number: type === G ? 1 : 2 + i % 28,
        kit: { ...home, album: 'backyard' }, collectable: 0, fixed,
    });
});

// The album: 22 of every place. Each quality has all types; who is famous takes the first place that fits.
PLACES.forEach((place, p) => {
    const turn = [G, D, M, F], cast = [
        ...[G, D, D, D, M, M, F, F].map(t => [t, 0]), ...[G, D, D, M, M, F].map(t => [t, 1]), ...[D, M, F, turn[p % 4]].map(t => [t, 2]),
        ...range(4).filter(t => t !== (p + 1) % 4).map(t => [t, 3]), [turn[(p + 1) % 4], 4],
    ];
    const [, , , first, second] = place.clubs[0];
    const kit = {
        shirt: [place.clubs[0][2], first, second], keeper: [0, second, first],
        shorts: INK, socks: PAPER, shoes: CORAL, album: place.id,
    };
    const famous = FAMOUS.filter(f => f[1] === place.id && f[0] !== 'Gubbin');
    cast.forEach(([type, quality], i) => {
        const at = famous.findIndex(f => TYPES.indexOf(f[2]) === type && QUALITIES.indexOf(f[3]) === quality);
        const fixed = at < 0 ? undefined : famous.splice(at, 1)[0];
        // Of the highest quality none lies in a pack: they are won, or made.
        person(fixed?.[0] ?? namesOf[p].next().value, {
            type, quality, place: p, slot: type === G ? 0 : 1 + i % 6, kit, collectable: quality === 4 ? 2 : 1, fixed,
            number: type === G ? 1 : 2 + (i * 9 + p) % 28,   // the best of all places meet in one team
        });
    });
    if (famous.length) throw new Error(`no place for ${famous.map(f => f[0])}`);
});

// What makers have pasted from their editors, below the names of the columns. Cells past the first few may be left out.
const NAMES = {
    AlignmentType: ['Balanced', 'Offensive', 'Defensive'],
    EmblemOnShirt: ['None', 'Left', 'Right', 'Center'],
    PlayerQuality: QUALITIES,
};
function pasted(id, least) {
    const lines = readFileSync(new URL(`${id}.tsv`, import.meta.url), 'utf8').replace(/^\uFEFF/, '').split(/\r?\n/).filter(line => line);
    // Spreadsheets put cells with quotes into quotes.
    const plain = cell => /^".*"$/.test(cell) ? cell.slice(1, -1).replaceAll('""', '"') : cell;
    const [columns, ...rows] = lines.map(line => line.split('\t').map(plain));
    return rows.map((cells, i) => {
        const wrong = what => { throw new Error(`${id}.tsv: ${cells[0]} ${what}`); };
        if (rows.findIndex(other => other[0] === cells[0]) < i) wrong('stands twice: delete the older row, or give one of them another id');
        if (cells.length < (least ?? columns.length) || cells.length > columns.length)
            wrong(`has ${cells.length} columns instead of ${columns.length}`);
        return Object.fromEntries(cells.map((cell, i) => [columns[i], cell]).filter(([, cell]) => cell).map(([column, cell]) => {
            if (NAMES[column])
                return [column, NAMES[column].includes(cell) ? NAMES[column].indexOf(cell) : wrong(`has no ${column} called ${cell}`)];
            return [column, column !== 'Id' && /^\d+$/.test(cell) ? Number(cell) : cell];
        }));
    });
}
const rivals = pasted('teams'), has = (rows, id) => rows.some(row => row.Id === id);
// Such a row takes the place of the one with its id.
const put = (rows, own) => has(rows, own.Id) ? rows.splice(rows.findIndex(row => row.Id === own.Id), 1, own) : rows.push(own);

// ---- clubs -------------------------------------------------------------------------------------------------------------
// From match to match rivals gain levels; from place to place they gain quality too.
// Above the first difficulty levels may pass their quality's ceiling, but never 54. Who has just won a cup on the map should
// win it at the second difficulty in most tries, at the third in some, at the fourth hardly ever. From the sixth cup on he loses
// most knockouts at the map's own levels already: there the second is harder by a single level.
const RIVALS = [   // quality, first and last level, what the other difficulties add
    [0, 1, 5, [3, 9, 16]],
    [0, 5, 10, [5, 13, 22]],
    [1, 9, 14, [2, 9, 20]],
    [1, 15, 20, [1, 8, 22]],
    [2, 17, 22, [1, 6, 17]],
    [2, 23, 27, [1, 5, 15]],
    [2, 28, 32, [1, 4, 15]],
    [3, 31, 37, [1, 3, 9]],
    [3, 38, 42, [1, 3, 6]],
    [4, 41, 48, [1, 2, 4]],
];
// On the map. A new club gains a level a match: what rose as slowly as elsewhere would be won easily to the end.
// Nobody there may be as strong as the second cup's first.
const FIRST_CUP = [1, 2, 5, 5, 5, 5];
const STARS = [0, 7, 16, 29, 42, 53, 65, 78, 89, 100];   // that open each cup
const crest = (id, shape, shapeColor, pattern, one, two, decoration) => ({
    Id: id, EmblemJsonB64: {
        eid: id, shapeEntryId: `shape${shape}`, shapeColor,
        shapePosX: 0, shapePosY: 0, shapeScale: 1, shapeRotation: 0, shapeSilbingIndex: 0,
        patternEntryId: `pattern${pattern}`, patternColor1: one, patternColor2: two,
        patternPosX: 0, patternPosY: 0, patternScale: 1, patternRotation: 0,
        labels: [], decos: decoration ? [{
            decoEntryId: `decoration${decoration}`,
            decoPosX: 0, decoPosY: 0, decoScale: 0.7, decoRotation: 0, decoSiblingIndex: 2, decoFlipX: false,
        }] : [],
    },
});
const OURS = [SUN, CORAL, '#FF9F38'];   // a new club's, and what looks like them: no rival has such shorts, socks or keepers
const KEEPER_SHIRTS = [['#4FB6FF', PLUM], ['#F57FDD', PLUM], ['#4FDB9A', PLUM]];
const teamRow = (id, {
    alignment = 0, keeper, field, bench = [], shirt, gk, shorts, socks, gkShorts = INK, gkSocks = shorts, side = 1,
}) => ({
    Id: id, AlignmentType: alignment, Emblem: id, EmblemOnShirt: side,
    GoalKeeper: keeper, Players: field.join(';'), AlternatePlayers: bench.join(';'),
    ShirtPattern: shirt[0], ShirtColor1: shirt[1], ShirtColor2: shirt[2], ShortColor: shorts, SocksColor: socks,
    GKShirtPattern: gk[0], GKShirtColor1: gk[1], GKShirtColor2: gk[2], GKShortColor: gkShorts, GKSocksColor: gkSocks,
});

const teams = [], crests = [], cups = [], matches = [];
const yard = { shirt: home.shirt, gk: home.keeper, shorts: home.shorts, socks: home.socks };
const ofType = (type, quality = 0) =>
    people.filter(p => p.CollectablePack === 0 && p.PlayerType === type && p.PlayerQuality === quality).map(p => p.Id);
const [keepers, backs, strikers, wonders] = [ofType(G), ofType(D), ofType(F), ofType(F, 1)];
teams.push(teamRow('default', {
    ...yard, keeper: keepers[0], field: [...backs.slice(0, 3), ...strikers.slice(0, 3)], bench: [keepers[1], backs[3], wonders[0]],
}));
crests.push(crest('default', 3, SUN, 3, SUN, CORAL, 1));
// Training partners: each drill shows no more than it needs.
const sparring = { shirt: [0, '#4FB6FF', PAPER], gk: [0, '#F57FDD', PLUM], shorts: PAPER, socks: '#4FB6FF' };
for (const [id, kit, at, count] of [
    ['tutorialTeam1', yard, 1, 3],
    ['tutorialTeam2', sparring, 2, 2],
    ['tutorialTeam1Complete', yard, 1, 6],
    ['tutorialTeam2Complete', sparring, 2, 6],
]) {
    const field = [...backs.slice(at * 3, at * 3 + 3), ...strikers.slice(at * 3 - 1, at * 3 + 2)], full = count === 6;
    const team = teamRow(id, {
        ...kit, keeper: keepers[at], field: field.slice(0, count), bench: full ? [keepers[at + 2], backs[9], wonders[at]] : [],
    });
    teams.push({ ...team, Emblem: at === 1 ? 'default' : 'sparring' });
}
crests.push(crest('sparring', 1, '#4FB6FF', 1, '#4FB6FF', PAPER, 59));
crests.push(crest('emblem1', 2, PAPER, 1, PLUM, PLUM, 2));   // a new team's in the makers' editor

let number = 0, drawn = 0;
const asked = {};   // what a cup asks of the people of a maker's rival, by their places in his line-up
PLACES.forEach((place, p) => {
    const cup = `cup_${place.id}`, [quality, weakest, strongest, harder] = RIVALS[p], base = Object.values(BANDS)[quality][0];
    const strongestAt = place.clubs.findLastIndex(club => club.length > 1);   // makers' rivals follow, each a little above the one before
    cups.push({
        Id: cup, CupName: place.cup, CupIcon: `cup_${String(p + 1).padStart(2, '0')}`, LocationId: place.location,
        MatchType: 0, UnlockLevel: p + 1, Stars: STARS[p],
    });
    place.clubs.forEach(([name, decoration, pattern, one, two, alignment], i) => {
        ++number;
        const id = name.toLowerCase().replace(/[^a-z]/g, ''), d = dice(`club ${id}`);
        if (matches.some(m => m.TeamId === id)) throw new Error(`world.mjs: ${name} stands twice`);
        const share = min(1, i / strongestAt), last = i === place.clubs.length - 1;
        const level = round(weakest + (strongest - weakest) * share) - base, onMap = p ? level : (FIRST_CUP[i] ?? strongest) - base;
        const gk = KEEPER_SHIRTS.find(([face]) => ![one, two, place.grass].includes(face));
        const kit = {
            shirt: [pattern, one, two], keeper: [i % 12, ...gk],
            shorts: d.pick([INK, two, PAPER].filter(c => c !== one && !OURS.includes(c))),
            socks: d.pick([one, two, PAPER].filter(c => !OURS.includes(c))), shoes: d.pick([INK, CORAL, PAPER]),
        };
        const mates = new Set(), shirts = d.mix(range(28).map(n => n + 2));
        // The first clubs play below what their cards promise. The later clubs of a place have a star a quality higher, and
        // all do where the place before had no lower quality.
        const hasStar = p && (i > strongestAt / 2 || quality === RIVALS[p - 1][0]) && quality < 4;
        const star = hasStar ? 3 + floor(d.next() * 3) : NaN;
        if (decoration) {
            ++drawn;
            const member = (type, slot, n) => person(namesOf[p].next().value, {
                type, quality: slot === star ? quality + 1 : quality, place: p, slot: slot + 1,
                number: type === G ? 1 + 11 * (n > 6) : shirts[n], kit, mates, collectable: 2,
                off: p ? 0 : -0.08 + 0.01 * i, npc: slot === 4 && last ? 1 : 0,
            });
            const keeper = member(G, -1, 0), field = FIELD.map((type, slot) => member(type, slot, slot + 1));
            const bench = [G, D, F].map((type, n) => member(type, 6, n + 7));
            teams.push(teamRow(id, {
                alignment, keeper, field, bench, shirt: kit.shirt, gk: kit.keeper, shorts: kit.shorts, socks: kit.socks, side: 1 + i % 3,
            }));
            crests.push(crest(
                id, 1 + (drawn * 7) % 16, [one, two].includes(PAPER) ? PLUM : PAPER,
                [1, 2, 3, 4, 5, 6, 7, 8, 10, 12, 14, 15][drawn % 12], one, two, decoration,
            ));
        } else {   // a name alone: all else stands in the makers' tables
            if (!has(rivals, id)) throw new Error(`world.mjs: ${name} has neither colours here nor a row "${id}" in teams.tsv`);
            asked[id] = range(7).map(slot => ({ quality: slot === star ? quality + 1 : quality, npc: slot === 4 ? i - strongestAt : 0 }));
        }
        for (const difficulty of [1, 2, 3, 4]) {
            const worth = 1.06 ** (drawn - 1) * (1 + 0.25 * (difficulty - 1));
            const pay = round((100 + 12 * number) * (1 + 0.25 * (difficulty - 1)) / 10) * 10;
            const isFirst = number === 1 && difficulty === 1;   // it brings a pack that a beginner can open the same evening
            matches.push({
                MatchId: `match${number}`, TournamentId: cup, TeamId: id,
                Difficulty: difficulty, TeamLevel: difficulty === 1 ? onMap : level + harder[difficulty - 2],
                WinXP: round(24 * worth), TieXp: round(12 * worth), LoseXP: round(8 * worth), EnergyDrinkRequired: p < 7 ? 1 : 2,
                ...last && place === PLACES.at(-1) ? { OneTimeReward: PRIZE.BOOSTER_PACK_PLATINUM, OneTimeRewardAmountOrId: '1' }
                    : { OneTimeReward: last ? PRIZE.GEMS : PRIZE.SKULLIES, OneTimeRewardAmountOrId: String(last ? 10 + 5 * p : pay * 2) },
                Reward1Type: PRIZE.SKULLIES, Reward1Chance: 1000, Reward1AmountOrId: `${pay},${round(pay * 1.2)}`,
                Reward2Type: PRIZE.DROP_BAG, Reward2Chance: isFirst ? 1000 : 700, Reward2AmountOrId: isFirst ? 'firstBag' : `bag${1 + floor(p / 2)}`,
                Reward3Type: i % 2 ? PRIZE.XP_BOOST : PRIZE.XP_CAN_1 + min(2, floor(p / 4)), Reward3Chance: 150, Reward3AmountOrId: '1',
            });
        }
    });
});
for (const own of pasted('emblems')) put(crests, own);
for (const own of rivals) {
    // The team editor names a crest of its own for each team; until somebody has made it, the old one stays where it is.
    const { Emblem, EmblemOnShirt } = teams.find(team => team.Id === own.Id && !has(crests, own.Emblem)) ?? own;
    put(teams, { ...own, Emblem, EmblemOnShirt });
}
const places = team => [team.Players, team.GoalKeeper, team.AlternatePlayers].filter(Boolean).join(';').split(';');
const clubs = teams.filter(team => team.Id !== 'default' && !team.Id.startsWith('tutorial'));
for (const own of rivals.filter(own => clubs.some(club => club.Id === own.Id)))
    for (const id of places(own))   // his new look would be the other's, too
        if (people.some(p => p.Id === id && p.AlbumCategory) || clubs.some(club => club.Id !== own.Id && places(club).includes(id)))
            throw new Error(`teams.tsv: ${own.Id} has ${id}, who plays elsewhere: give him another id, here and in players.tsv`);
for (const { Id: id, PlayerData, PlayerQuality } of pasted('players', 2)) {
    const made = JSON.parse(PlayerData), known = looks.find(l => l.Id === id);
    if (known) { known.playerData = made; continue; }   // somebody has a new look
    // He is what his place in the line-up asks for.
    const team = rivals.find(team => places(team).includes(id));
    const slot = team ? min(places(team).indexOf(id), 6) : 6, type = made.isGoalKeeper ? G : FIELD[slot] ?? M;
    looks.push({ Id: id, playerData: { ...made, fieldPos: type === G ? 0 : slot + 1, playerType: type } });
    card(id, id[0].toUpperCase() + id.slice(1), {
        type, quality: 0, ...asked[team?.Id]?.[slot], ...PlayerQuality !== undefined && { quality: PlayerQuality }, collectable: 2,
    });
}
for (const own of rivals) {
    const stranger = places(own).find(id => !has(people, id));
    if (stranger) throw new Error(`teams.tsv: ${own.Id} has ${stranger}, whom nobody has made: his row is missing in players.tsv`);
    const { Emblem } = teams.find(team => team.Id === own.Id);
    if (!has(crests, Emblem)) throw new Error(`teams.tsv: ${own.Id} has the crest ${Emblem}, which nobody has made: its row is missing in emblems.tsv`);
}
table('PlayerCatalog', looks), table('playerProperties', people), table('teams', teams), table('emblems', crests);
table('tournaments', cups), table('tournamentsTeams', matches);

// ---- scouts ------------------------------------------------------------------------------------------------------------
// The player in the middle gets his experience from the premium bounds: they fit no other quality.
const OFFERS = [
    [0, 1, 3, 1, 5, 6],
    [0, 1, 4, 1, 5, 7],
    [0, 2, 5, 1, 5, 8],
    [0, 3, 7, 1, 6, 10],
    [0, 4, 9, 1, 7, 12],
    [1, 5, 8, 2, 10, 12],
    [1, 6, 10, 2, 10, 14],
    [1, 7, 12, 2, 11, 16],
    [1, 8, 14, 2, 12, 18],
    [1, 9, 16, 2, 14, 20],
];
table('scouting', OFFERS.map(([free, low, high, premium, from, to], i) => ({
    Id: `level${i + 1}`, FreeQuality: free, FreeMinXP: startOf(free, low), FreeMaxXP: startOf(free, high),
    PremiumQuality: premium, PremiumMinXP: startOf(premium, from), PremiumMaxXP: startOf(premium, to), FeatureQuality: premium,
})));

// ---- packs -------------------------------------------------------------------------------------------------------------
// What players read of their odds stands in gameConstants.json, "GoldRareProbInfo"; a test of the shop says when it is wrong.
// [type, cards, hours in a slot, players from, to, shares of the qualities, at least, at most, coins from, to, gems from, to,
// highest levels of the four]
const PACKS = [
    [1, 3, 1, 1, 1, [960, 38, 2, 0], [0, 0, 0, 0], [3, 1, 1, 0], 40, 90, 1, 2, [3, 6, 11, 16]],
    [2, 4, 3, 1, 2, [860, 125, 14, 1], [0, 0, 0, 0], [4, 2, 1, 1], 80, 160, 1, 3, [4, 7, 11, 16]],
    [3, 5, 6, 2, 3, [760, 205, 32, 3], [0, 0, 0, 0], [5, 3, 1, 1], 150, 300, 2, 4, [5, 8, 12, 17]],
    [4, 6, 8, 3, 4, [640, 290, 62, 8], [0, 1, 0, 0], [6, 4, 2, 1], 300, 550, 3, 6, [6, 9, 13, 17]],
    [5, 7, 12, 4, 5, [480, 380, 120, 20], [0, 1, 1, 0], [7, 5, 3, 1], 600, 1000, 5, 10, [7, 10, 14, 18]],
    [6, 8, 24, 5, 6, [300, 440, 210, 50], [0, 0, 1, 1], [8, 6, 4, 2], 1200, 2000, 10, 20, [8, 12, 16, 20]],
    [7, 10, 0, 3, 3, [900, 100, 0, 0], [0, 0, 0, 0], [4, 1, 0, 0], 0, 0, 0, 0, [2, 6, 11, 16]],   // the first team as it is
];
table('boosterPacks', PACKS.map(([type, cards, hours, from, to, shares, least, most, soft, softTo, hard, hardTo, tops], i) => {
    const names = ['Common', 'Rare', 'Epic', 'Legendary'], each = value => Object.assign({}, ...names.map((name, q) => value(name, q)));
    return {
        Id: ['Free', 'Common', 'Bronze', 'Silver', 'Gold', 'Platinum', 'Initial'][i], PackType: type,
        CardCount: cards, UnlockTime: hours, MinPlayerCards: from, MaxPlayerCards: to,
        ...each((name, q) => ({ [name]: shares[q] })), ...each((name, q) => ({ [`Min${name}`]: least[q], [`Max${name}`]: most[q] })),
        Soft: hard ? 85 : 100, Hard: hard ? 15 : 0, MinSoft: soft, MaxSoft: softTo, MinHard: hard, MaxHard: hardTo,
        Energy: 30, MinEnergy: 1, MaxEnergy: 1 + floor(i / 2), XpCan1: 30, XpCan2: i > 1 ? 15 : 0, XpCan3: i > 3 ? 8 : 0, CustomItems: 25,
        ...each((name, q) => ({ [`${name}MinAbsXP`]: startOf(q, Object.values(BANDS)[q][0]), [`${name}MaxAbsXP`]: startOf(q, tops[q]) })),
    };
}));

// ---- missions ----------------------------------------------------------------------------------------------------------
// [title, action, target at level 1, target at level 10, further conditions as type, operator, parameter]
const AMOUNT = 1, WIN = 5, MATCH_TIME = 2, PACK = 10, GOALS = 12, MORE = 8, AT_LEAST = 9;
const KINDS = [
    ['Goals', 3, 2, 12],
    ['Passes', 7, 12, 90],
    ['Wins', 16, 1, 5, [WIN, 0, '']],
    ['Shots', 5, 4, 24],
    ['Steals', 18, 3, 20],
    ['Interceptions', 10, 2, 14],
    ['Matches', 16, 2, 8],
    ['Tackles', 21, 2, 16],
    ['CleanSheets', 13, 1, 4, [WIN, 0, '']],
    ['LateGoals', 3, 1, 5, [MATCH_TIME, AT_LEAST, '60']],
    ['LevelUps', 28, 1, 6],
    ['SuperKicks', 17, 1, 5],
    ['BigWins', 4, 1, 3, [GOALS, AT_LEAST, '2']],
    ['Coins', 37, 300, 6000],
    ['CommonPacks', 26, 1, 3, [PACK, 0, 'Common']],
    ['NewPlayers', 35, 2, 8],
    ['Spending', 38, 200, 5000],
];
const NO_INJURIES = 12;   // its sentence has no place for a number
const mission = (id, [title, action, first, last, ...more], level, factor = 1) => {
    const target = first + (last - first) * (level - 1) / 9, step = target > 100 ? 50 : 1;
    const amount = max(1, round(target * factor / step) * step);
    const conditions = [...action === NO_INJURIES ? [] : [[AMOUNT, AT_LEAST, String(amount)]], ...more];
    return {
        Id: id, TitleId: title, UserLevelRequired: level, Action: action,
        ...Object.assign({}, ...conditions.map(([type, op, value], i) => ({
            [`Restriction${i + 1}Type`]: type, ...op && { [`Op${i + 1}`]: op }, ...value && { [`Param${i + 1}`]: value },
        }))),
    };
};
const maxUserLevel = 10, challengeXP = level => 30 + 5 * level, dailyXP = level => 18 + 2 * level;
const needed = level => round(5 * 1.36 ** (level - 1) + 5 * level) * 6;   // a first level of a quarter of an hour, a ninth of some hours
table('userLevelProgress', range(maxUserLevel).map(i => ({ Id: `level${i + 1}`, RequiredXP: needed(i + 1), MaxEnergy: 10 + i })));
// From then on a day asks for no more: a club stays at the highest level for years, and ten minutes a day are some matches.
const HARDEST_DAY = 5;
table('dailymissions', range(maxUserLevel).flatMap(i => KINDS.slice(0, 9).map((kind, k) => ({
    ...mission(`daily_${i + 1}_${k + 1}`, kind, min(i + 1, HARDEST_DAY)), UserLevelRequired: i + 1, XP: dailyXP(i + 1), MissionPoints: 15,
}))));
// As many as carry a player through the level without waiting for the next day, and one of each kind that came later. A club
// holds its challenge by the id alone, which goes on meaning the same. They come in the order of their rows, and hardly anybody
// meets the last ones: the later kinds stand before them.
const FIRST_KINDS = 17;
table('newchallenges', range(maxUserLevel).flatMap(i => {
    const kinds = dice(`challenges ${i}`).mix(KINDS.slice(0, FIRST_KINDS)), first = i ? kinds : [KINDS[0], KINDS[2], KINDS[1], KINDS[3]];
    const through = 1 + Math.ceil(needed(i + 1) / challengeXP(i + 1));
    const rows = [...range(through).map(k => first[k % first.length]), ...KINDS.slice(FIRST_KINDS)].map((kind, k) => ({
        ...mission(`challenge_${i + 1}_${k + 1}`, kind, i + 1, k < through ? 1 + 0.5 * floor(k / first.length) : 1),
        XP: challengeXP(i + 1), MissionPoints: 10,
    }));
    return [rows[0], ...rows.slice(through), ...rows.slice(1, through)];
}));

// Two for each match of the career: with the win they make its three stars.
const COUNT = [
    ['Goals', 3, 2, 4],
    ['Passes', 7, 8, 22],
    ['Shots', 5, 3, 7],
    ['Steals', 18, 2, 5],
    ['Interceptions', 10, 1, 4],
    ['LateGoals', 3, 1, 2, [MATCH_TIME, AT_LEAST, '60']],
];
const LASTING = [
    ['CleanSheet', 13, 1, 1, [WIN, 0, '']],
    ['BigWin', 4, 1, 1, [GOALS, AT_LEAST, '2']],
    ['PassRun', 8, 4, 8],
    ['NoInjuries', 12, 1, 1, [WIN, 0, '']],
    ['EarlyGoal', 3, 1, 1, [MATCH_TIME, 6, '30']],
];
table('newmatchmissions', matches.filter(m => m.Difficulty === 1).flatMap((match, i) => {
    const kinds = [COUNT[i % COUNT.length], LASTING[(i + floor(i / 6)) % LASTING.length]];
    return kinds.map((kind, k) => {
        const { Id, TitleId, UserLevelRequired, ...rest } = mission(`${match.MatchId}_${k + 1}`, kind, 1 + 9 * i / number);
        return { Id, CupId: match.TournamentId, MatchId: match.TeamId, ...rest };
    });
}));

const calendars = calendar(
    people.filter(p => p.CollectablePack === 1), people.filter(p => p.AlbumCategory && p.CollectablePack === 2),
    teams.filter(t => matches.some(m => m.TeamId === t.Id) && !asked[t.Id]), PRIZE, pasted('events', 3),
);
for (const { Id, EventData } of calendars.events) {
    const { requirement } = typeof EventData === 'string' ? JSON.parse(Buffer.from(EventData, 'base64')) : EventData;
    if (requirement && !has(calendars.events, requirement)) throw new Error(`events.tsv: ${Id} is locked by ${requirement}, which is no event`);
}
for (const [id, rows] of Object.entries(calendars)) table(id, rows);
console.log(written.join(', '));
