// The gym behind the training screen: three treadmills side by side, seen from +z. Their belts run by moving their picture.
import { LOOK } from './look.mjs';
import { range, T } from './maths.mjs';
import { both, fade, glow, Pen } from './pen.mjs';
import { Solid } from './solid.mjs';
import { draw } from './textures.mjs';

const { ink, paper, coral, plumUp, sky } = LOOK.colour;
export const GAP = 1.62;        // from one treadmill to the next
const WALL = '#5A4388', FLOOR = '#A8705E', BOARD = '#8F5C52', PANEL = '#4E3A78';

export function gym() {
    const p = new Pen();
    p.floor(-9, -3, 9, 12, 0, FLOOR);
    for (const i of range(17)) p.floor((i - 8) * 1.08 - .02, -3, (i - 8) * 1.08 + .02, 12, .004, BOARD);
    p.pane(0, 0, -3.05, 18, 7, WALL);
    p.block(0, 0, -3.03, 18, 1.02, .06, PANEL);
    p.block(0, 0, -3.02, 18, .22, .08, plumUp);
    p.block(0, 1.02, -3.03, 18, .1, .08, coral);
    for (const i of [-1, 0, 1]) {
        p.block(i * GAP, 2.95, -3.04, 1.3, 1.5, .04, plumUp);
        p.pane(i * GAP, 3.04, -2.99, 1.16, 1.32, glow('#FF9E7A', WALL));
        p.block(i * GAP, 3.66, -2.98, 1.16, .07, .03, plumUp);
        p.floor(i * GAP - .72, -1.25, i * GAP + .72, 1.5, .01, i < 1 ? sky : WALL);
    }
    for (const x of [-GAP / 2, GAP / 2]) {
        p.block(x, 0, -2.5, .56, .5, .34, fade(plumUp));
        for (const [y, colour, r] of [[.62, paper, .12], [.84, coral, .1]]) {
            p.block(x, y - .035, -2.5, .4, .07, .07, ink);
            for (const k of both) p.ball(x + k * .17, y, -2.5, [.07, r, r], colour, 14);
        }
    }
    return p;
}

export function treadmill() {
    const frame = new Pen(), belt = new Solid();
    frame.block(0, 0, 0, 1.02, .2, 2, plumUp);
    frame.block(0, 0, 1.04, 1.02, .3, .26, paper);
    for (const s of both) {
        frame.block(s * .46, .2, 0, .1, .05, 1.9, paper);
        frame.post(s * .52, .2, -.75, .78, .045, .045, paper, 12);
        frame.block(s * .52, .93, -.33, .11, .11, .85, coral);
    }
    // u runs along the belt
    const corners = [[-.41, 0, -.95], [.41, 0, -.95], [-.41, 0, .95], [.41, 0, .95]];
    belt.quad(T(0, .215, 0), ...corners, q => ({ uv: [q.t * 5, q.s], colour: [255, 255, 255] }));
    return { frame, belt };
}
const dark = [43, 26, 72, 255], light = [62, 42, 100, 255];
export const beltPicture = () => draw(32, 4, x => x < 6 ? light : dark);
