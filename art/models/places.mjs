// The ten grounds, in the order of the career. Each is drawn three times with the same props:
//   far, near, side   around the pitch of a match: behind the goal that the camera looks at, behind the viewer's own, along a touch line
//   home              behind the three players of the main menu
//   small             a toy on a plate of 10 x 6 m
// A match sees the far end from 18 m up, so what a ground is known by stands low and right behind the goal; the near end must stay low,
// for the camera hangs over it. c: { chance, full, crowd, look }, see grounds.mjs.
import { CROWDS, FANS, FLAGS, peg, people, terrace, waved } from './crowd.mjs';
import {
    bars, bridge, cells, colonnade, cone, crater, dome, gate, planet, pylon,
    roof, saucer, skyscraper, smoke, tower, train, viaduct, water, wire,
} from './landmarks.mjs';
import { LOOK } from './look.mjs';
import { both, count, glow } from './pen.mjs';
import {
    basalt, boards, boat, boulder, bowl, bush, car, fence, FIRE, flag,
    house, LAMP, lamp, lights, shirt, SHIRTS, stars, tree, treehouse, van, washing,
} from './props.mjs';

const { ink, paper, paperLine, coral, sun, sky, mint, lilac, plumUp, plumHigh } = LOOK.colour;
const { wood, stone, track, neon, leaf, leafLight, rock, rockLight, lava } = LOOK.prop;
const LAVA = glow(lava, '#FF9A3D'), ROAD = '#8F86A8', GREY = '#9AA6B5';

// terraces left and right of a gap in the middle
const flanks = (p, c, gap, length, rows, z = -4) => {
    for (const k of both) terrace(p.at(k * (gap + length / 2), 0, z), length, rows, c.full, c.chance, c.crowd);
};
const stand = (rows, z = -4) => (p, c, length) => terrace(p.at(0, 0, z), length, rows, c.full, c.chance, c.crowd);
const lanes = (p, length) => {
    p.floor(-length / 2, -6.8, length / 2, -1.6, .03, track);
    for (const i of count(5)) p.floor(-length / 2, -1.75 - i * 1.2, length / 2, -1.65 - i * 1.2, .045, paper);
};
// a stream of lava across the whole width, with crusts that swim on it
const moat = (p, length, from, to) => {
    p.floor(-length / 2, to, length / 2, from, .05, LAVA);
    for (let x = -length / 2 + .6, i = 0; x < length / 2 - .6; x += 1.7 + i * i % 5 * .4, i++) {
        const z = to + (from - to) * (.15 + i * .37 % .7), r = .3 + i * .61 % .45;
        p.at(x, .06, z, i).loft([[0, r, r * .6], [.05, r * .85, r * .5], [.05, 0, 0]], i % 3 ? rock : rockLight, 6);
    }
};
const road = (p, length, z) => {
    p.floor(-length / 2, z - 2.4, length / 2, z + 2.4, .03, ROAD);
    for (const k of both) p.block(0, 0, z + k * 2.5, length, .12, .3, paperLine);
    for (let x = -length / 2 + 1; x < length / 2; x += 3) p.floor(x, z - .08, x + 1.4, z + .08, .045, paper);
};

