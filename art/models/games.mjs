// What mini-games and lessons play with. A cannon looks along +z; its barrel lies along its own y, so that its belly can swell around it.
import { LOOK } from './look.mjs';
import { range, T } from './maths.mjs';
import { both, Pen } from './pen.mjs';
import { target } from './props.mjs';
import { Solid } from './solid.mjs';

const { night, paper, coral, sun } = LOOK.colour, PURPLE = '#8D6BD8';

export function cannon() {
    const belly = new Pen(), mouth = new Pen(), wheels = new Pen(), fine = { step: .12 };
    belly.loft([[-.35, 0, 0, 2], [-.3, .32, .32, 2], [0, .62, .62, 2], [.9, .6, .6, 2], [1.5, .56, .56, 2]], PURPLE, 28, fine);
    belly.loft([[.35, .5, .5, 2], [.36, .67, .67, 2], [.6, .67, .67, 2], [.61, .5, .5, 2]], paper, 28, fine);
    belly.ball(0, -.42, 0, .2, sun, 12);
    mouth.loft([[1.42, .5, .5, 2], [1.44, .74, .74, 2], [1.8, .78, .78, 2], [1.82, .52, .52, 2], [1.5, .5, .5, 2]], sun, 28, fine);
    mouth.loft([[1.6, .52, .52, 2], [1.61, 0, 0, 2]], night, 20, fine);
    for (const k of both) {
        wheels.ball(k * .84, .6, -.5, [.16, .6, .6], coral, 20);
        wheels.ball(k * .96, .6, -.5, [.08, .2, .2], paper, 12);
    }
    return { Belly: belly, Mouth: mouth, Wheels: wheels };
}

// By the radius of the disc. The pole reaches into the ground, from which it rises.
export const targets = () => Object.fromEntries([['Small', .55], ['Medium', .8], ['Big', 1]].map(([name, r]) => {
    const p = new Pen();
    target(p.at(0, -3.6, 0), 3.6, r);
    return [name, p];
}));

// a fifth of a ring that lies on the ground, with a gap at its ends
export function arc(radius, wide) {
    const ring = new Solid(), white = { colour: [255, 255, 255] }, gap = .09;
    const spots = range(13).map(i => gap + i / 12 * (Math.PI * .4 - 2 * gap));
    const row = r => spots.map(a => ring.point(T(0, 0, 0), [Math.cos(a) * r, 0, Math.sin(a) * r], {}, white));
    ring.grid([[row(radius + wide / 2), row(radius - wide / 2)]], false);
    return ring;
}

// the sign that the last coach has left before the club; its face is painted by the game
export function sign() {
    const p = new Pen(), wood = LOOK.colour.paperLine;
    for (const k of both) p.block(k * 1.15, 0, 0, .16, 2.5, .12, wood);
    p.block(0, 1, .1, 3.3, 1.7, .1, coral);
    p.block(0, 1.1, .16, 3.1, 1.5, .02, paper);
    return p;
}

// a place on the grass to run to: a ring, the light in it, and an arrow that stands on its tip
export function light() {
    const white = { colour: [255, 255, 255] }, spots = range(49).map(i => i / 24 * Math.PI), arrow = new Pen();
    const flat = (outer, inner) => {
        const ring = new Solid(), row = r => spots.map(a => ring.point(T(0, 0, 0), [Math.cos(a) * r, 0, Math.sin(a) * r], {}, white));
        ring.grid([[row(outer), row(inner)]], false);
        return ring;
    };
    arrow.loft([
        [0, 0, 0, 2], [.02, .06, .06, 2], [.62, .56, .56, 2], [.63, .24, .24, 2], [1.25, .24, .24, 2], [1.26, 0, 0, 2],
    ], '#FFFFFF', 24);
    return { Ring: flat(1.57, 1.23), Disc: flat(.9, 0), Arrow: arrow };
}
