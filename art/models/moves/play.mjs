// Standing, running, kicking and what is done with the ball at the feet.
import { both, breath, bump, ease, idle, loop, once, plus, pose, rush, seen, settle, through, wave } from './steps.mjs';

// Beside the right foot: straight ahead his body would hide the ball from a camera behind him.
const beside = -.48;
// Running is a formula: t = 0..1 is one double step. The ball rolls ahead, touched once by each right foot.
export const run = ({ reach = .8, knee = .7, fold = .9, lean = .22, hop = .03, arms = .85, elbow = 1.3, ball = .12 } = {}) => t => {
    const f = 2 * Math.PI * t, leg = a => [.15 * reach / .8 + reach * Math.cos(a), fold - knee * Math.sin(a), .03];
    const arm = a => [-.05 - arms * Math.cos(a), elbow, .25];
    return {
        lean, up: hop * (.67 + Math.cos(2 * f)), legR: leg(f), legL: leg(f + Math.PI),
        armR: arm(f), armL: arm(f + Math.PI), footR: .25 * Math.max(0, -Math.cos(f)), footL: .25 * Math.max(0, Math.cos(f)),
        yaw: .1 * Math.cos(f), turn: -.1 * Math.cos(f), ball: [beside, .216, .56 + ball * wave(t, 1, -.02)], spin: f,
    };
};
export const walk = run({ reach: .38, knee: .22, fold: .28, lean: .04, hop: .012, arms: .4, elbow: .5, ball: .05 }), jog = run();
const sprint = run({ reach: 1, knee: .8, fold: 1, lean: .36, hop: .045, arms: 1.1, elbow: 1.45, ball: .18 });
const dash = run({ reach: 1.06, knee: .85, fold: 1.05, lean: .46, hop: .05, arms: 1.25, elbow: 1.5, ball: .22 });

const kicked = [-.08, .216, .56];                                    // where the ball lies when a foot meets it
const start = pose(idle, { ball: kicked }), waiting = pose(idle, { ball: [beside, .216, .4] });
const kick = {
    back: pose({
        lean: .12, yaw: -.3, turn: .25, up: -.03, legL: [.3, .35, .08], legR: [-.95, 1.25, .08], footR: .5,
        armL: [.75, .7, .7], armR: [-.7, .5, .6], ball: kicked,
    }),
    contact: pose({
        lean: -.08, yaw: .05, legL: [.02, .12, .08], legR: [.42, .12, .02], footR: .3,
        armL: [.1, .5, .85], armR: [-.2, .4, .8], nod: .15, ball: kicked,
    }),
    high: pose({
        lean: -.22, yaw: .25, turn: -.2, up: .035, legL: [-.18, .1, .08], legR: [1.25, .05, .04], footR: .5,
        armL: [-.6, .4, .9], armR: [.8, .4, .8], ball: kicked,
    }),
};
const pass = {
    back: pose({
        lean: .06, yaw: -.12, legL: [.15, .25, .07], legR: [-.45, .6, .1], armL: [.35, .5, .5], armR: [-.3, .5, .5], ball: kicked,
    }),
    contact: pose({
        lean: -.02, legL: [0, .1, .07], legR: [.5, .12, .02, 1, -.7], armL: [0, .5, .6], armR: [-.1, .4, .6], nod: .12, ball: kicked,
    }),
    high: pose({
        lean: -.08, yaw: .1, legL: [-.08, .08, .07], legR: [.72, .1, .06, 1, -.5],
        armL: [-.25, .45, .6], armR: [.25, .45, .6], ball: kicked,
    }),
};
// A penalty's last step is a long one: the run-up ends a stride before the ball.
const ahead = (p, far) => pose(p, { ahead: far });

const poke = pose({
    lean: .1, up: -.05, legL: [-.05, .3, .1], legR: [.95, .1, .02, 1.35], footR: -.2, armL: [.3, .5, .9], armR: [-.4, .4, .8],
});
// Topples after the ball that he has missed, rows with his arms and catches himself.
const toppling = pose({
    lean: .75, pitch: .15, up: -.1, ahead: .3, nod: -.35, legL: [-.85, .5, .1], footL: .6, legR: [.8, .75, .08],
    armL: [.2, .15, .9, 1.2], armR: [.2, .15, .9, 1.2],
});
const overbalanced = t => {
    const rows = [-4 * Math.PI * settle(t), 0];
    return plus(through(
        [0, poke],
        [.16, toppling, settle],
        [.36, plus(toppling, { lean: -.25, pitch: -.1, up: .04 })],
        [.58, plus(toppling, { lean: .05, ahead: .05 })],
        [.86, both({ lean: .3, up: -.05, ahead: .15, legs: [.2, .45, .14], arms: [.2, .4, .7] })],
        [1, start],
    )(t), { armL: rows, armR: rows });
};

// --- tricks: the player runs on meanwhile, and the ball with him ---
const trot = run({ reach: .45, knee: .5, fold: .6, lean: .14, hop: .02, arms: .4, elbow: .9, ball: 0 });
const stepping = (t, steps) => trot(t * steps % 1);
const rolls = (t, x = 0, y = .216, z = .6) => ({ ball: [x, y, z], spin: 12 * t });

