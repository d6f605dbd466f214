// What stands on a club's crest: flat toys on a field of 48 x 48, in the order of their numbers. New ones go to the end.
// Each is [body, details]: bodies get an ink line and a lower edge like every block, details lie flat on top.
import { look } from './kit.mjs';

const { paper: P, sun: S, coral: C, mint: M, sky: B, lilac: L, plumHigh: V, ink: I } = look.colour, { gem: G } = look.currency;
const O = look.quality.LEGENDARY.face, A = look.quality.COMMON.face, { wood: W, leaf: F } = look.prop;

// A hole runs the other way round: 0 instead of 1.
const disc = (x, y, r, way = 1) => `M${x - r} ${y}a${r} ${r} 0 1 ${way} ${2 * r} 0a${r} ${r} 0 1 ${way} ${-2 * r} 0z`;
const box = (x, y, w, h, r = 2) => {
    const turn = (x, y) => `a${r} ${r} 0 0 1 ${x} ${y}`;
    return `M${x + r} ${y}h${w - 2 * r}${turn(r, r)}v${h - 2 * r}${turn(-r, r)}h${2 * r - w}${turn(-r, -r)}v${2 * r - h}${turn(r, -r)}z`;
};
const oval = (x, y, a, b, turn = 0, way = 1) => {
    const u = a * Math.cos(turn * Math.PI / 180), v = a * Math.sin(turn * Math.PI / 180), n = t => +t.toFixed(2);
    const half = (x, y) => `A${a} ${b} ${turn} 1 ${way} ${n(x)} ${n(y)}`;
    return `M${n(x - u)} ${n(y - v)}${half(x + u, y + v)}${half(x - u, y - v)}z`;
};
const rays = (x, y, n, far, near, flat = 0) => {
    const step = Math.PI / n, at = (r, i) => `${+(x + r * Math.sin(i * step)).toFixed(2)} ${+(y - r * Math.cos(i * step)).toFixed(2)}`;
    const tooth = i => flat
        ? [at(far, i - flat), at(far, i + flat), at(near, i + 1 - flat), at(near, i + 1 + flat)]
        : [at(far, i), at(near, i + 1)];
    return `M${Array.from({ length: n }, (_, i) => tooth(2 * i).join('L')).join('L')}z`;
};
const star = (x, y, r) => rays(x, y, 5, r, r * 0.48);
const mirrored = d => ({ d, mirrored: true });
const pair = (colour, d) => [[colour, d], [colour, mirrored(d)]];
const eyes = (x, y, r, colour = I) => [[colour, disc(24 - x, y, r)], [colour, disc(24 + x, y, r)]];
const ring = (x, y, a, b) => disc(x, y, a) + disc(x, y, b, 0);

