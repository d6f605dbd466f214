// Small things that stand around a pitch. Each is drawn with a pen (pen.mjs) whose origin is where it stands.
import { LOOK } from './look.mjs';
import { both, count, fade, glow } from './pen.mjs';

const { ink, paper, paperIn, paperLine, coral, sun, sky, plumUp, plumHigh } = LOOK.colour;
const { lamp: lampLight, bulb, wood, trunk, leaf, leafLight, planet, rock, rockLight, flame: [flameTop, flameLow] } = LOOK.prop;
export const LAMP = glow(lampLight), BULB = glow(bulb), FIRE = glow(sun, flameLow);

// colours: the whole row repeats them
export function boards(p, length, height, colours) {
    const n = Math.max(1, Math.round(length / 3.5));
    for (const i of count(n)) p.block((i + .5) * length / n - length / 2, 0, 0, length / n - .06, height, .14, colours[i % colours.length]);
}

// top: width of a picket's upper end
export function fence(p, length, top = .3) {
    const n = Math.round(length / .62);
    for (const i of count(n))
        p.block((i + .5) * length / n - length / 2, 0, 0, .48, 1.5 + i * i % 3 * .07, .1, i % 4 ? paper : paperIn, top);
    for (const y of [.4, 1]) p.block(0, y, .08, length, .15, .08, paperLine);
}

export function tree(p, colour = leaf, seg = 12) {
    p.post(0, 0, 0, 1.4, .2, .16, trunk);
    p.loft([
        [.9, 0, 0], [.95, .7, .7], [1.5, 1.05, 1.05], [2.3, .85, .85], [2.8, .45, .45], [2.98, .18, .18], [3, 0, 0],
    ], colour, seg, { step: 4 / seg });
}
export function bush(p, colour = leafLight) { p.ball(0, .3, 0, [.8, .6, .6], colour, 8); p.ball(.7, .2, .1, [.55, .42, .5], leaf, 8); }

export function house(p, w, h, wall, chimney = true) {
    p.block(0, 0, 0, w, h, 3, wall);
    p.gable(0, h, 0, w + .7, w * .52, 3.6, plumHigh, wall);
    p.pane(0, h + w * .1, 1.74, w * .16, w * .16, LAMP);
    for (const k of both) {
        p.pane(k * w * .24, h * .42, 1.52, w * .24, h * .36, LAMP);
        p.block(k * w * .24, h * .36, 1.55, w * .3, .14, .14, paper);
    }
    if (chimney) p.block(w * .28, h + w * .18, -.6, .5, w * .42, .5, coral === wall ? paperLine : coral);
}

// hangs from its shoulders, 1 m high
export function shirt(p, left, right = left) {
    for (const [k, colour] of [[-1, left], [1, right]]) {
        p.block(k * .19, -.95, 0, .42, .95, .05, colour, .38);
        p.tilt(k * .24, -.14, 0, 0, -k * 2.15).block(0, 0, 0, .3, .46, .04, colour, .34);
    }
}

export function washing(p, length, shirts) {
    for (const k of both) { p.post(k * length / 2, 0, 0, 3.1, .09, .09, wood); p.block(k * length / 2, 2.9, 0, .12, .12, 1, wood); }
    p.block(0, 2.93, 0, length, .04, .04, paper);
    shirts.forEach((colours, i) => shirt(p.at((i + .5) * length / shirts.length - length / 2, 2.95, 0), ...colours));
}

export function treehouse(p) {
    p.post(0, 0, 0, 4.4, .45, .3, trunk, 8);
    p.ball(-.9, 5.6, -.6, [2.3, 1.7, 1.9], leaf, 14);
    p.ball(1.4, 5, -.9, [1.7, 1.4, 1.5], leafLight, 14);
    p.block(.1, 2.6, .3, 2.8, .2, 2.4, wood);
    p.block(.1, 2.8, .2, 2, 1.4, 1.6, coral);
    p.gable(.1, 4.2, .2, 2.6, 1.1, 2.2, plumHigh, coral);
    p.pane(.1, 3.1, 1.02, .8, .75, LAMP);
    for (const k of both) p.block(.1 + k * .3, 0, 1.7, .1, 2.8, .1, wood);
    for (const i of count(6)) p.block(.1, .3 + i * .42, 1.72, .6, .1, .1, paper);
}

export function lamp(p, h = 4.6) {
    p.post(0, 0, 0, h, .12, .08, plumUp);
    p.block(0, h - .1, .5, .14, .12, 1.2, plumUp);
    p.block(0, h - .35, 1, .6, .25, .5, LAMP, .4);
}
// a string of little lights between two posts
export function lights(p, length, h, colours) {
    const n = Math.round(length / .9), y = i => h - .7 * Math.sin(Math.PI * i / n);
    for (const i of count(n)) {
        const x = (i + .5) * length / n - length / 2, a = x - length / n / 2, b = x + length / n / 2;
        p.ball(x, y(i + .5) - .12, 0, .13, glow(colours[i % colours.length]), 5);
        p.quad([a, y(i) + .02, 0], [b, y(i + 1) + .02, 0], [a, y(i) - .02, 0], [b, y(i + 1) - .02, 0], plumUp);
    }
}

