// The ground of one cup as the camera of the map sees it: without perspective, from 50 degrees above.
import { lookOf } from '../models/grounds.mjs';
import { dome, crater, water } from '../models/landmarks.mjs';
import { LOOK } from '../models/look.mjs';
import { blend, range, rgb } from '../models/maths.mjs';
import { Pen } from '../models/pen.mjs';
import { PLACES } from '../models/places.mjs';
import { basalt, boat, boulder, bowl, bush, car, fence, flag, house, lamp, tree } from '../models/props.mjs';
import { away, offWay } from './plan.mjs';

// canvas units to a metre; what a picture shows below its ground's edge and above its end
export const METRE = 22, DOWN = 50, EDGE = 30, MORE = 64, BOW = 50, WIDE = 750;
const { sin, cos } = Math, angle = DOWN * Math.PI / 180, { paper, paperLine, coral, sun, sky, lilac } = LOOK.colour;
const { leaf, leafLight, rock, rockLight, lava, track } = LOOK.prop;
const hex = c => '#' + c.map(v => Math.round(v).toString(16).padStart(2, '0')).join('');
const mix = (a, b, t) => hex(rgb(a).map((c, k) => blend(c, rgb(b)[k], t)));
const shaded = c => hex(rgb(c).map((v, k) => v * [.8, .62, .72][k]));

// how far above its ends the lower edge lies
export const bow = x => BOW * (1 - (x / 400) ** 2);

const dice = seed => () => (seed = seed * 16807 % 2147483647) / 2147483647;
const ROAD = '#8F86A8';
// what grows or stands about: [chance, radius, draw]
const ABOUT = {
    Backyard: [
        [5, p => tree(p, leaf)], [4, p => tree(p, leafLight)], [3, p => bush(p)], [1, p => house(p, 4.2, 2.8, sky)], [1, p => fence(p, 5)],
    ],
    Suburbs: [
        [3, p => tree(p, leaf)], [3, p => tree(p, leafLight)], [2, (p, c) => house(p, 4.2, 3.2, [coral, sun, sky, lilac][c() * 4 | 0])],
        [1, p => lamp(p)], [1, p => car(p, coral)], [1, p => bush(p)],
    ],
    Riverside: [[5, p => tree(p, '#3F9E7A')], [3, p => tree(p, '#58AE7E')], [2, p => bush(p)], [1, p => lamp(p, 3.6)]],
    Prison: [[5, p => boulder(p, 1, '#8F8BA0')], [2, p => bush(p, '#8FA06E')], [2, p => lamp(p, 5.4)], [2, p => boulder(p, .6, '#A9A5B8')]],
    MetroStadium: [
        [3, p => lamp(p, 5)], [3, p => tree(p, '#3F9E7A')],
        [2, (p, c) => car(p, [coral, sun, sky, lilac][c() * 4 | 0])], [2, p => tree(p, leafLight)], [1, p => bush(p)],
    ],
    CityClub: [[3, p => tree(p, leaf)], [3, (p, c) => flag(p, 3.4, [sun, coral][c() * 2 | 0])], [2, p => lamp(p, 5)], [2, p => bush(p)]],
    Olympic: [
        [4, p => tree(p, leafLight)], [3, (p, c) => flag(p, 3.8, [sun, coral, sky, lilac][c() * 4 | 0])],
        [1, p => bowl(p, 1.6, paper, .7)], [2, p => bush(p)],
    ],
    GalacticOval: [[4, p => crater(p, 1.5)], [2, p => crater(p, .9)], [2, p => dome(p, 1)], [3, p => boulder(p, .7, '#9A86E8')]],
    Volcano: [[4, p => basalt(p, 2, 2.2)], [4, p => boulder(p, 1, rockLight)], [2, p => boulder(p, .7, rock)], [1, p => basalt(p, 3, 3)]],
    Inferno: [
        [4, p => boulder(p, 1, rock)], [3, p => basalt(p, 2, 2)], [2, p => bowl(p, 1.4, rock, .6)], [2, p => boulder(p, .6, rockLight)],
    ],
};

