// The toy player: one skinned mesh whose shirt is one size too big. Shapes are rings, see solid.mjs.
import { on, mark, onShirt, onSleeve } from './atlas.mjs';
import { chain, range, RX, RY, smooth, T } from './maths.mjs';
import { bindPlace, bone } from './rig.mjs';
import { ringAt, Solid } from './solid.mjs';

// seg: share of the columns; step: height of a row in metres; least: fewest columns
export const DETAIL = {
    full:  { seg: 1.4, step: .045, least: 10 },
    match: { seg: .7,  step: .1,   least: 6 },
    low:   { seg: .34, step: .5,   least: 5 },
};
export const columns = (detail, n) => Math.max(detail.least, 2 * Math.round(n * detail.seg / 2));

const SHIRT = [
    [.5, 0, 0, 2.8], [.495, .27, .2, 2.8], [.52, .345, .25, 2.8], [.62, .335, .245, 2.8],
    [.86, .285, .205, 2.8], [1.04, .245, .17, 2.8], [1.13, .16, .125, 2.5], [1.17, .09, .09, 2], [1.17, 0, 0, 2],
];
const SHORTS = [[.33, 0, 0, 3], [.335, .22, .16, 3], [.36, .275, .195, 3], [.5, .26, .19, 3], [.6, .22, .16, 3]];
const SLEEVE = [[-.215, 0, 0], [-.22, .1, .1], [-.2, .13, .13], [-.06, .105, .105], [.03, .072, .072], [.06, 0, 0]];
const BOOT = [
    [-.01, 0, 0, 3, .05], [0, .09, .16, 3, .05], [.05, .1, .17, 3, .05],
    [.11, .085, .12, 3, .01], [.15, .07, .08, 3, -.01], [.16, 0, 0, 3, -.01],
];
const HEAD = [
    [0, 0, 0], [.005, .12, .12, 2.4], [.06, .215, .205, 2.5], [.2, .262, .245, 2.7],
    [.36, .262, .245, 2.7], [.49, .2, .19, 2.5], [.545, .09, .09, 2.2], [.555, 0, 0],
];

// limb: hangs from its joint; both ends are round, so that a bent joint shows no gap
const limb = (long, top, low) => [
    [-long - low * .9, 0, 0], [-long - low * .6, low * .7, low * .7], [-long, low, low],
    [0, top, top], [top * .45, top * .75, top * .75], [top * .7, 0, 0],
];

// How far in front of the neck bone the skin of the face lies.
function face(x, y) {
    const [, rx, rz, square] = ringAt(HEAD, y);
    return rz * (1 - Math.min(1, Math.abs(x) / rx) ** square) ** (1 / square);
}

// Is a place near the neck bone well inside the head, where nobody sees it?
export function insideHead([x, y, z]) {
    const ring = ringAt(HEAD, y);
    return ring !== null && (Math.abs(x) / ring[1]) ** ring[3] + (Math.abs(z) / ring[2]) ** ring[3] < .94 ** ring[3];
}

// Something flat on the face: rows of [x, y], `off` metres above the skin.
export function onFace(solid, M, rows, off, paint, closed = false) {
    solid.grid([rows.map(row => row.map(([x, y]) => solid.point(M, [x, y, face(x, y) + off], {}, paint)))], closed);
}
// rows of a strip of half width `half` around x between two curves over -1..1
export const strip = (x, half, top, low, n, rows = 1) => range(rows + 1).map(r => range(n + 1).map(i => {
    const u = i / n * 2 - 1;
    return [x + u * half, top(u) + (low(u) - top(u)) * r / rows];
}));
export const oval = (x, y, rx, ry, n) => [[[x, y]], range(n).map(i => {
    const a = i / n * 2 * Math.PI;
    return [x + Math.cos(a) * rx, y + Math.sin(a) * ry];
})];

// A flat-backed button: only the part that stands out of the head is modelled.
export function dome(solid, M, [rx, ry, rz], paint, seg, rows = 2) {
    solid.loft(chain(M, RX(Math.PI / 2)), range(rows + 1).map(i => {
        const a = i / rows * Math.PI / 2, c = i === rows ? 0 : Math.cos(a);
        return [Math.sin(a) * rz, rx * c, ry * c, 2];
    }), paint, { seg, subdivide: false });
}