export const decorations = {
    ball: [
        [[P, disc(24, 24, 20)]],
        [[I, `M24 15l8.5 6.2-3.3 10H18.8l-3.3-10zM16 5.7l8 5.3 8-5.3q-8-3.2-16 0zM44 24l-6.5-5 1.5-8.5q5 5.5 5 13.5z
            M4 24l6.5-5L9 10.5Q4 16 4 24zM12 40l.5-7.5-6.5-1.5q2 5.5 6 9zM36 40l-.5-7.5 6.5-1.5q-2 5.5-6 9z`]],
    ],
    star: [[[S, star(24, 26, 22)]], []],
    stars: [[[S, star(24, 14, 12)], [S, star(11, 34, 11)], [S, star(37, 34, 11)]], []],
    heart: [[[C, 'M24 43C8 31 2 24 4 15 6 6 18 3 24 13 30 3 42 6 44 15c2 9-4 16-20 28z']], []],
    bolt: [[[S, 'M29 2L8 27h13l-4 18 22-26H25z']], []],
    flame: [
        [[O, 'M25 2c3 10 16 14 16 26a17 17 0 0 1-34 0c0-7 4-11 7-16 1 4 3 5 5 6 0-7 2-11 6-16z']],
        [[S, 'M24 43a9 9 0 0 1-9-9c0-6 6-8 9-14 3 6 9 8 9 14a9 9 0 0 1-9 9z']],
    ],
    crown: [[[S, 'M3 11l11 10L24 5l10 16 11-10-5 30H8z']], [[C, disc(24, 32, 4)], [B, disc(13, 33, 2.5) + disc(35, 33, 2.5)]]],
    quarter: [[[P, 'M6 6H42A36 36 0 0 1 6 42z']], []],
    disc: [[[P, disc(24, 24, 19)]], []],
    ring: [[[P, ring(24, 24, 20, 12)]], []],
    diamond: [[[P, 'M24 4l18 20-18 20L6 24z']], []],
    cross: [[[P, 'M17 4h14v13h13v14H31v13H17V31H4V17h13z']], []],
    chevron: [[[P, 'M3 13l21 13 21-13v13L24 39 3 26z']], []],
    laurel: [
        [0, 1, 2, 3, 4].flatMap(i => {
            const a = (200 + i * 31) * Math.PI / 180;
            return pair(M, oval(24 + 18 * Math.sin(a), 23 - 18 * Math.cos(a), 7, 3.6, 200 + i * 31 + 18));
        }),
        [],
    ],
    wings: [pair(P, 'M21 15C14 6 7 5 1 7c0 5 2 8 5 9-1 1-2 1-4 0 1 6 4 8 7 9-1 1-2 1-3 1 3 7 10 9 15 5z'), []],
    sun: [[[O, rays(24, 24, 12, 22, 15)]], [[S, disc(24, 24, 11)]]],
    moon: [[[P, 'M30 4A20 20 0 1 0 44 32 18 18 0 0 1 30 4z']], []],
    planet: [
        [[O, oval(24, 24, 23, 8, -20) + oval(24, 24, 17, 3.5, -20, 0)], [G, disc(24, 24, 14)]],
        [[O, 'M2.4 31.9A23 8 -20 0 0 45.6 16.1L40 18.2A17 3.5 -20 0 1 8 29.8z']],
    ],
    comet: [[[O, 'M45 3L31 37 11 17z'], [S, star(18, 30, 16)]], []],
    rocket: [
        [[O, 'M17 33h14l-7 12z'], ...pair(C, 'M15 18L5 29v12l12-7z'), [P, 'M24 2c9 7 12 17 11 32H13C12 19 15 9 24 2z']],
        [[B, disc(24, 19, 5)]],
    ],
    saucer: [[[B, 'M12 22a12 14 0 0 1 24 0z'], [L, oval(24, 27, 22, 9)]], [[S, disc(10, 27, 2.5) + disc(24, 31, 2.5) + disc(38, 27, 2.5)]]],
    mountain: [[[V, 'M2 41L18 8l10 17 5-7 13 23z']], [[P, 'M18 8l8 13.6-3.5 3.4-4-3-4 4-3.7-2.5z']]],
    volcano: [[[V, 'M2 42L16 13h16l14 29z']], [[O, 'M16 13h16l4 8.5-3 5-3-5-3 12-4-9-4 5-3-7z']]],
    wave: [[[B, 'M2 41V28C6 12 26 3 40 13c-9 0-13 4-11 9 2 6 10 6 17 4v15z']], [[P, 'M2 41v-5c6 4 10-2 15 1s9-3 14 0 9-3 15 0v4z']]],
    pine: [[[W, box(20, 36, 8, 8)], [F, 'M24 2l12 15h-5l9 11h-6l8 11H6l8-11H8l9-11h-5z']], []],
    cactus: [[[M, 'M19 44V31h-4c-6 0-10-3-10-10v-6h8v6c0 2 1 3 3 3h3V9a5 5 0 0 1 10 0v19h3c2 0 3-1 3-3v-6h8v6c0 7-4 10-10 10h-4v9z']], []],
    leaf: [[[M, 'M43 5C20 3 5 14 7 31l-4 10 6 2 4-7c19 4 30-9 30-31z']], [[F, 'M8 41L31 16l1.5 1.5L12 39z']]],
    clover: [
        [
            [F, 'M22 28h4l5 15-6 2z'],
            [M, disc(15.5, 14, 9.5) + disc(32.5, 14, 9.5) + disc(15.5, 29, 9.5) + disc(32.5, 29, 9.5) + box(15, 13, 18, 18)],
        ],
        [],
    ],
    flower: [
        [
            [G, [0, 60, 120, 180, 240, 300].map(a => disc(+(24 + 12 * Math.sin(a * Math.PI / 180)).toFixed(2),
                +(24 - 12 * Math.cos(a * Math.PI / 180)).toFixed(2), 8.5)).join('')],
        ],
        [[S, disc(24, 24, 7)]],
    ],
    acorn: [
        [
            [W, box(21, 2, 6, 9)], [O, 'M9 20h30c0 11-6 18-15 24C15 38 9 31 9 20z'],
            [W, 'M4 20C4 11 13 7 24 7s20 4 20 13c0 2-1 3-3 3H7c-2 0-3-1-3-3z'],
        ],
        [],
    ],
    mushroom: [
        [[P, 'M16 24h16l3 16c0 2-1 4-3 4H16c-2 0-3-2-3-4z'], [C, 'M3 25C3 12 12 4 24 4s21 8 21 21c0 2-1 3-3 3H6c-2 0-3-1-3-3z']],
        [[P, disc(16, 16, 4) + disc(30, 12, 3.5) + disc(34, 21, 3)]],
    ],
    apple: [
        [
            [C, 'M24 13c5-6 20-4 20 10 0 11-7 20-13 20-3 0-5-1-7-1s-4 1-7 1C11 43 4 34 4 23 4 9 19 7 24 13z'],
            [M, 'M24 11C23 4 28 1 35 2c0 7-4 10-11 9z'],
        ],
        [],
    ],
    iceCream: [[[O, 'M11 22h26L24 45z'], [P, disc(16, 18, 8.5) + disc(32, 18, 8.5)], [G, disc(24, 12, 10)]], []],
    lion: [[[O, rays(24, 24, 14, 22, 18)], [S, disc(24, 24, 14)]], [...eyes(6, 21, 2), [I, 'M20 26h8l-4 4.5z'], [P, oval(24, 33, 4, 2)]]],
    fox: [
        [[O, 'M4 4l14 9h12l14-9-2 25-18 15L6 29z']],
        [[P, 'M6 29c7-2 14 2 18 9 4-7 11-11 18-9L24 44z'], ...eyes(8, 23, 2.2), [I, disc(24, 40, 3.4)]],
    ],
    bear: [
        [[W, disc(10, 11, 7) + disc(38, 11, 7)], [W, disc(24, 25, 18)]],
        [[P, oval(24, 32, 8.5, 7)], ...eyes(8, 21, 2.3), [I, oval(24, 29, 3.6, 2.6)]],
    ],
    bull: [
        [[P, 'M4 6c0 9 5 11 12 11h16c7 0 12-2 12-11 5 10 1 20-8 21H12C3 26-1 16 4 6z'], [C, 'M12 15h24l-3 21c-1 5-4 8-9 8s-8-3-9-8z']],
        [[P, oval(24, 37, 7, 5)], ...eyes(6, 24, 2.2), ...eyes(2.8, 37, 1.3)],
    ],
    owl: [
        [[L, 'M5 4l10 6h18l10-6v23c0 11-8 17-19 17S5 38 5 27z']],
        [...eyes(8.2, 21, 8, P), ...eyes(7.5, 21, 3.5), [S, 'M24 25l4.5 5-4.5 7-4.5-7z']],
    ],
    cat: [
        [[V, 'M5 3l12 9h14l12-9v24c0 11-8 17-19 17S5 38 5 27z']],
        [...eyes(8.5, 24, 4.2, M), ...eyes(8.5, 24, 1.6), [G, 'M20.5 31h7L24 35z']],
    ],
    eagle: [
        [[S, 'M24 6l5 7c6-7 11-8 18-7-1 13-7 22-16 23l4 13-11-5-11 5 4-13C8 28 2 19 1 6c7-1 12 0 18 7z']],
        [[P, disc(24, 13, 5.5)], [O, 'M24 12l6 3-6 3z'], [I, disc(23.5, 12, 1.3)]],
    ],
    duck: [
        [
            [O, 'M28 12h15c1 6-3 9-9 9h-8z'],
            [S, 'M20 3a12 12 0 0 1 11 18c-1 2-1 4 2 4 5 0 9-2 11-4 3 13-7 23-21 23C11 44 3 37 3 27c3 3 7 3 9 1C5 22 6 3 20 3z'],
        ],
        [[I, disc(23, 12, 2.2)]],
    ],
    fish: [
        [[B, 'M3 24C12 8 28 8 36 20l10-9v26l-10-9C28 40 12 40 3 24z']],
        [[P, disc(14, 21, 4)], [I, disc(14, 21, 2)], [L, 'M24 14q6 10 0 20 11-10 0-20z']],
    ],
    bee: [
        [...pair(P, oval(13, 14, 11, 7, 35)), [S, oval(24, 29, 12, 16)]],
        [[I, 'M12.8 23h22.4l.8 5H12zM13 34h22l-3.5 6h-15z'], ...eyes(4, 18, 1.8)],
    ],
    ghost: [[[P, 'M6 23a18 19 0 0 1 36 0v21l-6-5-6 5-6-5-6 5-6-5-6 5z']], [...eyes(6.5, 21, 3), [I, oval(24, 29, 3, 4)]]],
    robot: [
        [[A, box(21.5, 3, 5, 12)], [C, disc(24, 5, 4)], [A, box(6, 13, 36, 30, 7)]],
        [[I, box(11, 19, 26, 10, 5)], ...eyes(6.5, 24, 2.8, M), [I, box(16, 34, 16, 4)]],
    ],
    imp: [
        [...pair(P, 'M20 14C11 14 5 10 4 2c-4 10-2 19 8 22z'), [C, disc(24, 27, 17)]],
        [[S, 'M12 20l9 5c-1 5-8 4-9-5zM36 20l-9 5c1 5 8 4 9-5z'], [P, 'M14 33h20l-2.5 5-2.5-4-2.5 5-2.5-5-2.5 5-2.5-5-2.5 4z']],
    ],
    lantern: [
        [[V, box(21, 2, 6, 8)], [V, 'M9 16L24 5l15 11z'], [S, box(12, 15, 24, 23)], [V, box(8, 36, 32, 8)]],
        [[O, 'M24 18c1 5 6 6 6 11a6 6 0 0 1-12 0c0-5 5-6 6-11z']],
    ],
    castle: [[[A, 'M5 5h9v6h5V5h10v6h5V5h9v15l-5 5v19H10V25l-5-5z']], [[I, 'M18 44V34a6 6 0 0 1 12 0v10z' + box(21.5, 18, 5, 8)]]],
    bridge: [[[C, 'M2 15h44v11h-3v17h-8a11 11 0 0 0-22 0H5V26H2z']], [[P, 'M2 15h44v4H2z']]],
    boat: [[[P, 'M22 3v25H5z'], [S, 'M26 8l15 20H26z'], [C, 'M3 31h42l-7 12H10z']], []],
    anchor: [
        [
            [A, ring(24, 9, 7, 2.8)],
            [A, 'M20.5 15h7v20c5-1 8-4 9-8l-4 1 5-12 8 10-4 1c-1 10-8 15-17.5 17C14 42 7 37 6 27l-4-1 8-10 5 12-4-1c1 4 5 7 9.5 8z'],
            [A, box(13, 18, 22, 6)],
        ],
        [],
    ],
    bell: [[[O, disc(24, 39, 6)], [S, 'M4 36c6-5 5-10 5-17a15 15 0 0 1 30 0c0 7-1 12 5 17z']], []],
    key: [[[S, ring(24, 13, 11, 4.5)], [S, 'M20.5 22h7v7h7v6h-7v3h6v6h-13z']], []],
    hammer: [[[W, box(19, 16, 9, 29)], [A, 'M8 5h23l10 9v7H8z']], []],
    gear: [[[A, rays(24, 24, 8, 21, 15.5, 0.42) + disc(24, 24, 6, 0)]], []],
    dice: [
        [[P, box(5, 5, 38, 38, 8)]],
        [[I, disc(14, 14, 3.6) + disc(34, 14, 3.6) + disc(24, 24, 3.6) + disc(14, 34, 3.6) + disc(34, 34, 3.6)]],
    ],
    gem: [
        [[G, 'M13 5h22l11 14-22 25L2 19z']],
        [['#FFD3F5', 'M13 5h22l-4 14H17z'], ['#C44AB0', 'M2 19h15l7 25z'], ['#DC62C6', 'M46 19H31l-7 25z']],
    ],
    trophy: [
        [
            ...pair(S, 'M14 7H3c0 11 4 16 12 17l-1-5c-4-1-5-4-5-7h5z'),
            [S, 'M20 28h8v8h7v8H13v-8h7z'], [S, 'M11 4h26v14c0 9-5 14-13 14S11 27 11 18z'],
        ],
        [[P, star(24, 16, 7)]],
    ],
    whistle: [[[A, box(34, 3, 7, 11)], [C, 'M3 12h41v9H33A14 14 0 1 1 7 24z']], [[P, disc(19.5, 29, 6)]]],
    boot: [
        [[P, box(6, 38, 8, 7) + box(20, 38, 8, 7) + box(35, 38, 8, 7)], [C, 'M5 6h16l3 16 16 5c4 1 6 4 6 9v5H5z']],
        [[P, 'M23 17l8-2 1 3-8 2zM24 22l8-2 1 3-8 2z']],
    ],
    glove: [
        [
            [V, box(13, 36, 26, 9)],
            [O, `M8 22a4.5 4.5 0 0 1 8-2V9a4.5 4.5 0 0 1 8.5-2A4.5 4.5 0 0 1 33 9v2a4.5 4.5 0 0 1 8 3v16
                c0 4-1 6-2 9H17C12 34 8 28 8 22z`],
        ],
        [],
    ],
    shirt: [[[S, 'M16 4c2 5 14 5 16 0l14 8-5 14-6-2v20H13V24l-6 2-5-14z']], [[C, 'M24 7.7c3.5 0 7-1.3 8-3.7l14 8-5 14-6-2v20H24z']]],
};
