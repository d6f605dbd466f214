// Where everything lies on the career map. Lengths are canvas units, x from the middle, y up from where a cup's ground begins.
import { readFileSync } from 'node:fs';
import { range } from '../models/maths.mjs';

const table = name => JSON.parse(readFileSync(new URL(`../../content/Catalog/${name}.json`, import.meta.url), 'utf8'));
export const UNIT = 50;                                   // canvas units to one of the scene's
const PLACES = ['Backyard', 'Suburbs', 'Riverside', 'Prison', 'MetroStadium', 'Olympic', 'CityClub', 'GalacticOval', 'Volcano', 'Inferno'];
// BELOW and ABOVE: what bars and sheets of the screen hide at the map's ends
const STEP = 140, FIRST = 150, REST = 220, BELOW = 260, ABOVE = 250, SWING = 172;
// mini-games beside matches
const SIDE = {
    4: 'target', 6: 'kickballs', 10: 'target', 12: 'kickballs', 17: 'target', 19: 'kickballs',
    25: 'kickballs', 32: 'kickballs', 38: 'kickballs',
};

export const away = (a, b) => Math.hypot(a.x - b.x, a.y - b.y);
// from a point to the way between two others
export function offWay(p, a, b) {
    const [dx, dy] = [b.x - a.x, b.y - a.y], t = Math.min(1, Math.max(0, ((p.x - a.x) * dx + (p.y - a.y) * dy) / (dx * dx + dy * dy || 1)));
    return away(p, { x: a.x + dx * t, y: a.y + dy * t });
}

const matches = table('tournamentsTeams').filter(m => m.Difficulty === 1)
    .map(m => ({ cup: m.TournamentId, index: +m.MatchId.replace(/\D/g, '') }));
const cups = table('tournaments').filter(cup => cup.Visible !== false);
// a river or a road between this match and the next
const CROSSING = { Riverside: 3, Suburbs: 2, MetroStadium: 1, Olympic: 1, Volcano: 1, Inferno: 1 };
let begin = 0;
export const SECTORS = cups.map((cup, i) => {
    const own = matches.filter(m => m.cup === cup.Id), below = i ? 0 : BELOW;
    const nodes = own.map(({ index }, k) => ({ index, x: Math.round(SWING * Math.sin(index * .92 + .4)), y: below + FIRST + k * STEP }));
    const length = nodes.at(-1).y + REST + (i === cups.length - 1 ? ABOVE : 0), taken = [...nodes];
    const free = (p, others = taken) => Math.min(...others.map(o => away(p, o)));
    const best = (candidates, others) => candidates.reduce((a, b) => free(b, others) > free(a, others) + 1 ? b : a);
    const place = PLACES[cup.LocationId], k = CROSSING[place], crossing = k === undefined ? undefined : (nodes[k].y + nodes[k + 1].y) / 2;
    // mini-games in the widest gap at the height of their match
    const games = nodes.filter(n => SIDE[n.index]).map(n => {
        const heights = n === nodes[0] ? [60, 90] : [-30, 0, 30];   // above the cup's sign
        const around = [-1, 1].flatMap(k => [195, 210].flatMap(x => heights.map(y => ({ x: k * x, y: n.y + y }))));
        const place = best(around, [...nodes, ...taken]);
        taken.push(place);
        return { ...place, kind: SIDE[n.index], from: n };
    });
    const sign = { x: nodes[0].x > 0 ? -150 : 150, y: below + 120 };
    taken.push(sign);
    // what the place is known by, where the way leaves most room
    const heights = range(Math.floor((nodes.at(-1).y - below - 110) / 30)).map(j => below + 150 + j * 30);
    const landmark = best([-1, 1].flatMap(k => heights.map(y => ({ x: k * 225, y }))).filter(p => !(Math.abs(p.y + 40 - crossing) < 125)));
    taken.push(landmark, { x: landmark.x, y: landmark.y + 70 });
    const trophy = { x: Math.round(nodes.at(-1).x * .55), y: nodes.at(-1).y + 92 };
    const sector = {
        cup: cup.Id, place, crossing, begin, length, nodes, games, landmark, sign, trophy, isFirst: !i, isLast: i === cups.length - 1,
    };
    begin += length;
    return sector;
});
export const LENGTH = begin;