export const PLACES = {
    Backyard: {
        boards: [coral, paper], crowd: CROWDS.neighbours,
        far(p, c) {
            fence(p.at(0, 0, -3.4), 27);
            for (const x of [-6.4, -5.5, -4.2, 7.6]) peg(p.at(x, .75, -4), c.chance);
            treehouse(p.at(-5.6, 0, -8)); washing(p.at(1.7, 0, -5.6), 6.6, SHIRTS);
            house(p.at(7.6, 0, -14), 5.2, 3.4, coral); house(p.at(-12.5, 0, -16), 5, 2.8, sky);
            tree(p.at(.6, 0, -17, 0, 1.5)); tree(p.at(13, 0, -10, 0, 1.3), leafLight);
            bush(p.at(-1.2, 0, -9.5)); bush(p.at(4.8, 0, -8.4, .4)); bush(p.at(-9.4, 0, -7));
        },
        near(p, c) {
            fence(p.at(0, 0, -3.4), 27); people(p.at(0, .4, -4.2), [-7, -5.8, 5.1, 6.2], c.chance);
            house(p.at(-17, 0, -12), 5, 3, sky); tree(p.at(16, 0, -9, 0, 1.2));
        },
        side(p, c, length, i, k) {
            fence(p.at(0, 0, -3.4), length); tree(p.at(-5, 0, -6.6, 0, 1.3), i % 2 ? leaf : leafLight); bush(p.at(4, 0, -5.2));
            if (i % 2) house(p.at(3, 0, -12), 5, 3, [coral, paper, sun, sky][i + (k > 0)  & 3]);
            else { tree(p.at(5, 0, -7.4, 0, 1.1)); people(p.at(0, .55, -4.1), [-1, .1, 2], c.chance); }
        },
        home(p) {
            fence(p.at(0, 0, -5.5), 24.8, .48);
            house(p.at(-5, 0, -10), 4.6, 3, coral, false); house(p.at(5.2, 0, -11), 5, 2.7, sky);
            tree(p.at(1.9, 0, -9, 0, .95), leaf, 24); tree(p.at(2.9, 0, -10.5, 0, 1.15), leafLight, 24);
            tree(p.at(-1.9, 0, -10.5, 0, .9), leafLight, 24);
        },
        small(p) {
            treehouse(p.at(-2.2, 0, -1)); house(p.at(2.6, 0, -1.5), 4, 2.8, coral);
            washing(p.at(1.6, 0, 1.4), 5, SHIRTS); fence(p.at(0, 0, 2.7), 9.9);
        },
    },

    Suburbs: {
        boards: [sky, paper, sky, sun], crowd: CROWDS.neighbours,
        far(p, c) {
            flanks(p, c, 7.2, 9, 2); terrace(p.at(-4.2, 0, -4), 5.6, 2, c.full + .3, c.chance, c.crowd);
            road(p, 80, -8.6); van(p.at(2.5, 0, -6.4, -.12)); people(p.at(0, 0, -4.9), [.4, -.6], c.chance);
            car(p.at(-5, 0, -9.4), coral); lamp(p.at(5.7, 0, -5.2), 5.2); lamp(p.at(-1.1, 0, -5.9), 5.2);
            [sun, paper, coral, sky, paper, sun, lilac].forEach((colour, i) => house(p.at((i - 3) * 5.2 + .9, 0, -15), 4.5, 3.4, colour));
            for (const x of [-4.2, 1, 6.2]) tree(p.at(x, 0, -12.6, 0, .8), leafLight);
        },
        near: stand(2),
        side(p, c, length, i) {
            if (i % 2) {
                terrace(p.at(0, 0, -4), 11, 2, c.full, c.chance, c.crowd); lamp(p.at(7, 0, -5), 5);
            } else {
                people(p.at(0, 0, -4), [-5, -2.6, -1.6, 3], c.chance, c.crowd); tree(p.at(-7, 0, -5, 0, 1.1), leafLight);
            }
            road(p, length, -9.6); car(p.at(i * 2 - 3, 0, -8.6), [sun, sky, paper, coral][i]);
            for (const k of both) house(p.at(k * 4, 0, -16), 5, 3.4, [coral, sun, sky, paper, lilac][(i * 2 + k + 5) % 5]);
        },
        home(p, c) {
            boards(p.at(0, 0, -5.2), 24, .8, [sky, paper, sky, sun]); road(p, 60, -10); van(p.at(.95, 0, -10, -.12, .92));
            people(p.at(-1.9, 0, -7.6), [0, 1], c.chance); lamp(p.at(-2.1, 0, -9.3), 4.8);
            house(p.at(-4.6, 0, -17), 5, 3.6, sun); house(p.at(.8, 0, -21), 5, 3.6, coral);
            house(p.at(6, 0, -18), 5, 3.6, sky); house(p.at(-10.5, 0, -20), 5, 3.6, lilac);
            tree(p.at(-1.6, 0, -15, 0, 1), leafLight, 20); tree(p.at(3.4, 0, -15.5, 0, .9), leaf, 20);
        },
        small(p) {
            house(p.at(-2.4, 0, -1), 4.3, 3.6, sun); house(p.at(2.5, 0, -1), 4.3, 3.6, sky); van(p.at(1.6, 0, 2)); lamp(p.at(-2.6, 0, 1.8));
        },
    },

    Riverside: {
        boards: [sun, sky, sun, paper], crowd: CROWDS.fans,
        far(p, c) {
            p.block(0, -.3, -3.7, 80, .55, 1, stone); water(p.at(0, 0, -4.2), 90, 30);
            flanks(p, c, 7, 10, 3); people(p.at(0, .25, -3.7), [-5.4, -4.3, 1.2, 4.9], c.chance);
            for (const x of [-2.4, 3]) p.post(x, .2, -4, .55, .16, .18, plumUp);
            boat(p.at(-3.2, .1, -6.6, -.3), coral, sun); boat(p.at(3.7, .1, -9.6, -.25), paper, coral);
            boat(p.at(-8, .1, -15, -.4), sky, paper); boat(p.at(9, .1, -18, -.2), sun, lilac);
            bridge(p.at(1.5, 0, -29), 7, 8, 4.2);
            for (const x of [-19, -11, -6, 3, 10, 14, 22]) tree(p.at(x, 0, -38, 0, 2.2), x % 2 ? leaf : leafLight);
        },
        near(p, c) {
            stand(3)(p, c, 30); p.block(0, -.3, -7.4, 80, .55, 1, stone); water(p.at(0, 0, -7.9), 90, 30);
            boat(p.at(-4, .1, -10.4, .3), coral, sun); boat(p.at(7, .1, -12, .2), paper, coral);
        },
        side(p, c, length, i, k) {
            if (k > 0) return void terrace(p.at(0, 0, -4), length - .4, 3, c.full, c.chance, c.crowd);
            p.block(0, -.3, -4.4, length, .55, 2, stone); lamp(p.at(-5, .2, -4.6), 4.2);
            people(p.at(0, .25, -4.4), [-6, -1, .2, 1.4, 6], c.chance); water(p.at(0, 0, -5.4), length, 30);
            if (i % 2) boat(p.at(1, .1, -9, -.5), [sky, coral, paper, sun][i], sun);
        },
        home(p) {
            p.block(0, -.3, -5.9, 60, .55, 1.2, stone);
            for (const i of count(15)) p.post((i - 7) * 1.5, .25, -5.9, .85, .07, .07, paper);
            for (const y of [.62, 1]) p.block(0, y, -5.9, 24, .07, .07, paper);
            water(p.at(0, 0, -6.5), 90, 32); boat(p.at(-1.55, .1, -13, -.3, .95), coral, sun);
            boat(p.at(2.1, .1, -18, -.25, .95), paper, coral); boat(p.at(-5.4, .1, -21, .3, .8), sky, lilac);
            bridge(p.at(1, 0, -33), 7, 8, 4.4);
            for (const x of [-13, -7, -1.5, 6, 12, 18]) tree(p.at(x, 0, -42, 0, 2.6), x % 2 ? leaf : leafLight, 16);
        },
        small(p) {
            water(p.at(0, 0, 3), 10, 6); bridge(p.at(0, 0, -1.6), 2, 4.8, 3.2);
            boat(p.at(-2.4, .3, 1.4, -.3, .9), coral, sun); boat(p.at(2.6, .3, 2.2, -.3, .75), paper, coral);
        },
    },

    Prison: {
        boards: [GREY, LOOK.prop.wall], crowd: CROWDS.inmates,
        far(p, c) {
            bars(p.at(0, 0, -3.3), 27, 2.7); people(p.at(0, 0, -4.2), [-6.4, -4.8, -3.7, -1.2, .4, 2.6, 3.9, 6.2, 9], c.chance, c.crowd);
            people(p.at(0, 0, -5.6), [-5.6, -2.4, 1.5, 5.2, 7.7], c.chance, c.crowd);
            p.block(0, 0, -9.6, 60, 4.6, 1.2, LOOK.prop.wall); p.block(0, 4.6, -9.6, 60, .35, 1.6, '#DCE4EE');
            wire(p.at(0, 4.95, -9.4), 44, .8);
            cells(p.at(0, 2.2, -8.98), [-2.4, 0, 2.4]); cells(p.at(0, 2.2, -8.98), [-13, -10.6, 10.6, 13]);
            for (const k of both) tower(p.at(k * 5.6, 0, -8.9), 4.6);
        },
        near(p, c) {
            bars(p.at(0, 0, -3.3), 27, 1.6); people(p.at(0, 0, -4.2), [-8, -5, -3.8, 0, 3, 4.4, 7], c.chance, c.crowd);
            for (const k of both) tower(p.at(k * 17, 0, -8), 6);
            // Panes are seen from the pitch alone: whoever looks over this end from outside has no wall before him.
            p.pane(0, 0, -9, 60, 4.6, LOOK.prop.wall); p.pane(0, 4.6, -8.8, 60, .35, '#DCE4EE');
            for (const x of [-10.6, -8.2, -2.4, 0, 2.4, 8.2, 10.6]) {
                p.pane(x, 2.2, -8.98, 1.5, 1.5, LAMP); for (const k of [-.5, 0, .5]) p.pane(x + k, 2.2, -8.94, .12, 1.5, plumHigh);
            }
        },
        side(p, c, length, i) {
            bars(p.at(0, 0, -3.3), length, 2.5); people(p.at(0, 0, -4.6), [-6, -3.6, -2.6, 1, 4.2, 5.3], c.chance, c.crowd);
            p.block(0, 0, -8, length, 5, 1.2, LOOK.prop.wall); p.block(0, 5, -8, length, .35, 1.6, '#DCE4EE');
            cells(p.at(0, 2.2, -7.38), [-4, 4]);
            if (i === 1) tower(p.at(0, 0, -7.6), 6.4);
        },
        home(p, c) {
            bars(p.at(0, 0, -5.8), 24, 2.5, .62); people(p.at(0, 0, -7.4), [-3.3, -1.55, -.75, .9, 1.7, 3.4], c.chance, c.crowd);
            p.block(0, 0, -19, 50, 4.4, 1.2, LOOK.prop.wall); p.block(0, 4.4, -19, 50, .4, 1.6, '#DCE4EE');
            wire(p.at(0, 4.8, -18.6), 40, .8); cells(p.at(0, 2.5, -18.36), [-5.2, 0, 5.2], 1.3);
            for (const k of both) tower(p.at(k * 2.75, 0, -18.6), 4.9);
        },
        small(p) {
            p.block(0, 0, -1, 10, 4.6, 1.2, LOOK.prop.wall); p.block(0, 4.6, -1, 10, .4, 1.6, '#DCE4EE');
            cells(p.at(0, 2.1, -.38), [-1.1, 1.1]);
            for (const k of both) tower(p.at(k * 3.6, 0, -.6), 5.6);
        },
    },

    MetroStadium: {
        boards: ['#3FD8DC', ink, '#3FD8DC', lilac], crowd: CROWDS.fans,
        far(p, c) {
            flanks(p, c, 8.4, 9, 4); p.block(0, 0, -4.1, 16.6, .5, 2, '#6A5AA0'); p.floor(-8.2, -3.55, 8.2, -3.25, .52, sun);
            people(p.at(0, .5, -4.3), [-7, -5.7, -3, -1.9, 1.6, 4.2, 5.2, 7.3], c.chance);
            train(p.at(1.2, .2, -6.7), 4, '#3FD8DC');
            for (const k of both) { p.post(k * 7.4, .5, -4.9, 3.6, .1, .1, plumHigh); }
            p.block(0, 4, -5, 16.4, .25, 1.6, plumHigh); p.pane(0, 3.55, -4.3, 5.2, .6, ink);
            for (const i of count(4)) p.pane(i * 1.1 - 1.65, 3.7, -4.28, .8, .28, glow(sun));
            [[-20, 7, 13], [-13.5, 7, 11], [-5.4, 6, 13.5], [1.2, 6, 10], [7.8, 6, 15], [14.8, 7, 12], [22, 7, 14]]
                .forEach(([x, w, h], i) => skyscraper(p.at(x, 0, -30 - i % 2 * 6), w, h, i % 2, c.chance));
        },
        near: stand(3),
        side(p, c, length, i) {
            stand(4)(p, c, length - .4);
            for (const r of [0, 2]) p.block(0, .86 + r * .62, -3.4 - r * 1.15, length - .4, .08, .05, glow('#3FD8DC'));
            if (i % 2) skyscraper(p.at(0, 0, -20), 8, 13, i > 1, c.chance);
        },
        home(p, c) {
            boards(p.at(0, 0, -5.2), 24, .85, ['#3FD8DC', ink, '#3FD8DC', lilac]); terrace(p.at(0, -.75, -7.6), 22, 1, .5, c.chance);
            viaduct(p.at(0, 0, -16), 60, 1.3); train(p.at(1.4, 2.2, -16), 5, '#3FD8DC');
            [[-13, 5, 15], [-7.6, 4.6, 11], [-2.9, 4, 15], [2.7, 4, 13], [7.4, 4.6, 16], [13, 5, 12]]
                .forEach(([x, w, h], i) => skyscraper(p.at(x, 0, -30 - i % 2 * 4), w, h, i % 2, c.chance));
        },
        small(p, c) {
            [[-3.4, 2.8, 7], [0, 2.6, 5.6], [3.4, 2.8, 8.4]].forEach(([x, w, h], i) => skyscraper(p.at(x, 0, -2), w, h, i % 2, c.chance));
            viaduct(p.at(0, 0, 1.4), 10, 1.8); train(p.at(0, 2.7, 1.4), 1, '#3FD8DC');
        },
    },

    Olympic: {
        boards: [paper, '#FFE0A0'], crowd: CROWDS.fans,
        far(p, c) {
            lanes(p, 80); boards(p.at(0, 0, -7), 34, .7, [coral, paper, sun, paper]); flanks(p, c, 3, 13, 4, -8.2);
            p.block(0, 0, -8.6, 5, .5, 2.4, paper); p.block(0, .5, -8.9, 4, .45, 1.8, paperLine);
            bowl(p.at(0, .95, -8.9), 1.6, paper, 1.15);
            for (const k of both) flag(p.at(k * 2.2, .5, -8.2), 3.6, k < 0 ? sky : coral);
            colonnade(p.at(0, 2.6, -14), 13, 2.8, 3.8);
            [[-9, mint], [-6, coral], [-3.2, sun], [3.2, sky], [6, mint], [9, coral]]
                .forEach(([x, colour]) => flag(p.at(x, 7.9, -14), 3, colour));
        },
        near(p, c) { lanes(p, 60); terrace(p.at(0, 0, -7.6), 32, 2, c.full, c.chance, c.crowd); },
        side(p, c, length, i) {
            lanes(p, length); terrace(p.at(0, 0, -7.6), length - .4, 4, c.full, c.chance, c.crowd);
            if (i % 2) flag(p.at(0, 3.2, -12.4), 4, [sky, coral, sun, mint][i]);
        },
        home(p, c) {
            p.floor(-40, -9.2, 40, -5, .03, track); for (const i of count(5)) p.floor(-40, -5.12 - i * 1, 40, -5 - i * 1, .045, paper);
            boards(p.at(0, 0, -9.8), 30, .8, [coral, paper, sun, paper]); terrace(p.at(0, -.6, -11.4), 30, 2, .75, c.chance);
            colonnade(p.at(0, 1.4, -18), 12, 2.5, 3.6); bowl(p.at(1.75, 0, -13.6), 3.6, paper, 1.1);
            [[-4.6, coral], [-2.2, sun], [4.9, sky]].forEach(([x, colour]) => flag(p.at(x, 6.9, -18), 2.6, colour));
        },
        small(p) {
            colonnade(p.at(0, 0, -1.4), 5, 2, 3.4); bowl(p.at(0, 0, 1), 3, paper, 1.15);
            flag(p.at(-4, 5.2, -1.4), 2.8, coral); flag(p.at(2.8, 5.2, -1.4), 2.8, sky);
        },
    },

    CityClub: {
        boards: [lilac, coral, paper, ink], crowd: CROWDS.fans,
        far(p, c) {
            flanks(p, c, 3.6, 14, 7); terrace(p.at(0, 0, -4), 7.2, 2, 1, c.chance);
            for (const r of count(5)) p.block(0, 0, -6.3 - r * 1.15, 7.2, 2.1 + r * .62, 1.15, FANS.steps[r % 2]);
            shirt(p.tilt(0, 6.1, -11.2, 1.07).at(0, 0, 0, 0, 5.6), sun, coral);
            for (const x of [-8.6, -5.6, 5.2, 7.6, 11]) waved(p.at(x, 2.1, -6.2), FLAGS[Math.abs(Math.round(x)) % 4], c.chance);
            roof(p.at(0, 0, -12.2), 42, 9.2, 4.4, [coral, sun]); for (const x of [-6, 6]) pylon(p.at(x, 0, -17), 12.5);
        },
        near: stand(3),
        side(p, c, length, i, k) {
            stand(5)(p, c, length - .3); waved(p.at(i * 2 - 3, 2.1, -6.2), FLAGS[i], c.chance);
            if (k < 0) roof(p.at(0, 0, -10.6), length, 8, 4.4, [sun, coral]);
        },
        home(p, c) {
            boards(p.at(0, 0, -5.2), 24, .95, [lilac, coral, paper, ink]); terrace(p.at(0, -.9, -10.5), 24, 5, .94, c.chance);
            shirt(p.tilt(0, 5.3, -12.4, .25).at(0, 0, 0, 0, 3.3), sun, coral);
            for (const x of [-3.4, 3.1]) waved(p.at(x, 1.2, -11.8), FLAGS[x < 0 ? 2 : 1], c.chance);
            roof(p.at(0, 0, -17.2), 40, 6.4, 4, [coral, sun]); for (const x of [-3.6, 3.6]) pylon(p.at(x, 0, -24, 0, .9), 10.2);
        },
        small(p, c) {
            terrace(p.at(0, 0, 1.6), 10, 4, .95, c.chance); shirt(p.tilt(0, 4.1, -.6, .9).at(0, 0, 0, 0, 3.5), sun, coral);
            roof(p.at(0, 0, -1.6), 10, 5, 3.4, [sun, coral]);
            for (const k of both) pylon(p.at(k * 3.6, 0, -3.8, 0, .7), 10.6);
        },
    },

    GalacticOval: {
        boards: [glow(neon), plumUp, glow(lilac), plumUp], crowd: CROWDS.aliens,
        far(p, c) {
            flanks(p, c, 7.4, 10, 3);
            for (const k of both) for (const r of count(3)) p.block(k * 12.4, .86 + r * .62, -3.4 - r * 1.15, 10, .08, .05, glow(neon));
            saucer(p.at(-2.9, 2.9, -5.8, 0, .85), 3.3); people(p.at(-2.9, .1, -5.6), [-.4, .5], c.chance, c.crowd);
            dome(p.at(3.9, 0, -7.2), 2.3); people(p.at(0, 0, -4.2), [.6, 1.7, 6.6], c.chance, c.crowd);
            crater(p.at(.2, 0, -8), 1.3); crater(p.at(-6.4, 0, -9.5), 1.8);
            for (const [x, z, r] of [[-3.4, -13, 1.9], [3.4, -14.5, 2.4], [-.6, -18, 2.1], [7.6, -20, 2.8], [-6.8, -22, 3.2]]) crater(p.at(x, 0, z), r);
            dome(p.at(-9.5, 0, -14), 3.4); saucer(p.at(5.6, 6.8, -16, 0, .9));
            planet(p.at(5, 11, -46), 6); stars(p.at(0, -8, -70), 110, 46, 60, c.chance);
        },
        near(p, c) { stand(2)(p, c, 30); crater(p.at(-16, 0, -8), 2); },
        side(p, c, length, i) {
            stand(4)(p, c, length - .4);
            for (const r of [0, 1, 2, 3]) p.block(0, .86 + r * .62, -3.4 - r * 1.15, length - .4, .08, .05, glow(neon));
            if (i % 2) dome(p.at(0, 0, -13), 3.4);
        },
        home(p, c) {
            boards(p.at(0, 0, -5.2), 24, .7, [glow(neon), plumUp, glow(lilac), plumUp]);
            people(p.at(0, 0, -6.6), [-3.4, -1.8, -1, .95, 1.8, 3.2], c.chance, c.crowd);
            dome(p.at(-4.4, 0, -13), 2.9); dome(p.at(5, 0, -15), 3.3);
            saucer(p.at(1.95, 4, -14, 0, .8), 4.4); saucer(p.at(-2.1, 4.1, -24, 0, .8)); planet(p.at(-4.2, 9.6, -52), 4.2);
            stars(p.at(0, -4, -70), 90, 44, 32, c.chance); crater(p.at(-1, 0, -10), 1.2);
        },
        small(p) {
            dome(p.at(-2.4, 0, -.6), 2.3); dome(p.at(2.9, 0, .6), 1.6);
            saucer(p.at(1.7, 5, -.6, 0, 1.1)); saucer(p.at(-2.8, 6.4, -1, 0, .8));
        },
    },

    Volcano: {
        boards: [ink, '#FF9F38', ink, paper], crowd: CROWDS.climbers,
        far(p, c) {
            moat(p, 60, -2.9, -6.2);
            for (const x of [-7.4, -4.9, -.9, 2.3, 6.2, 9.4]) boulder(p.at(x, 0, -3.6 - x * x % 1.9, x), .55 + x * x % .3, rock);
            flanks(p, c, 6.8, 10, 3, -6.8);
            basalt(p.at(-4.9, 0, -7.6), 3, 4.6); basalt(p.at(4.9, 0, -7.6), 3, 5.2); basalt(p.at(0, 0, -8.9), 5, 3.2);
            const stream = [[.7, 3.3, -8], [.8, 2.2, -7.3], [1.15, 1.2, -7], [1.5, .07, -5.9]];     // half width, height, place
            for (const i of count(3)) {
                const [[w, y, z], [w1, y1, z1]] = stream.slice(i);
                p.quad([-w, y, z], [w, y, z], [-w1, y1, z1], [w1, y1, z1], glow('#FF9A3D', sun));
            }
            p.ball(0, 3.2, -8.4, [.85, .22, .7], glow(sun), 8);
            for (const k of both) { boulder(p.at(k * 1.6, 0, -6.8, k), 1.05, rock); boulder(p.at(k * 1.25, 1.5, -7.6, k), .8, rockLight); }
            basalt(p.at(-15, 0, -13), 7, 7); basalt(p.at(15, 0, -13), 7, 6);
            cone(p.at(0, 0, -40), 17, 14); smoke(p.at(.3, 14.4, -40, 0, 1.3));
        },
        near(p, c) {
            moat(p, 36, -2.9, -6.2); terrace(p.at(0, 0, -6.8), 30, 2, c.full, c.chance, c.crowd);
            basalt(p.at(-18, 0, -9), 4, 6); basalt(p.at(18, 0, -9), 4, 5);
        },
        side(p, c, length, i) {
            moat(p, length, -2.9, -6.2); boulder(p.at(i - 4, 0, -4.4), .8, rock);
            terrace(p.at(0, 0, -6.8), length - .4, 3, c.full, c.chance, c.crowd); basalt(p.at(0, 0, -12), 12, 5 + i);
        },
        home(p, c) {
            boards(p.at(0, 0, -5), 24, .7, [ink, '#FF9F38', ink, paper]); moat(p, 40, -5.3, -9.4);
            for (const x of [-2.9, -.8, 1.4, 3.6]) boulder(p.at(x, 0, -7.4 - x * x % 1.5, x), .5, rock);
            for (const k of both) basalt(p.at(k * 5.6, 0, -13), 5, 3.6);
            terrace(p.at(0, -.8, -11), 7.5, 1, .8, c.chance, c.crowd); basalt(p.at(-.6, 0, -16), 5, 1.9);
            cone(p.at(2.6, 0, -44), 13, 9.2); smoke(p.at(2.8, 9.5, -44, 0, .95));
        },
        small(p) { cone(p, 5, 6.4); smoke(p.at(.2, 6.7, 0, 0, .62)); for (const k of both) basalt(p.at(k * 4, 0, 2), 2, 2.6); },
    },

    Inferno: {
        boards: [ink, sun, ink, coral], crowd: CROWDS.devils,
        far(p, c) {
            flanks(p, c, 6.6, 11, 6); gate(p.at(0, -.25, -9, 0, 12));
            p.quad([-1.7, .07, -7], [1.7, .07, -7], [-.9, .07, -3.6], [.9, .07, -3.6], glow(lava, sun)); moat(p, 44, -2.9, -4);
            for (const k of both) {
                bowl(p.at(k * 4.6, 0, -4.9), 1.5, rock, .8);
                basalt(p.at(k * 5.4, 0, -9.6), 2, 5); bowl(p.at(k * 19.5, 0, -6), 5, rock, 1.3);
            }
        },
        near(p, c) { moat(p, 34, -2.9, -3.7); stand(3)(p, c, 30); for (const k of both) bowl(p.at(k * 17, 0, -7), 4, rock, 1.2); },
        side(p, c, length, i) {
            moat(p, length, -2.9, -3.7); stand(5)(p, c, length - 2); bowl(p.at(length / 2 - .4, 0, -5), 3.4 + i % 2, rock, .9);
        },
        home(p, c) {
            boards(p.at(0, 0, -5), 24, .7, [ink, sun, ink, coral]); moat(p, 40, -5.4, -7.4);
            p.block(0, 0, -23.6, 9, .7, 5, rock, 8, 4); gate(p.at(0, .5, -24, 0, 9));
            for (const k of both) {
                bowl(p.at(k * 2, 0, -12), 2.1, rock, .7);
                terrace(p.at(k * 9.6, -.4, -13), 10, 6, 1, c.chance, c.crowd); basalt(p.at(k * 5.4, 0, -26), 2, 5);
            }
        },
        small(p) { gate(p.at(0, -.2, -.4, 0, 9.4)); for (const k of both) bowl(p.at(k * 3.6, 0, 1.2), 2.2, rock, .75); },
    },
};
