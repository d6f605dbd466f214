// The big things by which a ground is known. Each is drawn with a pen (pen.mjs) whose origin is where it stands.
import { LOOK } from './look.mjs';
import { blend, range, rgb } from './maths.mjs';
import { both, count, fade, glow } from './pen.mjs';
import { BULB, FIRE, LAMP, lamp } from './props.mjs';

const { ink, paper, paperLine, coral, sun, lilac, plumUp, plumHigh } = LOOK.colour;
const { lamp: lampLight, wall, stone, water: sea, foam, neon, glass, planet: pink } = LOOK.prop;
const { ring, rock, rockLight, flame: [, flameLow], smoke: ash } = LOOK.prop;

// n round arches of width w carry a deck at height h
export function bridge(p, n, w, h) {
    for (const i of count(n)) {
        const arc = count(11).map(k => {
            const a = Math.PI * (1 - k / 10);
            return [(i + .5 - n / 2) * w + Math.cos(a) * w * .42, Math.sin(a) * h * .82];
        });
        for (const k of count(10)) p.quad([arc[k][0], h, 1], [arc[k + 1][0], h, 1], [...arc[k], 1], [...arc[k + 1], 1], stone);
    }
    for (const i of count(n + 1)) {
        p.block((i - n / 2) * w, -.4, 0, w * .17, h + .4, 2.2, fade('#A87388', stone));
        lamp(p.at((i - n / 2) * w, h + .6, 0), 2.6);
    }
    p.block(0, h, 0, n * w + 2, .7, 2.4, stone);
    p.block(0, h + .7, 1.1, n * w + 2, .5, .16, paper);
}
// reaches `deep` metres away from where it begins
export function water(p, wide, deep) {
    p.floor(-wide / 2, -deep, wide / 2, 0, .04, sea);
    for (const i of count(Math.round(deep * wide / 45))) {
        const x = (i * 7.3 % 1.9 / 1.9 - .5) * wide * .94, z = -deep * (.04 + i * .37 % 1 * .92);
        p.floor(x, z, x + 1.4 + i % 3 * .5, z + .14, .07, foam);
    }
}

export function tower(p, h) {
    p.block(0, 0, 0, 2.6, h, 2.6, wall, 2.1, 2.1);
    p.block(0, h, 0, 3, .35, 3, '#DCE4EE'); p.block(0, h + .35, 0, 2.5, 1.35, 2.5, wall);
    for (const k of both) p.block(k * 1.4, h + .35, 1.4, .12, 1.35, .12, plumHigh);
    p.pane(0, h + .55, 1.27, 2.2, .8, LAMP);
    p.block(0, h + 1.7, 0, 3.9, 1.4, 3.9, plumHigh, .5, .5);
    p.ball(0, h + .15, 1.8, [.46, .46, .24], BULB, 10);
}
export function bars(p, length, h, gap = .5) {
    const n = Math.round(length / gap);
    for (const i of count(n + 1)) p.pane((i - n / 2) * length / n, 0, 0, .11, h, plumHigh);
    for (const y of [.08, h - .14]) p.block(0, y, 0, length, .13, .1, plumHigh);
}
// windows behind bars
export function cells(p, xs, size = 1.5) {
    for (const x of xs) {
        p.block(x, -.12, 0, size + .3, .14, .2, '#DCE4EE'); p.pane(x, 0, .01, size, size, LAMP);
        for (const k of [-.33, 0, .33]) p.block(x + k * size, 0, .05, .12, size, .08, plumHigh);
    }
}
export function wire(p, length, h) {
    const n = Math.round(length / 1.6);
    for (const i of count(n)) {
        const x = (i + .5) * length / n - length / 2;
        for (const k of both) p.tilt(x, 0, 0, 0, k * .75).pane(0, 0, 0, .05, h * 1.35, wall);
    }
    for (const y of [h * .55, h]) p.pane(0, y, 0, length, .05, wall);
}

