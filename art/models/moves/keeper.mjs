// The goalkeeper. Sideways he is carried by the match; dives go to his right, and the other way round in the mirror.
import { apply } from '../maths.mjs';
import { boneIn, grounded, mix } from '../rig.mjs';
import { both, breath, bump, carrying, ease, idle, loop, once, plus, pose, rush, seen, settle, through, wave } from './steps.mjs';

const guard = seen.keep, chest = [0, .36, .46];
const holding = (t, at = chest) => carrying(plus(idle, { ...breath(t), turn: .1 * wave(t, 1, .3) }), at);

// The ball's place against the chest while a movement runs: hands reach for it, close on it and keep it.
const grabs = (moves, ball) => t => carrying(moves(t), ball(t));

const low = grabs(
    through(
        [0, guard],
        [.3, both({ lean: 1, up: -.2, legs: [.9, 1.55, .3], nod: -.3 }), settle],
        [.55, both({ lean: 1.05, up: -.2, legs: [.9, 1.55, .3], nod: -.1 })],
        [1, idle],
    ),
    through([0, [0, .1, .75]], [.3, [0, -.12, .62]], [.55, [0, .2, .44]], [1, chest]),
);
const middle = grabs(
    through(
        [0, guard],
        [.3, both({ lean: -.02, up: .02, legs: [.1, .2, .2], nod: .05 }), settle],
        [.5, both({ lean: .3, up: -.05, legs: [.3, .5, .2], nod: .2 })],
        [1, idle],
    ),
    through([0, [0, .3, .7]], [.3, [0, .45, .66], settle], [.5, [0, .36, .42]], [1, chest]),
);
const high = t => grabs(
    through(
        [0, guard],
        [.14, both({ lean: .35, up: -.16, legs: [.7, 1.2, .18], nod: -.5 })],
        [.26, both({ lean: -.08, legs: [-.1, .3, .08], feet: .5, nod: -.35 }), settle],
        [.46, both({ lean: .05, legs: [.5, .9, .12], feet: .3 })],
        [.62, both({ lean: .4, up: -.14, legs: [.7, 1.2, .18], nod: .1 })],
        [1, idle],
    ),
    through([0, [0, .4, .6]], [.14, [0, .8, .5]], [.26, [0, 1.42, .12], settle], [.46, [0, .7, .42]], [.62, chest], [1, chest]),
)(t);
const jumpingHigh = t => {
    const p = high(t), up = .8 * bump(t, .14, .56);
    return { ...p, up: p.up + up, ball: [p.ball[0], p.ball[1] + up, p.ball[2]] };
};

// Beaten beside his body, to his right: he stretches from where he stands, and the ball is past.
const stretches = (body, reach) => grabs(
    through([0, guard], [.27, pose(body), settle], [.45, plus(pose(body), { roll: .06, nod: .15 })], [1, idle]),
    through([0, [0, .4, .6]], [.27, reach, settle], [.45, reach], [1, chest]),
);

// He flies for 0.4 s, lies after 0.625 s, and stands again at the end. roll tips him to his right.
const flies = (roll, height, reach) => {
    const s = seconds => seconds / 1.75, body = { legL: [.25, .3, .35, 1.1], legR: [-.2, .7, .05, 1.1] };
    const flight = pose({ roll, up: height, nod: -.05, ...body });
    const lying = pose({ roll: 1.45, up: -.17, legL: [.5, .8, .1], legR: [.2, .5, .02], nod: .1 });
    return grabs(
        through(
            [0, guard],
            [s(.14), pose({ lean: .2, roll: .3, up: -.14, side: -.02, legL: [.2, .3, .55], legR: [.5, 1.1, .1] })],
            [s(.4), flight, settle],
            [s(.625), lying, rush],
            [s(.7), plus(lying, { up: .04 }), settle],
            [s(.78), lying],
            [s(1.05), lying],
            [s(1.35), pose({ roll: .25, lean: .5, up: -.22, legL: [1, 1.4, .2], legR: [.8, 1.6, .14] })],
            [1, idle],
        ),
        through([0, [0, .4, .6]], [s(.14), [-.2, .6, .5]], [s(.4), reach, settle], [s(.625), reach], [s(.85), [0, .42, .44]], [1, chest]),
    );
};

// Out of his goal and onto the ball, two strides ahead: his place follows him when he is up again.
const leap = t => {
    const p = grabs(
        through(
            [0, guard],
            [.1, both({ lean: .5, up: -.16, legs: [.7, 1.3, .14], nod: -.4 })],
            [.24, both({ pitch: .95, up: .06, legs: [-.3, .4, .12, 1.1], nod: -.5 }), settle],
            [.34, both({ pitch: 1.4, up: -.23, legs: [-.1, .4, .16], feet: .4, nod: -.6 }), rush],
            [.55, both({ pitch: 1.35, up: -.22, legs: [-.05, .6, .16], feet: .4, nod: -.5 })],
            [.78, both({ lean: .5, up: -.2, legs: [.9, 1.5, .18], nod: 0 })],
            [1, idle],
        ),
        through(
            [0, [0, .4, .62]],
            [.1, [0, .6, .6]],
            [.24, [0, 1.25, .35], settle],
            [.34, [0, 1.36, .05], rush],
            [.55, [0, .95, .3]],
            [.78, chest],
            [1, chest],
        ),
    )(t);
    return { ...p, way: 1.1 * settle(Math.min(1, t / .36)) };
};

