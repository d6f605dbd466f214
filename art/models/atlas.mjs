// The plan of the body texture: where each part of a player lies on it. Pixels, origin at the top left.
// Models take their texture coordinates from here, pictures their sizes: change both by changing this.
import { clamp } from './maths.mjs';

export const SIZE = 512;
export const PLAN = {
    hair:     { x: 0,   y: 0,   w: 156, h: 116 },
    armsLegs: { x: 156, y: 0,   w: 156, h: 78 },
    shorts:   { x: 312, y: 0,   w: 152, h: 77 },
    attach:   { x: 464, y: 0,   w: 48,  h: 77 },
    eyebrows: { x: 0,   y: 117, w: 39,  h: 37 },
    socks:    { x: 156, y: 78,  w: 117, h: 38 },
    head:     { x: 273, y: 78,  w: 183, h: 434 },
    gloves:   { x: 457, y: 77,  w: 55,  h: 106 },
    eye:      { x: 487, y: 183, w: 25,  h: 50 },
    beard:    { x: 456, y: 233, w: 56,  h: 279 },
    shoes:    { x: 0,   y: 154, w: 39,  h: 358 },
    shirt:    { x: 39,  y: 116, w: 234, h: 202 },
};

// Small marks in the low right corner of a part's picture, for what keeps a colour of its own on a tinted part.
export const MARK = 12;

const RIM = 4;      // pixels kept free at a section's edge, so that neighbours never bleed in
const pixel = (x, y) => [x / SIZE, y / SIZE];

// (s, t) from 0 to 1 over a section; the strip with the marks stays free.
export const on = (name, s = .5, t = .5) => {
    const { x, y, w, h } = PLAN[name];
    return pixel(x + RIM + clamp(s) * (w - 2 * RIM), y + RIM + clamp(t) * (h - 2 * RIM - MARK));
};
export const mark = (name, n = 0) => {
    const { x, y, w, h } = PLAN[name];
    return pixel(x + w - MARK * (n + .5), y + h - MARK / 2);
};

// The shirt lies as one strip, front from hem to shoulder, then back from shoulder to hem; the wearer's left is down.
export const SHIRT = { hem: 42, shoulder: 155.5, middle: 217, scale: 165, sleeveNear: 64, sleeveFar: 97, sleeveHalf: 22 };

// up: metres from the hem along the cloth; left: metres towards the wearer's left from the middle.
export const onShirt = (up, left, back) => {
    const along = clamp(up * SHIRT.scale, 0, SHIRT.shoulder - SHIRT.hem - 1);
    return pixel(back ? 2 * SHIRT.shoulder - SHIRT.hem - along : SHIRT.hem + along, SHIRT.middle + left * SHIRT.scale);
};
// Sleeves fill the free corners beside the shoulders. down: 0 shoulder .. 1 hem; forward: -1 back .. 1 front.
export const onSleeve = (down, left, forward) => pixel(SHIRT.shoulder - forward * SHIRT.sleeveHalf,
    SHIRT.middle + (left ? 1 : -1) * (SHIRT.sleeveNear + clamp(down) * (SHIRT.sleeveFar - SHIRT.sleeveNear)));
