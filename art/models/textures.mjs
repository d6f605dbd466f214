// The pictures that a player's body texture is put together from, and a few put together already.
// A part is white where it takes its tint. On shirts alpha chooses: from half up colour 1, from a tenth colour 2.
// Alpha 0 keeps the pixel's own colour on any part: that is how a hair band stays coral and a mouth stays red.
import { MARK, PLAN, SHIRT, SIZE } from './atlas.mjs';
import { DIGITS } from './digits.mjs';
import { LOOK } from './look.mjs';
import { range, rgb } from './maths.mjs';

const { ink, paper, coral } = LOOK.colour, white = [255, 255, 255, 255];
const own = hex => [...rgb(hex), 0];
export const MOUTH = '#7A2338', LIPS = '#D0505A';   // an open mouth, and a shut one: seen on every skin

export const draw = (w, h, at) => {
    const px = new Uint8Array(w * h * 4);
    for (let y = 0; y < h; y++) for (let x = 0; x < w; x++) px.set(at(x, y), (y * w + x) * 4);
    return { w, h, px };
};
// marks: colours in the low right corner, from right to left
const part = (name, marks = []) => {
    const { w, h } = PLAN[name];
    return draw(w, h, (x, y) => (y >= h - MARK && marks[Math.floor((w - 1 - x) / MARK)]) || white);
};

// ---- shirts: up = 0 hem .. 1 shoulder, left = pixels towards the wearer's left, back = true on the back ----------------------------
const PATTERNS = {
    plain: () => false,
    stripes: (up, left) => Math.abs(left) % 28 > 7 && Math.abs(left) % 28 < 21,
    sash: (up, left) => Math.abs(left - (up - .5) * 116) < 19,
    hoops: up => up * 116 % 38 > 19,
    halves: (up, left) => left > 0,
    quarters: (up, left, back) => left > 0 === (up > .45) !== back,
    band: up => Math.abs(up - .55) < .15,
    stripe: (up, left) => Math.abs(left) < 15,
    arcs: (up, left) => Math.hypot(left + 70, (up - 1) * 116) % 40 > 20,
    checks: (up, left) => Math.floor(up * 116 / 23) + Math.floor(left / 23 + 100) & 1,
    hem: up => up < .24,
    pins: (up, left) => Math.abs(left) % 16 > 6 && Math.abs(left) % 16 < 10,
};
const trims = { hoops: () => true, sash: () => false, arcs: () => true, checks: () => true, stripe: () => true, hem: () => true };
const shirt = (name, keeper) => {
    const { x: x0, y: y0, w, h } = PLAN.shirt, inner = SHIRT.shoulder - SHIRT.hem;
    return draw(w, h, (x, y) => {
        const tx = x + x0 + .5, left = y + y0 + .5 - SHIRT.middle;
        const back = tx > SHIRT.shoulder, up = 1 - Math.abs(tx - SHIRT.shoulder) / inner;
        const sleeve = Math.abs(left) > SHIRT.sleeveNear - 3 && Math.abs(tx - SHIRT.shoulder) < SHIRT.sleeveHalf + 4;
        const second = sleeve ? (keeper ? true : trims[name]?.(left) ?? false) : PATTERNS[name](up, left, back);
        return second ? [255, 255, 255, 77] : white;
    });
};
const SHIRTS = Object.keys(PATTERNS);

// ---- shirt numbers: digits lie on their side, 0 on top, then 9 down to 1; [first row from 1, rows] for each ------------------------
const DIGIT_ROWS = [[1, 33], [282, 18], [251, 31], [220, 31], [189, 31], [157, 32], [127, 30], [96, 31], [64, 32], [34, 30]];
function numbers() {
    const w = 53, tall = 43, edge = 2.6, light = [...rgb(paper), 255], dark = [...rgb(ink), 255], none = [...rgb(ink), 0];
    const covered = (digit, rows, x, y) => {
        const u = 1 - (y - edge - .5) / (rows - 2 * edge - 1), v = 1 - (x - (w - tall) / 2) / tall;
        return u >= 0 && u <= 1 && v >= 0 && v <= 1 && DIGITS[digit](u, v);
    };
    const ring = range(16).map(i => [Math.cos(i * Math.PI / 8) * edge, Math.sin(i * Math.PI / 8) * edge]);
    const fine = [-.375, -.125, .125, .375];
    return draw(w, 299, (x, y) => {
        const digit = DIGIT_ROWS.findIndex(([from, rows]) => y >= from - 1 && y < from - 1 + rows);
        const [from, rows] = DIGIT_ROWS[digit], row = y - from + 1.5;
        const share = fine.flatMap(a => fine.map(b => covered(digit, rows, x + .5 + a, row + b))).filter(Boolean).length / 16;
        if (share) return light.map((c, k) => Math.round(dark[k] + (c - dark[k]) * share));
        return ring.some(([a, b]) => covered(digit, rows, x + .5 + a, row + b)) ? dark : none;
    });
}

