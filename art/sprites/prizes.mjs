// Balls, also as "…Big" for large use, the flags of the album, and the shop's coins.
import { ballColours } from '../models/balls.mjs';
import { icons } from './icons.mjs';
import { look } from './kit.mjs';
import { blank, bleed } from './raster.mjs';

const { ink } = look.colour, hex = colour => [1, 3, 5].map(i => parseInt(colour.slice(i, i + 2), 16));
const SIZE = 240, FINE = 3, SHADE = [.62, .52, .78], LIGHT = [1.03, 1, .95], SUN = [-.5, .62, .6], LEAN = .38, TURN = .5;
const smooth = (from, to, v) => { const t = Math.min(1, Math.max(0, (v - from) / (to - from))); return t * t * (3 - 2 * t); };

// Turned a little to the side and towards us, lit like the toys
function ball(colourAt) {
    const out = blank(SIZE, SIZE), R = SIZE / 2 - 2;
    for (let y = 0; y < SIZE; y++) for (let x = 0; x < SIZE; x++) {
        const sum = [0, 0, 0];
        let seen = 0;
        for (let i = 0; i < FINE * FINE; i++) {
            const u = (x + (i % FINE + .5) / FINE - SIZE / 2) / R;
            const v = (SIZE / 2 - y - (Math.floor(i / FINE) + .5) / FINE) / R, off = u * u + v * v;
            if (off >= 1) continue;
            const w = Math.sqrt(1 - off), up = v * Math.cos(LEAN) + w * Math.sin(LEAN), near = w * Math.cos(LEAN) - v * Math.sin(LEAN);
            let colour = colourAt([u * Math.cos(TURN) + near * Math.sin(TURN), up, near * Math.cos(TURN) - u * Math.sin(TURN)]);
            if (typeof colour === 'string') colour = hex(colour);
            const lit = smooth(-.15, .6, u * SUN[0] + v * SUN[1] + w * SUN[2]);
            colour.forEach((c, k) => sum[k] += Math.min(255, c * (SHADE[k] + (LIGHT[k] - SHADE[k]) * lit)));
            seen++;
        }
        if (seen) out.px.set([...sum.map(c => Math.round(c / seen)), Math.round(255 * seen / FINE / FINE)], (y * SIZE + x) * 4);
    }
    return bleed(out);
}

// A flag for each page of the album: the colour of the ground's boards, and a sign
const line = (d, w = 4.5) =>
    `<path d="${d}" fill="none" stroke="${ink}" stroke-width="${w}" stroke-linecap="round" stroke-linejoin="round"/>`;
const solid = d => `<path d="${d}" fill="${ink}"/>`;
const SIGNS = {
    backyard: ['backyard', solid('M11 30V16l4-4 4 4v14zM20 30V16l4-4 4 4v14zM29 30V16l4-4 4 4v14z')],
    suburbs: ['suburbs', solid('M24 9l14 12h-3v10H13V21h-3z')],
    riverside: ['riverside', line('M12 16q4-5 8 0t8 0 8 0M12 26q4-5 8 0t8 0 8 0')],
    prison: ['prison', line('M14 12v18M24 12v18M34 12v18')],
    metro: ['metro stadium', solid('M12 31V17h7v14zM21 31V10h7v21zM30 31V20h6v11z')],
    cityclub: ['city club', solid('M13 11h22v9c0 7-5 10-11 13-6-3-11-6-11-13z')],
    olympic: ['olympic', solid('M17 19h14l-4 14h-6z') + solid('M24 7c6 5 5 9 0 10-5-1-6-5 0-10z')],
    galactic: ['galactic oval', `<circle cx="24" cy="21" r="8" fill="${ink}"/>` + line('M11 27c4 2 22-4 26-12', 4)],
    volcano: ['volcano', solid('M9 32l10-17h10l10 17z') + line('M24 7v4', 5)],
    inferno: ['inferno', solid('M24 7c2 6 10 9 10 17a10 10 0 0 1-20 0c0-4 2-6 4-8 1 3 2 4 4 4 1-4 0-8 2-13z')],
};
export const flagColours = Object.fromEntries(Object.entries(SIGNS).map(([name, [ground]]) => [name, look.stadium[ground].boards]));
const flag = (name, colour, sign) => ({
    name: `${name}_Flag`, size: [40, 48], scale: 5,
    svg: `<g transform="translate(-4 0)"><path d="M6 0h36v37L24 47 6 37z" fill="${colour}"/>${sign}</g>`,
});

// One large in the middle; else three in the first row, two on it, one on top
const coin = icons.find(({ name }) => name === 'coin').svg;
function pile(count) {
    if (count === 1) return `<g transform="translate(30 7) scale(${72 / 48})">${coin}</g>`;
    return Array.from({ length: count }, (_, i) => {
        const row = i < 3 ? 0 : i < 5 ? 1 : 2, across = [i - 1, i - 3.5, 0][row];
        return `<g transform="translate(${40 + 40 * across} ${32 - 15 * row}) scale(${52 / 48})">${coin}</g>`;
    }).join('');
}

// What a code opens: a box with a bow, seen over its corner
const { coral, paper, sun } = look.colour, face = (points, colour) => `<path d="M${points}z" fill="${colour}"/>`;
const dark = d => `<path d="${d}" fill="${ink}" fill-opacity="0.2"/>`;
const loop = (x, turn) => `<g transform="translate(${x} 40) rotate(${turn})">
    <ellipse rx="46" ry="27" fill="${paper}"/><ellipse rx="23" ry="10" fill="${ink}" fill-opacity="0.2"/></g>`;
const gift = face('20 110L100 128V263L22 213z', coral) + face('100 128L271 118 269 224 100 263z', coral)
    + face('46 112L62 118V239L47 229z', paper) + face('170 122L207 120V238L170 246z', paper)
    + dark('M100 128L271 118 269 224 100 263z') + dark('M20 110L100 129 271 118V138L100 151 20 128z')
    + face('5 63L93 87V129L7 107z', coral) + face('93 87L287 80V118L93 129z', coral) + face('5 63L195 55 287 80 93 87z', coral)
    + face('40 72L56 77V119L41 115z', paper) + face('170 84L207 83V122L170 125z', paper)
    + dark('M93 87L287 80V118L93 129z') + face('40 72L235 66 250 70 56 77z', paper) + face('86 60L120 58 207 83 170 84z', paper)
    + loop(96, 14) + loop(186, -14) + `<circle cx="141" cy="50" r="18" fill="${sun}"/>`;

export const prizes = [
    ...ballColours.flatMap((at, i) => [
        { name: `ball${i + 1}`, picture: ball(at), gap: i ? '' : 'Balls' }, { name: `ball${i + 1}Big`, same: `ball${i + 1}` },
    ]),
    ...Object.entries(SIGNS).map(([name, [, sign]], i) => ({ ...flag(name, flagColours[name], sign), gap: i ? '' : 'Flags of the album' })),
    flag('plain', look.colour.lilac, ''),
    ...[1, 3, 6].map((count, i) => ({ name: `CoinPile${i + 1}`, size: [132, 86], svg: pile(count), gap: i ? '' : 'Coins for sale' })),
    { name: 'giftBox', size: [188, 174], svg: `<g transform="scale(${188 / 292})">${gift}</g>`, gap: 'Behind a code' },
];
