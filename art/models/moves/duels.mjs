// Tackles, falls, lying on the ground and getting up again.
import { run } from './play.mjs';
import { both, bump, clasping, ease, idle, loop, once, plus, pose, rush, seen, settle, through, wave } from './steps.mjs';

const start = pose(run()(.12));

// --- tackles: the tackler's lunge carries him, and their last pose lasts until he has recovered ---
const sweep = pose(seen.slide, { ball: [.1, .216, 1.2] });
const slide = through(
    [0, start],
    [.13, pose({ lean: .3, up: -.16, legL: [.9, .5, .1], legR: [-.4, 1.3, .2], armL: [-.5, .5, .9], armR: [.4, .5, .8] })],
    [.28, sweep, settle],
    [.9, plus(sweep, { pitch: -.06, armL: [0, 0, .15], armR: [0, 0, .2] })],
    [1, sweep],
);
const flyingKick = through(
    [0, start],
    [.2, both({ lean: .15, up: -.06, legs: [.3, .8, .08], arms: [-.3, .9, .4] })],
    [.45, pose({
        lean: -.25, up: .34, legR: [1.5, .02, .02, 1.5], legL: [.7, 1.9, .1], armL: [.6, 1, .8], armR: [-.6, .7, .9], footR: -.2,
    }), settle],
    [.75, pose({ lean: -.22, up: .2, legR: [1.4, .05, .02, 1.5], legL: [.5, 1.5, .1], armL: [.5, 1, .9], armR: [-.5, .7, 1] })],
    [1, pose({ lean: .1, up: -.05, legR: [.6, .4, .06], legL: [-.3, .7, .1], armL: [.2, .7, .7], armR: [-.2, .7, .7] }), rush],
);
const punch = through(
    [0, start],
    [.35, pose({ lean: .05, yaw: -.6, turn: .5, legL: [.35, .3, .1], legR: [-.4, .4, .1], armR: [-.7, 1.9, .35], armL: [.9, 1.2, .2] })],
    [.6, pose({
        lean: .2, yaw: .55, turn: -.5, legL: [.5, .6, .1], legR: [-.6, .1, .1], armR: [1.5, 0, -.1, 1.85], armL: [-.5, 1.6, .4],
    }), rush],
    [1, pose({
        lean: .18, yaw: .5, turn: -.45, legL: [.5, .6, .1], legR: [-.6, .1, .1], armR: [1.4, .1, -.05, 1.5], armL: [-.5, 1.6, .4],
    })],
);
const roundhouse = t => ({
    ...through(
        [0, start],
        [.25, pose({ lean: .1, up: -.05, legL: [.1, .4, .1], legR: [-.2, .6, .2], armL: [.6, 1, .3], armR: [.6, 1, .3] })],
        [.5, pose({
            lean: 0, roll: .35, up: .05, legL: [0, .1, .05], legR: [.4, .02, 1.45, 1.45], armL: [.2, .4, 1.3], armR: [.5, 1.2, .4],
        }), settle],
        [.78, pose({ roll: .3, up: .03, legL: [0, .12, .05], legR: [.4, .05, 1.35, 1.4], armL: [.2, .4, 1.4], armR: [.4, 1.2, .5] })],
        [1, both({ lean: .1, legs: [.05, .3, .16], arms: [.3, .9, .5] })],
    )(t),
    yaw: -.5 * bump(t, 0, .3) + 2 * Math.PI * ease(Math.min(1, Math.max(0, (t - .18) / .7))),
});
const dropKick = through(
    [0, start],
    [.2, both({ lean: .25, up: -.1, legs: [.4, 1, .08], arms: [-.5, .6, .5] })],
    [.45, both({ pitch: -1.15, up: .42, legs: [.75, .05, .05, 1.45], feet: -.3, arms: [-.2, .5, 1.2], nod: .4 }), settle],
    [.7, both({ pitch: -1.3, up: .2, legs: [.65, .05, .06, 1.4], feet: -.3, arms: [-.3, .5, 1.3], nod: .4 })],
    [1, both({ pitch: -1.4, up: -.24, legs: [.45, .35, .12, 1.1], arms: [-.2, .3, 1.4], nod: .35 }), rush],
);