const roulette = t => ({
    ...plus(stepping(t, 1.5), { yaw: 2 * Math.PI * ease(t) }), armL: [.1, .3, 1.1], armR: [.1, .3, 1.1],
    ...rolls(t, .12 * wave(t), .216, .5 + .12 * wave(t, 1, .25)),
});
const jump = t => {
    const air = bump(t, .2, .85), tuck = bump(t, .12, .9);
    return {
        ...both({
            legs: [.35 * tuck, .3 + 1.1 * tuck, -.02], feet: .4 * tuck, arms: [-.2, .4, .5 + 1.2 * air],
            lean: .12 + .1 * tuck, up: .55 * air - .06 * bump(t, 0, .22) - .06 * bump(t, .83, 1),
        }),
        ...rolls(t * .3, 0, .216 + .62 * air, .22 + .38 * (1 - bump(t, .02, .98))),
    };
};
const rainbow = t => {   // rolls up the heel and flies over the head
    const fly = Math.max(0, (t - .3) / .7), back = [[0, .216, .45], [0, .3, -.42], [0, 2.35, .1], [0, .216, .85]];
    const ball = through([0, back[0]], [.3, back[1]], [1, back[3]])(t);
    return {
        ...through(
            [0, pose(stepping(0, 1))],
            [.3, pose({ lean: .4, nod: -.2, legL: [.1, .2, .05], legR: [-.7, 1.6, .05], armL: [.5, .5, .9], armR: [.3, .5, .9] })],
            [.55, pose({ lean: .1, nod: -.5, legL: [-.2, .3, .05], legR: [.5, .5, .05], armL: [0, .4, 1.1], armR: [0, .4, 1.1] })],
            [1, pose(stepping(0, 1))],
        )(t),
        ball: fly ? [0, .3 + 8.2 * fly * (1 - fly) - .08 * fly, ball[2]] : ball, spin: -14 * t,
    };
};
const stepOvers = t => {
    const a = t * 3, right = Math.floor(a) % 2 === 0, s = a % 1;
    const over = [.45 + .25 * wave(s, 1, .25), .5 - .2 * wave(s), .28 * wave(s, 1, .02), 1.1], still = [0, .25, .1];
    return {
        lean: .16, nod: .12, up: -.03, side: (right ? .05 : -.05) * Math.sin(Math.PI * s),
        yaw: (right ? .25 : -.25) * Math.sin(Math.PI * s), legR: right ? over : still, legL: right ? still : over,
        armL: [.2, .5, .9], armR: [.2, .5, .9], ...rolls(t * .6, 0, .216, .55),
    };
};
const drag = t => {      // the sole drags the ball aside, then he hops over it
    const hop = bump(t, .45, .9), x = through([0, 0], [.22, -.28], [.5, .26], [.75, .1], [1, 0])(t);
    return {
        ...through(
            [0, pose(stepping(0, 1))],
            [.2, pose({ lean: .1, legL: [0, .2, .1], legR: [.55, .35, .25, 1.1], armL: [.2, .4, 1], armR: [0, .4, .8] })],
            [.45, pose({ lean: .15, up: -.06, legL: [.2, .5, .12], legR: [.5, .4, -.2, 1.1], armL: [.1, .4, .7], armR: [.2, .4, 1.1] })],
            [.68, both({ lean: .1, legs: [.5, 1.2, .15], arms: [0, .4, 1.5] })],
            [1, pose(stepping(0, 1))],
        )(t),
        side: .5 * x, up: .38 * hop, ...rolls(t, x, .216, .5),
    };
};
const seal = t => {      // runs with the ball on his head
    const on = through(
        [0, [0, .216, .55]],
        [.1, [0, .5, .6], rush],
        [.27, [0, 2.25, .3], settle],
        [.36, [0, 1.93, .06], rush],
        [.8, [0, 1.93, .06]],
        [.86, [0, 2, .2]],
        [1, [0, .216, .68], rush],
    )(t);
    const run = stepping(t, 3);
    return {
        ...run, up: run.up * .5, lean: .05, nod: -.12 * bump(t, .2, .95), tilt: .07 * wave(t, 4) * bump(t, .3, .85),
        armL: [0, .25, 1.3 + .2 * wave(t, 4)], armR: [0, .25, 1.3 - .2 * wave(t, 4)], ball: on, spin: 2 * t,
    };
};
const chimney = t => {   // straight up, a turn beneath it, and down onto the foot
    const fly = Math.min(1, Math.max(0, (t - .16) / .66)), turn = 2 * Math.PI * ease(Math.min(1, Math.max(0, (t - .3) / .45)));
    return {
        ...through(
            [0, pose(stepping(0, 1))],
            [.16, pose({
                lean: -.12, nod: -.2, legL: [-.05, .15, .06], legR: [.9, .3, .02, 1.1], armL: [.1, .4, .9], armR: [-.1, .4, .9],
            })],
            [.35, both({ nod: -.45, legs: [.05, .2, .1], arms: [.1, .3, 1.4] })],
            [.7, both({ nod: -.4, legs: [.05, .25, .1], arms: [.1, .3, 1.2] })],
            [.84, pose({ lean: .04, nod: .1, legL: [-.05, .2, .06], legR: [.75, .5, .02], armL: [.1, .4, 1], armR: [0, .4, 1] })],
            [1, pose(stepping(0, 1))],
        )(t),
        yaw: turn,
        ball: [0, fly > 0 && fly < 1 ? .5 + 9 * fly * (1 - fly) : through([0, .216], [.16, .5], [.82, .5], [1, .216])(t), .55],
        spin: -8 * t,
    };
};