const throwing = t => {      // one hand, over the shoulder; the ball leaves after 0.9 of 1.15 s
    const s = seconds => seconds / 1.15, hold = holding(0);
    const p = through(
        [0, hold],
        [s(.35), pose({
            yaw: -.55, lean: -.1, turn: .45, legL: [.35, .2, .1], legR: [-.25, .4, .1], armL: [1.2, .2, .2, 1.2], armR: [-.9, .3, 1.3, 1.3],
        })],
        [s(.7), pose({
            yaw: -.5, lean: -.22, turn: .4, legL: [.5, .2, .1], legR: [-.3, .6, .1], armL: [1.35, .1, .2, 1.3], armR: [-.6, .3, 2.2, 1.5],
        })],
        [s(.9), pose({
            yaw: .2, lean: .15, turn: -.15, legL: [.4, .4, .1], legR: [-.5, .4, .08], armL: [-.3, .5, .6], armR: [.9, .1, 2.7, 1.7],
        }), rush],
        [s(1.02), pose({
            yaw: .4, lean: .35, turn: -.3, legL: [.35, .5, .1], legR: [-.5, .7, .08], armL: [-.5, .6, .7], armR: [1, .2, .2, 1.3],
        }), settle],
        [1, pose(idle, { lean: .1 })],
    )(t);
    const hand = apply(boneIn(grounded(p), 'Character1_RightHand'), [0, -.2, .06]);
    return { ...p, ball: mix(hold.ball, hand, ease(Math.min(1, t / s(.32)))), spin: 0 };
};

const taunts = [
    t => plus(both({ lean: .1, legs: [.1, .3, .25], arms: [.2, .4, 1.9] }), {      // see how wide I am
        side: .12 * wave(t), roll: -.1 * wave(t), turn: .1 * wave(t),
        armL: [0, .3 * wave(t, 2), .5 * wave(t)], armR: [0, .3 * wave(t, 2), -.5 * wave(t)],
    }),
    t => {      // jumping jacks
        const hop = Math.abs(wave(t));
        return both({ up: .16 * hop, legs: [0, .1, .1 + .5 * hop], arms: [.05, .1, .4 + 2.2 * hop, 1.2], nod: -.05 });
    },
    t => plus(      // come on, then
        pose(idle, { lean: -.06, armL: [-.25, 1.75, .75], armR: [1.35, .3, .1, 1.15], legL: [.15, .1, .12], legR: [-.1, .1, .12] }),
        { armR: [0, .9 * Math.abs(wave(t)), 0], tilt: .12 * wave(t), nod: -.05 * Math.abs(wave(t)) },
    ),
];

const sideways = t => {
    const open = .5 + .5 * wave(t, 1, -.25), hop = Math.abs(wave(t));
    return { up: -.05 + .05 * hop, legL: [.2, .45, .08 + .34 * open], legR: [.2, .45, .08 + .34 * open], side: .03 * wave(t) };
};

export const KEEPER = [
    loop('KeeperStands', 3, t => plus(
        pose(idle, { lean: .08, legL: [.1, .2, .16], legR: [.1, .2, .16], armL: [.45, .9, .12], armR: [.45, .9, .12] }),
        { ...breath(t), armL: [.12 * Math.max(0, wave(t, 4)) * (t < .25 ? 1 : 0)] },
    )),
    loop('KeeperGuards', 1.6, t => plus(guard, {
        ...breath(t), side: .05 * wave(t), legL: [0, .08 * wave(t)], legR: [0, -.08 * wave(t)],
        armL: [0, .15 * wave(t, 2)], armR: [0, .15 * wave(t, 2)],
    })),
    loop('SideStep', .5, t => pose(guard, sideways(t))),
    loop('Holding', 2.8, t => holding(t)),
    loop('HoldingSideStep', .5, t => carrying(pose(idle, sideways(t)), chest)),
    once('CatchLow', 1.042, low), once('CatchMiddle', 1.042, middle), once('CatchHigh', 1.667, jumpingHigh),
    once('DiveLow', 1.75, flies(1.35, -.12, [-.04, 1.42, .16])),
    once('DiveMiddle', 1.75, flies(1.3, .3, [0, 1.44, .1])), once('DiveHigh', 1.75, flies(.85, .62, [0, 1.46, .05])),
    once('ReachLow', 1.042, stretches({ lean: .8, roll: .4, up: -.2, side: -.15, legL: [.2, .3, .6], legR: [.9, 1.5, .4], nod: -.2 }, [-.75, -.1, .5])),
    once('ReachMiddle', 1.042, stretches({ lean: .1, roll: .55, side: -.2, legL: [0, .1, .6], legR: [.4, .9, .35], nod: -.05 }, [-1.1, .6, .25])),
    once('ReachHigh', 1.042, stretches({ roll: .35, side: -.15, up: .2, legL: [-.1, .3, .4], legR: [.1, .2, .1], nod: -.3 }, [-.7, 1.4, .1])),
    once('Leap', 1.3, leap), once('KeeperThrow', 1.15, throwing),
    ...taunts.map((at, i) => loop(`Taunt${i}`, [1, .66, 1][i], at)),
];