// --- lying: on the back, on the belly, on the right side. Falls end like this, and getting up begins so ---
export const onBack = both({ pitch: -1.5, up: -.26, legs: [.08, .2, .2], arms: [.12, .3, 1.25], nod: .12 });
export const onBelly = both({ pitch: 1.52, up: -.25, legs: [-.04, .18, .2], feet: .5, arms: [-.05, .6, 2.2, 1.2], nod: -.2, turn: .4 });
const onSide = pose({
    roll: 1.42, up: -.17, legL: [.35, .7, .08], legR: [.05, .3, .02], armL: [.75, .8, .2], armR: [1.9, .5, .3, 1.2], tilt: .16, nod: .05,
});

const sprawl = both({ pitch: 1.05, up: -.02, legs: [-.35, .7, .2, 1.1], arms: [2.3, .2, .45, 1.4], nod: -.35 });   // in the air, face first
const bounce = (low, high) => plus(low, { up: high, nod: -.15 });
const trip = through(
    [0, start],
    [.08, pose({ lean: .35, pitch: .3, legL: [.5, .4, .1], legR: [-.8, 1.1, .1], armL: [.9, .5, .9], armR: [-.4, .5, .9] })],
    [.18, sprawl, settle],
    [.28, bounce(onBelly, .02), rush],
    [.35, bounce(onBelly, .1), settle],
    [.42, onBelly, rush],
    [.75, plus(onBelly, { lean: -.12, nod: -.25, turn: -.7 })],
    [.9, onBelly],
    [1, onBelly],
);
const tuck = both({ lean: .7, nod: .5, legs: [1.7, 1.9, .1], arms: [1.1, 1.3, .1] });
const somersault = (turns, height, lands) => t => {      // forward, and down on the back
    const a = Math.min(1, t / lands), spin = 2 * Math.PI * turns - 1.5;
    return {
        ...through(
            [0, start],
            [.16 * lands, both({ lean: .4, up: -.08, legs: [.3, .8, .1], arms: [1.4, .5, .4] })],
            [.35 * lands, tuck],
            [.8 * lands, tuck],
            [lands, pose(onBack, { pitch: 0, up: 0 }), rush],
            [lands + .08, pose(onBack, { pitch: 0, up: 0, legL: [.6, .5, .2], legR: [.4, .7, .25] }), settle],
            [lands + .2, pose(onBack, { pitch: 0, up: 0 })],
            [1, pose(onBack, { pitch: 0, up: 0 })],
        )(t),
        pitch: spin * ease(a), up: -.26 * ease(a) + height * bump(a, .12, .97) + .05 * bump(t, lands, lands + .14),
    };
};
const dive = through(
    [0, start],
    [.14, both({ lean: .3, pitch: .5, up: .1, legs: [-.5, .6, .15], arms: [1.6, .3, .5, 1.3] })],
    [.32, both({ pitch: 1.45, up: .32, legs: [-.1, .1, .12, 1.2], arms: [2.9, .05, .2, 1.7], nod: -.5 }), settle],
    [.5, bounce(onBelly, 0), rush],
    [.6, bounce(onBelly, .2), settle],
    [.7, onBelly, rush],
    [.76, bounce(onBelly, .06), settle],
    [.83, onBelly, rush],
    [1, onBelly],
);
const sitDown = through(
    [0, start],
    [.18, pose({ lean: -.2, pitch: -.25, legL: [.5, .2, .1], legR: [.1, .3, .1], armL: [1.4, .4, .9], armR: [.6, .4, 1.4] })],
    [.42, both({ lean: .1, pitch: -.3, up: -.27, legs: [1.35, .15, .2], arms: [-.6, .2, .6] }), rush],
    [.62, both({ pitch: -1.3, up: -.26, legs: [.9, .2, .22], arms: [.4, .3, 1.4], nod: .3 })],
    [.78, plus(onBack, { legL: [.35, .1], legR: [.25, .1] })],
    [1, onBack],
);
const blownBack = through(
    [0, start],
    [.1, both({ lean: .35, pitch: -.2, ahead: -.05, legs: [.6, .2, .1], arms: [1.5, .1, .1, 1.2], nod: .3 })],
    [.36, both({ lean: .3, pitch: -1.25, up: .5, legs: [.75, .2, .2, 1.2], arms: [1.3, .2, .3, 1.3], nod: .4 }), settle],
    [.56, plus(onBack, { legL: [1.6, .3], legR: [1.5, .4] }), rush],
    [.66, plus(onBack, { up: .12, legL: [1.8, .5], legR: [1.7, .6] }), settle],
    [.82, plus(onBack, { legL: [.3, .2], legR: [.2, .3] }), rush],
    [1, onBack],
);
const aside = through(
    [0, start],
    [.1, pose({ roll: .35, legL: [.1, .2, .5], legR: [.1, .6, .1], armL: [.2, .4, 1.8], armR: [.2, .4, 1.1] })],
    [.24, pose({
        roll: 1, up: .02, legL: [.2, .3, .5], legR: [.1, .4, .1], armL: [.2, .3, 2], armR: [.3, .3, 2.2, 1.2], tilt: -.2,
    }), settle],
    [.34, plus(onSide, { legL: [0, 0, .5], armL: [0, 0, .8] }), rush],
    [.42, plus(onSide, { up: .06 }), settle],
    [.5, onSide, rush],
    [.72, plus(onSide, { armL: [.3, .3, .2], turn: .3, tilt: .08 })],
    [1, onSide],
);
const cartwheel = t => {
    const a = Math.min(1, t / .72), out = both({ legs: [0, .1, .75, 1.1], arms: [0, .1, 2.3, 1.5] });
    return {
        ...through(
            [0, start],
            [.15, out],
            [.6, out],
            [.74, pose(onSide, { roll: 0, up: 0 }), rush],
            [1, pose(onSide, { roll: 0, up: 0 })],
        )(t),
        roll: (2 * Math.PI + 1.42) * ease(a), up: -.17 * ease(a) + .42 * bump(a, .06, .95) + .06 * bump(t, .72, .86),
    };
};
const whirl = t => {     // spun like a top, dizzy, over
    const dizzy = bump(t, .42, .78), whirled = both({ legs: [0, .12, .08], arms: [0, .15, 1.45, 1.15] });
    return {
        ...through(
            [0, start],
            [.1, whirled],
            [.42, whirled],
            [.56, both({ lean: .1, legs: [.05, .3, .16], arms: [.1, .4, .8] })],
            [.72, pose({ roll: .3, legL: [0, .1, .3], legR: [0, .5, .1], armL: [.2, .4, 1.5], armR: [.2, .4, .6] })],
            [.82, plus(onSide, { armL: [0, 0, .8] }), rush],
            [.88, plus(onSide, { up: .06 }), settle],
            [.94, onSide, rush],
            [1, onSide],
        )(t),
        yaw: 6 * Math.PI * settle(Math.min(1, t / .5)), tilt: .3 * wave(t, 5) * dizzy + .16 * ease(Math.max(0, (t - .75) / .25)),
    };
};
const stumble = through(
    [0, start],
    [.25, pose({ lean: .55, nod: -.1, up: -.04, legL: [1, .8, .1], legR: [-.7, .8, .1], armL: [1.5, .4, .8], armR: [-.8, .4, 1] })],
    [.55, pose({ lean: .45, up: -.04, legL: [-.6, .7, .1], legR: [.9, .7, .1], armL: [-.6, .4, 1.2], armR: [1.5, .4, .9] })],
    [1, pose({ lean: .16, legL: [.4, .4, .1], legR: [-.3, .5, .1], armL: [.2, .6, .6], armR: [.3, .6, .6] })],
);