export function body(detail, { keeper = false } = {}) {
    const solid = new Solid(), { step } = detail, cols = n => columns(detail, n);
    const place = name => T(...bindPlace(name)), only = name => [[bone(name), 1]];
    // the lowest detail leaves out rings that shape little
    const low = detail === DETAIL.low, rings = (all, ...spare) => low ? all.filter((_, i) => !spare.includes(i)) : all;
    const flat = (section, name) => ({ y, x }) => ({ uv: on(section, .5 + x, .5 + y), skin: only(name) });
    // a limb's lower end belongs to the next joint, so that it can stretch
    const reach = (section, name, next) => q => ({ ...flat(section, name)(q), skin: only(q.y < -.1 ? next : name) });

    for (const [side, s] of [['Left', 1], ['Right', -1]]) {
        const shin = `${side}Shin`, leg = `${side}Leg`, foot = `${side}Foot`;
        const arm = `${side}Arm`, forearm = `${side}Forearm`, hand = `Character1_${side}Hand`;
        const under = keeper ? 'gloves' : 'armsLegs';
        const thigh = limb(.2, .092, .08).slice(0, low ? 4 : 5), upperArm = limb(.2, .06, .055).slice(0, 4);
        solid.loft(place(leg), thigh, reach('armsLegs', leg, `${side}Knee`), { seg: cols(14), step: 1 });
        solid.loft(place(shin), limb(.2, .086, .088).slice(2), reach('socks', shin, foot), { seg: cols(14), step: 1 });
        solid.loft(chain(place(foot), T(0, -.1, 0)), rings(BOOT, 2), flat('shoes', foot), { seg: cols(18), step: low ? 1 : step * 1.5 });
        if (!low) solid.loft(place(arm), upperArm, reach('armsLegs', arm, `${side}Elbow`), { seg: cols(12), step: 1 });
        solid.loft(place(forearm), limb(.15, .055, .055).slice(2), reach(under, forearm, hand), { seg: cols(12), step: 1 });
        solid.ball(place(hand), keeper ? .105 : .08, flat(under, hand), { seg: cols(16) });
        // the sleeve's hem gives way a little when the elbow bends
        solid.loft(place(arm), rings(SLEEVE, 3), q => {
            const w = .3 * smooth(-.08, -.22, q.y);
            const skin = w > .01 ? [[bone(arm), 1 - w], [bone(forearm), w]] : only(arm);
            return { uv: onSleeve((.05 - q.y) / .27, s > 0, q.z / .13), skin };
        }, { seg: cols(18), step });
    }

    // shorts and hem follow the thighs a little, more at their sides than between the legs
    const swing = (q, most, from, to) => {
        const w = most * smooth(from, to, q.y), left = smooth(-.16, .16, q.x);
        return [[bone('Chest'), 1 - w], [bone('LeftLeg'), w * left], [bone('RightLeg'), w * (1 - left)]].filter(([, share]) => share > 0);
    };
    const shorts = q => ({ uv: on('shorts', .5 + q.x, q.y), skin: swing(q, .45, .55, .35) });
    const shirt = q => ({ uv: onShirt(q.rise - .3, Math.sign(q.x) * Math.abs(q.girth), q.half), skin: swing(q, .16, .75, .5) });
    solid.loft(T(0, 0, 0), SHORTS, shorts, { seg: cols(22), step: step * 1.6 });
    solid.loft(T(0, 0, 0), rings(SHIRT, 3, 7), shirt, { seg: cols(28), step, split: true });

    const neck = place('Character1_Neck'), skin = only('Character1_Neck'), skinned = q => ({ uv: on('head', .5 + q.x, .8), skin });
    const round = q => ({ uv: on('head', .75 - q.angle / (2 * Math.PI), 1 - q.rise / 1.05), skin });
    solid.loft(neck, rings(HEAD, 1, 6), round, { seg: cols(24), step: step * 1.1, seam: true });
    const paint = uv => ({ uv, skin });
    for (const s of [-1, 1]) {
        onFace(solid, neck, oval(s * .092, .265, .027, .048, Math.max(6, cols(16))), .005, paint(on('eye')), true);
        if (!low) dome(solid, chain(neck, T(s * .255, .235, -.01), RY(s * Math.PI / 2)), [.045, .06, .042], skinned, cols(12));
    }
    if (!low) dome(solid, chain(neck, T(0, .2, .238)), [.036, .03, .046], skinned, cols(12));
    const lip = x => .118 + .022 * x * x, mouth = strip(0, .06, lip, x => lip(x) - .017 * Math.sqrt(1 - x * x * .9), cols(12));
    if (!low) onFace(solid, neck, mouth, .007, paint(mark('head')));
    return solid;
}