// --- throw-in: the arms follow the ball ---
const overhead = (p, at) => pose(p, { armL: [at, .05, .12, 1.9], armR: [at, .05, .12, 1.9] });
const thrown = t => {
    const at = through([0, 2.75], [.2, 3.1], [.5, 2.1, rush], [1, 1.1, settle])(t);
    return {
        ...overhead(pose({
            lean: through([0, -.12], [.2, -.25], [.5, .12, rush], [1, .3, settle])(t), nod: .05,
            legL: [.45, .15, .06], legR: [-.5, .4, .06], footR: .3,
        }), at),
        ball: [0, 1.05 - .95 * Math.cos(at), .95 * Math.sin(at)], spin: 0,
    };
};

export const PLAY = [
    loop('Idle', 2.8, t => plus(waiting, breath(t))),
    loop('Idle2', 3.6, t => plus(waiting, {
        ...breath(t), turn: .55 * wave(t) * Math.abs(wave(t)), side: .03 * wave(t, 1, .1), roll: -.02 * wave(t, 1, .1),
    })),
    loop('Idle3', 1.2, t => {
        const hop = Math.abs(wave(t));
        return plus(waiting, {
            up: .05 * hop, footL: .25 * hop, footR: .25 * hop,
            armL: [.35, .9 + .2 * hop, .1], armR: [.45, .9 + .2 * hop, .1], legL: [0, .06], legR: [.05, .06],
        });
    }),
    // The match plays them faster the faster he runs: these are the paces at its slowest.
    loop('Walk', .9, walk, { speed: 1 }),
    loop('Run', .66, jog, { speed: 2.4 }),
    loop('Sprint', .56, sprint, { speed: 3.6 }),
    loop('Dash', .38, dash, { speed: 5.5 }),
    loop('RunAsking', .44, t => ({ ...sprint(t), lean: .2, nod: -.05, armL: [.2, .25, 2.55 + .22 * wave(t, 2), 1.5, 0] })),
    loop('Limp', .8, t => {
        const f = 2 * Math.PI * t, down = Math.max(0, Math.cos(f));
        return {
            ...walk(t), lean: .2, roll: .1 * down, up: -.05 * down, legR: [.1 + .25 * Math.cos(f), .1, .1], footR: 0,
            armR: [.45, .35, .05], armL: [-.2 - .3 * Math.cos(f), .5, .5], nod: .1,
        };
    }, { speed: .9 }),
    once('KickSwing', .27, through([0, start], [.6, kick.back, settle], [1, kick.contact, rush])),
    once('KickFollow', .5, through([0, kick.contact], [.3, kick.high, settle], [1, start])),
    once('PenaltySwing', .3, through(
        [0, pose(jog(.3), { ball: [-.08, .216, .8] })],
        [.55, ahead(pose(kick.back, { ball: [-.08, .216, .8] }), .12), settle],
        [1, ahead(pose(kick.contact, { ball: [-.08, .216, .8] }), .3), rush],
    )),
    once('PenaltyFollow', .6, through(
        [0, ahead(kick.contact, .3)],
        [.3, ahead(kick.high, .34), settle],
        [.7, ahead(pose(idle, { legR: [.25, .15, .06], lean: .05 }), .2)],
        [1, idle],
    )),
    once('PassSwing', .12, through([0, start], [.45, pass.back, settle], [1, pass.contact, rush])),
    once('PassFollow', .38, through([0, pass.contact], [.35, pass.high, settle], [1, start])),
    once('Steal', .32, through([0, start], [.4, poke, settle], [1, start])),
    once('StealMissed', 1.2, overbalanced),
    once('Dribble1', .55, roulette), once('Dribble2', .9, jump), once('Dribble3', .833, rainbow), once('Dribble4', .733, stepOvers),
    once('Dribble5', 1, drag), once('Dribble6', 1.467, seal), once('Dribble7', 1.687, chimney),
    loop('ThrowInWait', 1.6, t => ({
        ...overhead(plus(seen.throw, { lean: .03 * wave(t), nod: .04 * wave(t, 1, .2), legR: [.02 * wave(t)] }), 2.75 + .05 * wave(t)),
        ball: [0, 1.93 + .01 * wave(t), .36 - .04 * wave(t)],
    })),
    once('ThrowIn', .42, thrown),
];