// big paper lanterns on a string from one [x, y] to another; where nothing is on they are grey
export function lanterns(p, from, to, n, isLit = true) {
    const at = t => [from[0] + (to[0] - from[0]) * t, from[1] + (to[1] - from[1]) * t - 2.4 * t * (1 - t)];
    for (const i of count(n * 2)) {
        const [[a, b], [c, d]] = [at(i / n / 2), at((i + 1) / n / 2)];
        p.quad([a, b, 0], [c, d, 0], [a, b - .06, 0], [c, d - .06, 0], plumHigh);
    }
    for (const i of count(n)) {
        const l = p.at(...at((i + .5) / n), 0), colour = [lampLight, sun, LOOK.quality.LEGENDARY.face, lampLight, coral][i % 5];
        l.at(0, -.5, 0).loft([
            [-.42, 0, 0], [-.41, .2, .2], [-.2, .4, .4], [.14, .4, .4], [.34, .2, .2], [.35, 0, 0],
        ], isLit ? glow(colour) : plumHigh, 14, { step: .07 });
        l.block(0, -.2, 0, .3, .12, .3, ink);
    }
}
// to be hit by a ball: a disc of radius r whose middle stands h high, seen from +z
export function target(p, h, r) {
    p.block(0, 0, -.1, .16, h, .12, wood);
    const disc = p.tilt(0, h, 0, -Math.PI / 2);
    const ring = (size, from, to, colour) =>
        disc.loft([[from, r * size, r * size, 2], [to, r * size, r * size, 2], [to, 0, 0, 2]], colour, 40);
    [[1, coral], [.76, paper], [.52, coral], [.28, paper]].forEach(([size, colour], i) => ring(size, i ? 0 : -.12, .03 + i * .02, colour));
}

// sells ice cream; the cone on its roof is what one sees
export function van(p) {
    p.block(0, .5, 0, 4.4, 2, 2, paper, 4.2);
    p.block(0, .45, 0, 4.46, .6, 2.06, coral);
    p.pane(-.4, 1.35, 1.03, 2, .85, LAMP);
    for (const i of count(6)) p.block(-1.4 + i * .4, 2.16, 1.3, .4, .1, .9, i % 2 ? paper : coral);
    p.pane(1.6, 1.4, 1.02, .8, .7, ink);
    for (const x of [-1.3, 1.3]) p.ball(x, .5, .98, [.5, .5, .16], ink, 12);
    p.at(.9, 2.3, 0).loft([[0, .06, .06], [1.5, .62, .62], [1.5, 0, 0]], LOOK.pack.Bronze, 12);
    p.ball(.9, 4.1, 0, [.75, .7, .75], planet, 14); p.ball(.9, 4.85, 0, [.52, .45, .52], paper, 12); p.ball(.9, 5.35, 0, .16, coral, 8);
}
export function car(p, colour) {
    p.block(0, .35, 0, 3.4, .75, 1.6, colour, 3.3);
    p.block(-.1, 1.1, 0, 2, .65, 1.5, ink, 1.5, 1.3); p.block(-.1, 1.7, 0, 1.5, .1, 1.3, colour);
    for (const x of [-1.05, 1.05]) p.ball(x, .38, .78, [.38, .38, .12], ink, 10);
    p.pane(1.68, .6, 0, .02, .2, LAMP);
}

export function boat(p, hull, sail) {
    p.loft([[-.3, 1.2, .4, 3], [.7, 1.9, .7, 2.6], [.7, 0, 0]], hull, 10);
    p.block(0, .62, 0, 2.9, .12, .9, paperLine);
    p.post(0, .6, 0, 5.4, .08, .06, wood, 5);
    p.quad([.15, 5.8, .06], [.15, 5.8, .06], [.15, 1.3, .06], [2, 1.3, .06], sail);
    p.quad([-.15, 5.1, .06], [-.15, 5.1, .06], [-1.5, 1.3, .06], [-.15, 1.3, .06], paper);
}

export function flag(p, h, colour) { p.post(0, 0, 0, h, .07, .06, paper, 5); p.at(.85, h - 1.15, 0, .25).pane(0, 0, 0, 1.7, 1.1, colour); }

export function flame(p) {
    p.loft([[0, 0, 0], [.1, .5, .5], [.6, .72, .72], [1.4, .42, .42], [2.3, .06, .06], [2.35, 0, 0]], glow(flameLow, flameTop), 8);
    p.at(.05, 0, .42).loft([[0, 0, 0], [.1, .28, .28], [.5, .42, .42], [1.2, .1, .1], [1.3, 0, 0]], glow(sun, paper), 7);
}
// fire on a foot of height h
export function bowl(p, h, colour, size = 1) {
    p.post(0, 0, 0, h, .42 * size, .26 * size, colour, 8);
    const b = p.at(0, h, 0, 0, size);
    b.loft([[-.1, .2, .2], [.5, .95, .95], [.65, .95, .95], [.6, 0, 0]], colour, 10);
    flame(b.at(0, .45, 0));
}

export function stars(p, n, w, h, chance) {
    for (const _ of count(n)) {
        const size = .25 + chance() * .5;
        p.tilt((chance() - .5) * w, chance() * h, 0, 0, .785).pane(0, 0, 0, size, size, glow(chance() < .25 ? '#F5C6F0' : paper));
    }
}
// columns of different heights, side by side
export function basalt(p, n, h) {
    for (const i of count(n)) {
        const high = h * (.6 + .4 * Math.abs(Math.sin(i * 2.1 + h)));
        p.post((i - (n - 1) / 2) * 1.25, 0, i % 2 * .7, high, .75, .72, i % 2 ? fade(rock, rockLight) : rockLight);
    }
}
export function boulder(p, r, colour = rockLight) { p.ball(0, r * .3, 0, [r, r * .75, r * .85], colour, 7); }
export const SHIRTS = [[sun, coral], [sky], [paper]];