// --- getting up ---
const crouch = both({ lean: .65, up: -.12, legs: [.9, 1.5, .16], arms: [.9, .4, .2] });
const fromBack = through(
    [0, onBack],
    [.35, both({ lean: .45, pitch: -.35, up: -.26, legs: [1.3, .9, .2], arms: [.9, .3, .3], nod: .1 })],
    [.65, crouch],
    [1, idle],
);
const fromBelly = through(
    [0, onBelly],
    [.3, both({ lean: -.1, pitch: 1.1, up: -.1, legs: [.1, .6, .18], feet: .4, arms: [1.5, .2, .2, 1.3], nod: -.4 })],
    [.62, pose(crouch, { pitch: .25, legR: [.2, 1.3, .12], footR: .4 })],
    [1, idle],
);
const fromSide = through(
    [0, onSide],
    [.35, pose({ roll: .55, lean: .3, up: -.24, legL: [1.1, 1.2, .2], legR: [.7, 1.5, .1], armL: [.8, .5, .3], armR: [.2, .2, .9] })],
    [.65, crouch],
    [1, idle],
);

// --- hurt, dazed, out of breath ---
const hugged = clasping(
    pose({ pitch: -1.45, up: -.25, legR: [1.75, 1.9, 0], legL: [.45, .9, .2], lean: .3, nod: .3 }), 'RightShin', [0, -.05, .1],
);
const hurt = through(
    [0, start],
    [.2, pose({ lean: .4, legL: [.1, .5, .1], legR: [.5, 1.2, .1], armL: [.9, .5, .1], armR: [.9, .6, .1] })],
    [.5, both({ pitch: -.4, up: -.26, lean: .3, legs: [1.4, .8, .15], arms: [.9, .5, .2] }), rush],
    [.8, hugged],
    [1, hugged],
);