export function train(p, cars, stripe) {
    for (const i of count(cars)) {
        const c = p.at((i + .5 - cars / 2) * 7.4, 0, 0);
        c.block(0, .25, 0, 7.1, 2.5, 2.4, paper, 7.1, 2.1); c.block(0, .35, 0, 7.14, .55, 2.46, stripe); c.block(0, 0, 0, 6.2, .3, 2, ink);
        c.pane(0, 1.15, 1.19, 6.7, 1.05, ink);
        for (const k of count(5)) c.pane(k * 1.3 - 2.6, 1.3, 1.21, 1, .75, LAMP);
        if (i) c.block(-3.7, .4, 0, .4, 1.9, 1.4, ink);
    }
}
export function viaduct(p, length, h) {
    p.block(0, h, 0, length, .9, 3, plumHigh); p.block(0, h + .9, 1.4, length, .3, .12, lilac);
    for (let x = -length / 2 + 3; x < length / 2; x += 7) p.block(x, 0, 0, 1.1, h, 1.6, fade(plumUp, plumHigh));
}
// windows on the two faces that one can see
export function skyscraper(p, w, h, dark, chance) {
    const colour = dark ? '#2B2F68' : '#39408A', nu = Math.round(w / 1.1), nv = Math.round(h / 1.35);
    p.block(0, 0, 0, w, h, w, colour); p.block(0, h, 0, w * .55, .8, w * .55, colour);
    p.block(0, h + .8, 0, .16, 1.6, .16, colour); p.ball(0, h + 2.4, 0, .14, glow(coral), 5);
    for (const v of count(nv)) for (const u of count(nu)) if (chance() < .55) {
        const light = glow(chance() < .12 ? '#8FD8FF' : lampLight);
        p.pane((u + .5) * w / nu - w / 2, (v + .28) * h / nv, w / 2 + .03, w / nu * .55, h / nv * .52, light);
    }
}

export function colonnade(p, n, gap, h) {
    p.block(0, 0, 0, n * gap, .3, 2.6, paper); p.block(0, .3, 0, n * gap, .3, 2, paper);
    for (const i of count(n)) {
        const x = (i + .5 - n / 2) * gap;
        p.post(x, .6, 0, h, .42, .34, paper, 8);
        for (const y of [.6, h + .5]) p.block(x, y, 0, 1.05, .28, 1.05, paperLine);
    }
    p.block(0, h + .78, 0, n * gap, .7, 1.6, paper); p.block(0, h + 1.48, 0, n * gap + .4, .25, 2, paperLine);
}
export function pylon(p, h) {
    p.block(0, 0, 0, 1.1, h, 1.1, plumHigh, .5, .5);
    const l = p.tilt(0, h - .4, .3, -.3);
    l.block(0, 0, 0, 4.2, 2.8, .4, plumUp);
    for (const i of count(12)) l.ball((i % 4 - 1.5) * .98, .5 + .9 * (i >> 2), .24, [.36, .36, .1], BULB, 7);
}
// over a stand: a wall behind it, a roof that ends in coloured boards
export function roof(p, length, h, deep, colours) {
    p.block(0, 0, -deep / 2, length, h, .6, plumUp); p.block(0, h, 0, length, .4, deep, plumHigh);
    const n = Math.round(length / 3.5);
    for (const i of count(n))
        p.block((i + .5) * length / n - length / 2, h - .3, deep / 2, length / n - .06, .9, .3, colours[i % colours.length]);
}

export function planet(p, r) {
    p.ball(0, 0, 0, r, fade('#A24FA8', pink), 24);
    const tilted = p.tilt(0, 0, 0, -.28, .35);
    const edge = size => range(41).map(k => [Math.cos(k * Math.PI / 20) * r * size, 0, -Math.sin(k * Math.PI / 20) * r * size]);
    for (const [out, inner, colour] of [[1.95, 1.68, ring], [1.62, 1.4, '#D98FA8']]) {
        tilted.strip(edge(out), edge(inner), glow(colour)); tilted.strip(edge(inner), edge(out), glow(colour));
    }
}
export function saucer(p, beam = 0) {
    p.loft([[-.35, 0, 0], [-.3, .9, .9], [0, 1.9, 1.9], [.15, 1.9, 1.9], [.55, .8, .8], [.6, 0, 0]], lilac, 16);
    p.ball(0, .55, 0, [.85, .75, .85], LOOK.pack.Platinum, 12);
    for (const i of count(8)) p.ball(Math.cos(i * .785) * 1.72, -.06, Math.sin(i * .785) * 1.72, .2, glow(neon), 6);
    if (beam) p.loft([[-beam, 1.5, 1.5], [-.35, .7, .7]], glow('#8A5BC8', '#E6F7B0'), 12);
}
export function dome(p, r) {
    p.ball(0, 0, 0, r, fade('#5A8FC0', glass), 16); p.post(0, 0, 0, .5, r * 1.12, r * 1.12, lilac, 16);
    for (const i of count(7)) {
        const a = (i - 3) * .42;
        p.ball(Math.sin(a) * r * .95, r * .38, Math.cos(a) * r * .95, r * .09, glow(neon), 6);
    }
}
export function crater(p, r) { p.loft([[0, r, r * .8], [.35, r * .8, r * .62], [.1, r * .6, r * .45], [.08, 0, 0]], '#8C5BC0', 12); }

