// What stands around a pitch. Each prop is drawn with a pen (pen.mjs) whose origin is where it stands.
import { LOOK } from './look.mjs';
import { both, count, glow } from './pen.mjs';

const { paper, paperIn, paperLine, coral, plumHigh } = LOOK.colour, { lamp, wood, trunk, leaf, leafLight } = LOOK.prop, LAMP = glow(lamp);

// kit colours mixed with plum: the crowd never outshines the players
const CROWD = ['#C99A4B', '#B45A5E', '#B9A7B5', '#4C7CB8', '#8F7CB8', '#B9A7B5'];
const SKINS = ['#B8917F', '#A87B68', '#8A5B50', '#6B4446'];

// One spectator; `chance` gives numbers from 0 to 1.
export function peg(p, chance) {
    const pick = list => list[Math.floor(chance() * list.length)], q = p.bobbing(chance());
    q.loft([[0, .3, .24], [.5, .26, .21], [.84, .06, .06]], pick(CROWD), 6);
    q.loft([[.78, .12, .12], [.94, .235, .235], [1.13, .19, .19], [1.24, 0, 0]], pick(SKINS), 7);
}

export function boards(p, length, height, colours) {
    const n = Math.round(length / 3.5);
    for (const i of count(n)) p.block((i + .5) * length / n - length / 2, 0, 0, length / n - .06, height, .14, colours[i % colours.length]);
}

// top: width of a picket's upper end
export function fence(p, length, top = .3) {
    const n = Math.round(length / .62);
    for (const i of count(n)) p.block((i + .5) * length / n - length / 2, 0, 0, .48, 1.5 + i * i % 3 * .07, .1, i % 4 ? paper : paperIn, top);
    for (const y of [.4, 1]) p.block(0, y, .08, length, .15, .08, paperLine);
}

export function tree(p, colour = leaf, seg = 12) {
    p.post(0, 0, 0, 1.4, .2, .16, trunk);
    p.loft([[.9, 0, 0], [.95, .7, .7], [1.5, 1.05, 1.05], [2.3, .85, .85], [2.9, .3, .3], [3, 0, 0]], colour, seg, { step: 4 / seg });
}

export function house(p, w, h, wall) {
    p.block(0, 0, 0, w, h, 3, wall);
    p.gable(0, h, 0, w + .7, w * .52, 3.6, plumHigh, wall);
    p.pane(0, h + w * .1, 1.74, w * .16, w * .16, LAMP);
    for (const k of both) {
        p.pane(k * w * .24, h * .42, 1.52, w * .24, h * .36, LAMP);
        p.block(k * w * .24, h * .36, 1.55, w * .3, .14, .14, paper);
    }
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