export const DUELS = [
    once('Tackle0', 1.2, slide), once('Tackle1', .6, flyingKick), once('Tackle2', .4, punch),
    once('Tackle3', .9, roundhouse), once('Tackle4', .75, dropKick),
    once('Trip', 2.2, trip), once('Somersault', 1.6, somersault(1, .12, .62)),
    once('Dive', 1.47, dive), once('Tumble', 1.57, somersault(2, .75, .66)),
    once('SitDown', 1.09, sitDown), once('BlownBack', 1.3, blownBack), once('Aside', 2.15, aside),
    once('Cartwheel', 1.48, cartwheel), once('Whirl', 2.19, whirl), once('Stumble', .5, stumble),
    loop('OnBack', 1.8, t => plus(onBack, { lean: .03 * wave(t), turn: .25 * wave(t, 1, .2), armL: [0, .08 * wave(t, 1, .1)] })),
    loop('OnBelly', 1.8, t => plus(onBelly, {
        lean: -.03 * Math.abs(wave(t)), turn: .12 * wave(t), legL: [0, .25 * Math.max(0, wave(t))], legR: [0, .25 * Math.max(0, -wave(t))],
    })),
    loop('OnSide', 1.8, t => plus(onSide, { lean: .03 * wave(t), legL: [.06 * wave(t), .08 * wave(t)], armL: [.06 * wave(t, 1, .2)] })),
    once('RiseFromBack', .8, fromBack), once('RiseFromBelly', .8, fromBelly), once('RiseFromSide', .8, fromSide),
    once('Hurt', .9, hurt),
    loop('Injured', 1.4, t => plus(hugged, { roll: .3 * wave(t), nod: -.1 * Math.abs(wave(t)), tilt: .15 * wave(t, 1, .2) })),
    loop('Dazed', 1.7, t => plus(
        both({ lean: .06, legs: [.02, .2, .14], arms: [.05, .15, .3], nod: .1 }),
        {
            roll: .1 * wave(t), pitch: .07 * wave(t, 1, .25), side: -.04 * wave(t), tilt: .28 * wave(t, 1, .1), nod: .18 * wave(t, 1, .35),
            armL: [.2 * wave(t, 1, .4), 0, .12 * wave(t)], armR: [.2 * wave(t, 1, .6), 0, -.12 * wave(t)],
        },
    )),
    loop('Exhausted', 1.1, t => plus(
        both({ lean: .8, up: -.02, legs: [.12, .3, .16], arms: [.55, .1, .06, 1.15], nod: .05 }),
        { lean: -.1 * wave(t), up: .012 * wave(t), nod: -.18 * Math.max(0, wave(t, 1, -.05)) },
    )),
];