// A volcano of radius r; each stream is [angle, how far down, width].
export function cone(p, r, h) {
    const side = q => r * (q > .85 ? .27 - (q - .85) * .2 : q > .45 ? .55 - (q - .45) * .7 : 1 - q);
    p.loft([
        [0, r, r], [h * .45, r * .55, r * .55], [h * .85, r * .27, r * .27],
        [h, r * .24, r * .24], [h * .93, r * .18, r * .18], [h * .9, 0, 0],
    ], fade(rock, '#7A5A78'), 20);
    p.ball(0, h * .94, 0, [r * .2, h * .05, r * .2], glow(sun), 12);
    for (const [a, far, w] of [[-.35, .55, .06], [.25, .95, .08], [.75, .4, .047]]) {
        const edge = i => {
            const t = i / 8 * far, q = side(1 - t) + r / 30, b = a + Math.sin(i * 1.3) * .06, e = w * r * (.7 + t);
            return both.map(k => [Math.sin(b) * q + k * e * Math.cos(b), h * (1 - t) + .1, Math.cos(b) * q]);
        };
        const steps = range(9).map(edge);
        const mixed = i => rgb(sun).map((c, k) => Math.round(blend(c, rgb(flameLow)[k], i / 8)));
        const heat = i => '#' + mixed(i).map(c => c.toString(16).padStart(2, '0')).join('');
        for (const i of count(8)) p.quad(...steps[i], ...steps[i + 1], glow(heat(i + 1), heat(i)));
    }
}
export function smoke(p) {
    for (const [x, y, r] of [[0, 0, 1], [.9, 1.4, 1.35], [-.2, 2.9, 1.6], [1.4, 4.4, 2]]) p.ball(x, y, 0, r, fade('#B4607A', ash), 12);
}

// A toy player's own head, with horns, and fire inside.
export function gate(p) {
    p.loft([
        [-.02, .2, .2, 2.6], [.06, .235, .205, 2.6], [.2, .272, .245, 2.8],
        [.36, .268, .245, 2.8], [.49, .21, .19, 2.6], [.55, .09, .09, 2.2], [.56, 0, 0],
    ], fade(rock, '#6E5680'), 20, { step: .07 });
    for (const k of both) {
        const middle = i => { const a = i / 7 * 1.9; return [.2 + Math.sin(a) * .2, .62 - Math.cos(a) * .2, a]; };
        for (const i of count(7)) {
            const [x, y, a] = middle(i), [x1, y1] = middle(i + 1);
            const r = .085 * (1 - i / 7) + .006, r1 = .085 * (1 - (i + 1) / 7) + .002;
            const joint = p.tilt(k * x, y, 0, 0, -k * (Math.PI / 2 - a - .13));
            joint.loft([[-.012, r, r], [Math.hypot(x1 - x, y1 - y) + .004, r1, r1]], i < 2 ? paperLine : paper, 8);
        }
        p.ball(k * .102, .292, .235, [.064, .055, .014], FIRE, 12);
        p.ball(k * .095, .29, .25, [.014, .034, .006], rock, 8);
        p.tilt(k * .1, .348, .238, 0, k * .45).ball(0, 0, 0, [.098, .032, .04], rock);
    }
    const lip = (i, low) => {
        const x = i / 6 - 1;
        return [x * .165, low ? .175 - .11 * Math.sqrt(1 - x * x) : .18 + .02 * x * x, .252 - .07 * x * x];
    };
    for (const i of count(12)) p.quad(lip(i), lip(i + 1), lip(i, 1), lip(i + 1, 1), glow(flameLow, sun));
    for (const x of [-.1, -.035, .035, .1]) p.quad([x - .025, .185, .258], [x + .025, .185, .258], [x, .145, .26], [x, .145, .26], paper);
}