const two = n => String(n).padStart(2, '0'), capital = name => name[0].toUpperCase() + name.slice(1);
const HAIR_MARKS = { 5: [own(coral)], 8: [own(coral)] };          // the bands of tail and braids
const ATTACH_MARKS = { 3: [own(paper)] };                          // the lenses of the glasses

// Resource path (without ending) -> picture
export function parts({ hairs, beards, attachs }) {
    const out = {}, body = 'PlayerParts/Characters/Textures/';
    for (const section of ['armsLegs', 'eye', 'eyebrows', 'shorts', 'shoes', 'socks']) out[body + capital(section)] = part(section);
    Object.assign(out, {
        [`${body}Head`]: part('head', [own(LIPS)]), [`${body}ShirtNumbers`]: numbers(),
        'PlayerParts/Gloves/Textures/Gloves01': part('gloves'),
    });
    for (const i of range(hairs)) out[`PlayerParts/Hairs/Textures/Hair${two(i + 1)}`] = part('hair', HAIR_MARKS[i + 1]);
    for (const i of range(beards)) out[`PlayerParts/Beards/Textures/Beard${two(i + 1)}`] = part('beard');
    for (const i of range(attachs)) out[`PlayerParts/Attachs/Textures/Attach${two(i + 1)}`] = part('attach', ATTACH_MARKS[i + 1]);
    SHIRTS.forEach((name, i) => {
        out[`PlayerParts/Shirts/Textures/Shirt${two(i)}`] = shirt(name, false);
        out[`PlayerParts/ShirtsGK/Textures/Shirt${two(i)}-gk`] = shirt(name, true);
    });
    return out;
}

// ---- putting a body texture together, as the game does ------------------------------------------------------------------------
const tint = ({ w, h, px }, one, two) => draw(w, h, (x, y) => {
    const p = px.subarray((y * w + x) * 4, (y * w + x) * 4 + 4);
    const colour = two ? p[3] >= 128 ? one : p[3] >= 26 ? two : null : p[3] ? one : null;
    return colour ? [...rgb(colour).map((c, k) => Math.round(p[k] * c / 255)), p[3]] : p;
});
const paste = (to, from, x0, y0) => {
    for (let y = 0; y < from.h; y++) to.px.set(from.px.subarray(y * from.w * 4, (y + 1) * from.w * 4), ((y + y0) * to.w + x0) * 4);
};

// look: { skin, hair: [number, colour], beard, attach, brows, eyes, shorts, socks, shoes, gloves, shirt: [number, colour 1, colour 2],
//         number, keeper }
export function compose(pictures, look) {
    const out = draw(SIZE, SIZE, () => [...rgb(LOOK.colour.lilac), 255]);
    const body = 'PlayerParts/Characters/Textures/', kits = 'PlayerParts/Shirts';
    const wear = (section, path, ...colours) => {
        if (pictures[path]) paste(out, tint(pictures[path], ...colours), PLAN[section].x, PLAN[section].y);
    };
    const [pattern, ...colours] = look.shirt;
    wear('shirt', look.keeper ? `${kits}GK/Textures/Shirt${two(pattern)}-gk` : `${kits}/Textures/Shirt${two(pattern)}`, ...colours);
    for (const section of ['hair', 'beard', 'attach']) if (look[section]) {
        const [number, colour] = look[section], name = capital(section);
        wear(section, `PlayerParts/${name}s/Textures/${name}${two(number)}`, colour);
    }
    const { skin, shorts, socks, shoes, brows: eyebrows, eyes: eye = ink } = look;
    for (const [section, colour] of Object.entries({ head: skin, armsLegs: skin, shorts, socks, shoes, eyebrows, eye }))
        wear(section, body + capital(section), colour);
    wear('gloves', 'PlayerParts/Gloves/Textures/Gloves01', look.gloves ?? look.skin);
    if (look.number !== undefined) {
        const digits = [...String(look.number)].reverse().map(d => DIGIT_ROWS[d]), source = pictures[`${body}ShirtNumbers`];
        let row = Math.floor(188 + (58 - digits.reduce((sum, [, rows]) => sum + rows, 0)) / 2) - 1;       // units first, tens below
        for (const [from, rows] of digits) for (const k of range(rows)) {
            for (const x of range(source.w)) {
                const at = ((from - 1 + k) * source.w + x) * 4;
                if (source.px[at + 3] > 242) out.px.set(source.px.subarray(at, at + 4), (row * SIZE + 178 + x) * 4);
            }
            row++;
        }
    }
    for (let i = 3; i < out.px.length; i += 4) out.px[i] = 255;
    return out;
}
