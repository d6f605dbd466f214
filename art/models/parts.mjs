// What players wear on their heads. Every part hangs from the neck bone at zero offset and is textured by the body's atlas.
import { readFileSync } from 'node:fs';
import { mark, on } from './atlas.mjs';
import { LOOK } from './look.mjs';
import { chain, rgb, RZ, T } from './maths.mjs';
import { placed, Solid } from './solid.mjs';
import { MOUTH } from './textures.mjs';
import { columns, DETAIL, dome, insideHead, onFace, strip } from './toy.mjs';

const players = JSON.parse(readFileSync(new URL('players.json', import.meta.url)));
export const HAIRS = ['short', 'flat', 'puff', 'bun', 'tail', 'crest', 'bob', 'braids', 'under'];
export const BEARDS = ['full', 'goatee', 'moustache', 'long'];
export const ATTACHS = ['band', 'cap', 'glasses'];
const EYEBROWS = ['soft', 'bushy', 'arch', 'lash', 'calm'];

// slots: colour slot of the data -> place on the atlas
function wear(detail, pieces, slots, { base = T(0, 0, 0), side = 0, solid = new Solid() } = {}) {
    for (const piece of pieces) for (const s of side ? [side] : piece.both ? [-1, 1] : [1]) {
        const M = chain(base, placed(piece, s)), paint = slots[piece.c ?? 'hair'];
        const low = detail === DETAIL.low, small = piece.ball && Math.max(...piece.ball) < .1;
        const seg = Math.min(piece.seg > 30 ? 40 : piece.seg ?? 16, small && low ? 4 : columns(detail, piece.seg ?? 16));
        const high = { step: detail.step * 1.5, subdivide: piece.steps !== 1 };
        if (!piece.ball) solid.loft(M, piece.loft, paint, { seg: columns(detail, piece.seg ?? 20), ...high });
        else solid.ball(M, piece.ball, paint, { seg, square: piece.n, rows: small && low ? 2 : Math.max(3, Math.round(seg * .45)) });
    }
    return solid;
}
const spread = section => ({ x, y }) => ({ uv: on(section, .5 + x, .5 - y) }), spot = uv => ({ uv });

const hair = (detail, name) => wear(detail, players.hair[name], { hair: spread('hair'), hair2: spread('hair'), gear: spot(mark('hair')) });
const beard = (detail, name) => wear(detail, players.beard[name], { hair: spread('beard') });

function attach(detail, name) {
    const solid = wear(detail, players.gear[name].parts, { gear: spread('attach'), paper: spot(mark('attach')) });
    // the eyes behind the lenses
    if (name === 'glasses') for (const s of [-1, 1])
        dome(solid, T(s * .095, .262, .262), [.03, .048, .012], spot(on('eye')), columns(detail, 12), 1);
    return solid;
}

// The last two change the eyes as well: lashes beside them, or heavy lids over them. Both are too small for a match.
function eyebrows(detail, name) {
    const solid = new Solid(), shape = { lash: 'arch', calm: 'soft' }[name] ?? name, near = detail === DETAIL.full;
    for (const s of [-1, 1]) {
        const base = chain(T(s * .1, .352, .226), RZ(s * .03));
        wear(detail, players.brows[shape], { hair: spread('eyebrows') }, { base, side: s, solid });
        if (name === 'calm' && near) onFace(solid, T(0, 0, 0), strip(s * .092, .03, () => .318, () => .272, 4, 2), .0055, spot(on('head')));
    }
    if (name === 'lash' && near) wear(detail, players.eyes.lash.slice(1), { ink: spot(on('eye')) }, { base: T(0, 0, .01), solid });
    return solid;
}

// The open, laughing mouth lies over the closed one of the body; it has its own colours.
function teeth(detail) {
    const solid = new Solid(), n = columns(detail, 14), top = x => .15 + .012 * x * x, M = T(0, 0, 0);
    onFace(solid, M, strip(0, .092, top, x => top(x) - .082 * Math.sqrt(1 - x * x), n, 3), .012, { colour: rgb(MOUTH) });
    const row = strip(0, .08, x => top(x) + .001, x => top(x) + .001 - .026 * Math.sqrt(1 - x * x), n);
    onFace(solid, M, row, .016, { colour: rgb(LOOK.colour.paper) });
    return solid;
}

// The mouth of the beaten: skin over the one of the body, and its corners down.
function frown(detail) {
    const solid = new Solid(), M = T(0, 0, 0), n = columns(detail, 12), top = x => .131 - .026 * x * x;
    onFace(solid, M, strip(0, .07, () => .152, () => .088, n, 4), .0085, spot(on('head')));
    onFace(solid, M, strip(0, .055, top, x => top(x) - .017 * Math.sqrt(1 - x * x * .9), n), .0115, spot(mark('head')));
    return solid;
}

// Shut eyes: skin over the open ones, with lashes.
function eyelids() {
    const solid = new Solid(), M = T(0, 0, 0);
    for (const s of [-1, 1]) {
        onFace(solid, M, strip(s * .092, .033, () => .32, () => .208, 6, 4), .0065, spot(on('head')));
        onFace(solid, M, strip(s * .092, .034, x => .252 + .01 * x * x, x => .24 + .01 * x * x, 8), .0085, spot(on('eye')));
    }
    return solid;
}

const numbered = (kind, folder, names, make) => names.map((which, i) => {
    const name = kind + String(i + 1).padStart(2, '0');
    return { file: `PlayerParts/${folder}/Meshes/${name}`, name, make: detail => make(detail, which).prune(insideHead) };
});
export const PARTS = [
    ...numbered('Hair', 'Hairs', HAIRS, hair), ...numbered('Beard', 'Beards', BEARDS, beard),
    ...numbered('Attach', 'Attachs', ATTACHS, attach), ...numbered('Eyebrows', 'Eyebrows', EYEBROWS, eyebrows),
    ...numbered('Teeth', 'Teeth', ['laugh'], teeth), ...numbered('Eyelids', 'Eyelids', ['shut'], eyelids),
    ...numbered('Frown', 'Frowns', ['sad'], frown),
];
const light = { ...DETAIL.match, seg: .42, step: .14 };
export const LEVELS = [['', DETAIL.full], ['_match', light], ['_low', DETAIL.low]];