export function ground(sector, seed) {
    const { place, crossing, length, nodes, games, landmark, sign, trophy, isFirst } = sector;
    const { grass: [light, dark] } = lookOf(place), chance = dice(seed * 977 + 11);
    const low = isFirst ? 0 : -EDGE, high = length + MORE, tall = high - low, middle = (low + high) / 2;
    const things = new Pen(), soil = new Pen(), X = x => x / METRE, Z = (y, h = 0) => ((middle - y) / METRE + h * cos(angle)) / sin(angle);
    const on = (x, y, turn = 0, size = 1) => things.at(X(x), 0, Z(y), turn, size);
    const across = range(31).map(i => (i / 30 - .5) * 2 * 420), edge = y => across.map(x => [X(x), 0, Z(y + bow(x))]);
    const lift = (points, h) => points.map(([x, , z]) => [x, h, z]);

    // mown bands that follow the edge, and the side of the slab
    const band = 66, from = isFirst ? -band * 2 : 0;
    for (let y = from, i = 0; y < high; y += band, i++) soil.strip(edge(y + band), edge(y), i % 2 ? light : dark);
    if (!isFirst) soil.strip(edge(0), edge(0).map(([x, , z]) => [x, -2.4, z]), shaded(dark));

    const flat = (points, colour, h = .03) => {
        const m = points.length / 2;
        soil.strip(lift(points.slice(0, m), h), lift(points.slice(m), h), colour);
    };
    // a strip of even width along a way
    const way = (a, b, wide, colour, h) => {
        const [dx, dy] = [b.x - a.x, b.y - a.y], l = Math.hypot(dx, dy), [nx, ny] = [-dy / l * wide / 2, dx / l * wide / 2];
        const spot = (p, k) => [X(p.x + nx * k), h, Z(p.y + ny * k)];
        soil.quad(spot(a, 1), spot(b, 1), spot(a, -1), spot(b, -1), colour);
    };
    const brook = (y, wide, colour, shore, wave = 26) => {
        const at = o => across.map(x => [X(x), 0, Z(y + o + sin(x / 90 + seed) * wave)]);
        flat([...at(wide / 2 + 9), ...at(-wide / 2)], shore, .03);
        flat([...at(wide / 2), ...at(-wide / 2)], colour, .05);
        return x => y + sin(x / 90 + seed) * wave;
    };
    let keepOff = () => 999;
    if (place === 'Riverside') {
        const y = crossing, river = brook(y, 84, '#58A8E0', shaded(dark));
        for (const [x, o] of [[-330, 14], [-130, -16], [40, 18], [250, -8], [330, 20]]) {
            const f = { x, y: river(x) + o };
            way(f, { x: x + 52, y: f.y + 2 }, 5, '#A9D6F2', .07);
        }
        const [a, b] = [nodes[3], nodes[4]], mid = { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 };
        const turn = Math.atan2((b.y - a.y) / sin(angle), b.x - a.x), plank = on(mid.x, mid.y, turn);
        plank.block(0, 0, 0, 7, .35, 3, '#E0A578');
        for (const z of [-1.5, 1.5]) plank.block(0, 0, z, 7.6, .8, .25, paper);
        for (let i = -2; i < 3; i++) plank.block(i * 1.25, .02, 0, .12, .36, 2.8, '#B9786E');
        const side = mid.x > 0 ? -1 : 1;
        boat(on(side * 200, river(side * 200) - 8, .3, .8), coral, sun);
        boat(on(side * 320, river(side * 320) + 6, -.3, .65), paper, coral);
        keepOff = p => Math.abs(p.y - river(p.x)) - 30;
    }
    if (place === 'MetroStadium' || place === 'Suburbs') {
        const y = crossing, road = brook(y, 46, ROAD, paperLine, 0);
        for (let x = -360; x < 380; x += 70) way({ x, y }, { x: x + 34, y }, 4, paper, .07);
        const side = nodes[2].x > 0 ? -1 : 1;
        car(on(side * 250, y - 4, side > 0 ? 0 : Math.PI), sun); car(on(side * 130, y + 4), sky);
        keepOff = p => Math.abs(p.y - road(p.x)) - 20;
    }
    if (place === 'Olympic') {
        for (const o of [0, 1, 2, 3]) brook(crossing + o * 15, 13, track, paper, 0);
        keepOff = p => Math.abs(p.y - crossing - 22) - 30;
    }
    if (place === 'Volcano' || place === 'Inferno') {
        const y = crossing, river = brook(y, 44, { low: rgb('#FF9A3D'), top: rgb(lava), own: true }, shaded(dark), 22);
        keepOff = p => Math.abs(p.y - river(p.x)) - 26;
    }

    // the trodden way
    const worn = mix(light, paper, .34);
    nodes.forEach((n, i) => i && way(nodes[i - 1], n, 30, worn, .09));
    for (const { from: match, ...game } of games) way(match, game, 18, worn, .08);
    const disc = ({ x, y }, r) => {
        const round = k => range(25).map(i => [X(x + cos(i * Math.PI / 12) * r * k), .1, Z(y + sin(i * Math.PI / 12) * r * k)]);
        soil.strip(round(0), round(1), worn);
    };
    for (const n of nodes) disc(n, 52);
    for (const n of games) disc(n, 46);
    way(nodes.at(-1), trophy, 18, worn, .08);
    disc(trophy, 40);

    const known = on(landmark.x, landmark.y, landmark.x > 0 ? -.16 : .16, 1);
    if (place === 'Riverside') {      // its river is a real one
        house(known.at(-1.6, 0, 0), 4.6, 3.2, sky); house(known.at(3, 0, -.8), 3.8, 2.6, coral, false);
        lamp(known.at(0, 0, 3.4), 3.6); boat(known.at(3.4, .3, 2.6, .2, .6), sun, coral);
    } else PLACES[place].small(known, { chance, full: .9, crowd: PLACES[place].crowd, look: lookOf(place) });
    const taken = [], kinds = ABOUT[place], sum = kinds.reduce((s, [n]) => s + n, 0);
    const under = p => [...nodes, ...games, trophy].some(n => away({ x: p.x, y: p.y + 20 }, n) < 92);
    const onWay = p => nodes.some((n, i) => i && offWay(p, nodes[i - 1], n) < 58) || games.some(g => offWay(p, g.from, g) < 44);
    const hides = p => away(p, { x: landmark.x, y: landmark.y + 30 }) < 150 || away(p, sign) < 130 || under(p) || onWay(p)
        || taken.some(t => away(t, p) < 62) || keepOff(p) < 20 || p.y < 26 + bow(p.x) || p.y > length - 56;
    for (let tries = 0; tries < 900 && taken.length < length / 40; tries++) {
        const p = { x: (chance() - .5) * 740, y: chance() * length };
        if (hides(p)) continue;
        taken.push(p);
        let pick = chance() * sum;
        const [, draw] = kinds.find(([n]) => (pick -= n) < 0);
        draw(on(p.x, p.y, (chance() - .5) * .6, .8 + chance() * .35), chance);
    }
    return { tall, low, things, soil };
}
