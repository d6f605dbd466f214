// What players feel: how they wait in the menus, how they celebrate, how they take a defeat.
import { STAND } from '../rig.mjs';
import { jog, run, walk } from './play.mjs';
import { both, breath, bump, ease, idle, loop, once, plus, pose, rush, seen, settle, through, wave } from './steps.mjs';

// What a player does while he waits in the menus: [base pose, movement on top, seconds]
const hips = { armL: [-.25, 1.75, .75], armR: [-.25, 1.75, .75] };
const attitudes = [
    [idle, t => breath(t)],
    [seen.proud, t => ({ ...breath(t), nod: -.06 })],
    [seen.point, t => ({ ...breath(t, .6), armL: [.06 * wave(t, 2), .1 * wave(t, 2, .2)], turn: .3 })],
    [seen.cheer, t => {
        const hop = Math.abs(wave(t));
        return {
            up: .14 * hop - .22, legL: [-.3 + .3 * hop, -.6 + .6 * hop], legR: [.25 - .25 * hop, -.75 + .75 * hop],
            armL: [0, .25 * hop], armR: [0, .25 * hop], nod: -.1,
        };
    }, 1.2],
    [seen.keep, t => ({
        ...breath(t), side: .05 * wave(t), legL: [0, .08 * wave(t)], legR: [0, -.08 * wave(t)],
        armL: [0, .15 * wave(t, 2)], armR: [0, .15 * wave(t, 2)],
    }), 1.6],
    [pose(idle, { armL: [.55, 1.75, .12, 1, .95], armR: [.75, 1.7, .12, 1, .95], nod: -.04 }), t => breath(t, .8)],
    [pose(idle, { armL: [.2, .5, 2.45], armR: [-.05, .35, .4], tilt: .08 }),
        t => ({ ...breath(t, .7), armL: [0, .1, .3 * wave(t, 3)] }), 2.4],
    [pose(idle, { armL: [.1, .1, 2.75, 1.75], armR: [.1, .1, 2.75, 1.75], lean: -.06, nod: -.05 }),
        t => ({ roll: .05 * wave(t), side: .01 * wave(t), lean: .03 * wave(t, 2), tilt: .08 * wave(t) }), 3.2],
    [STAND, t => ({
        ...run({ reach: .35, knee: .5, fold: .5, lean: .06, hop: .03, arms: .6, ball: 0 })(t),
        ball: [0, 0, 0], spin: 0,
    }), .56],
    [pose(idle, { armL: [.05, .2, .5], armR: [.05, .2, .5], nod: -.05 }), t => ({ ...breath(t), yaw: .22 * wave(t) }), 4],
    [pose(idle, { armL: [1.29, 1.09, -1.01, 1.1, 1.59], armR: [.75, 1.7, .12, 1, .95], nod: .08, tilt: -.1 }),
        t => ({ ...breath(t, .7), tilt: .06 * wave(t) })],
    [pose(idle, { armL: [0, 2, 1.6, 1, -1.5], armR: [0, 2, 1.6, 1, -1.5], lean: -.04 }),
        t => ({ ...breath(t, .5), armL: [0, .22 * wave(t, 2)], armR: [0, .22 * wave(t, 2)], turn: .35 * wave(t) }), 2.4],
    [pose(idle, { legR: [0, .1, .08], legL: [0, .05, .08], armL: [0, .5, .8], armR: [0, .5, .8] }),
        t => ({
            legR: [.55 * wave(t), .25 - .25 * wave(t)], lean: -.06 * wave(t),
            armL: [.45 * wave(t)], armR: [-.45 * wave(t)], side: .03, roll: -.03,
        }), 1.5],
    [pose(idle, hips), t => ({ ...breath(t, .4), tilt: .3 * wave(t), turn: 0 }), 2.8],
    [pose(idle, { armL: [.5, 1.6, .2], armR: [.5, 1.6, .2], lean: .05 }),
        t => {
            const l = Math.max(0, wave(t)), r = Math.max(0, -wave(t));
            return { legL: [1.15 * l, 1.5 * l], legR: [1.15 * r, 1.5 * r], side: .03 * (r - l), up: .01 * (l + r) };
        }, 1.4],
    [pose(idle, { armR: [.44, .81, 2.66, 1.5, -1.42], lean: -.05, nod: -.08 }), t => ({ ...breath(t, .5), armR: [.03 * wave(t), 0] })],
    [pose(idle, { armL: [-.55, .9, .12, 1, 1.1], armR: [-.55, .9, .12, 1, 1.1], lean: -.05 }),
        t => ({
            pitch: .035 * wave(t), footL: -.03 * wave(t), footR: -.03 * wave(t), nod: -.03 * wave(t), turn: .2 * wave(t, 1, .25),
        }), 2.6],
    [pose(idle, { armL: [0, .1, 1.45], armR: [0, .1, 1.45], lean: .12, nod: -.1 }),
        t => ({
            roll: .13 * wave(t), side: -.03 * wave(t), tilt: -.08 * wave(t),
            legL: [0, 0, .06 - .1 * wave(t)], legR: [0, 0, .06 + .1 * wave(t)],
        }), 2],
];
const kitPose = pose(idle, { armL: [.08, .15, .62], armR: [.08, .15, .62], legL: [0, 0, .1], legR: [0, 0, .1] });

// --- celebrations ---
const jumps = t => {
    const hop = Math.max(0, wave(t, 2, -.06)), land = Math.max(0, -wave(t, 2, -.06));
    return plus(seen.cheer, {
        up: .3 * hop - .22 - .05 * land,
        legL: [-.2 - .1 * hop, -.5 + .4 * land + .4 * hop], legR: [.15 + .1 * hop, -.65 + .4 * land + .5 * hop],
        armL: [.3 * wave(t, 2), .5 * land], armR: [.3 * wave(t, 2), .5 * land], turn: .25 * wave(t), nod: -.12,
    });
};
const runs = change => t => { const p = jog(t); return { ...p, lean: .08, nod: -.1, ...change(t, p) }; };
const swing = t => Math.abs(wave(t));
const claps = t => {
    const near = swing(t, 1);
    return plus(
        both({ lean: -.06, nod: -.1, legs: [.02, .12, .12], arms: [.45, .05, 3.3, 1.7] }),
        { armL: [0, 0, -.75 * near], armR: [0, 0, -.75 * near], up: .02 * near, side: .05 * wave(t, .5) },
    );
};
const pumps = t => {
    const down = swing(t);
    return plus(
        pose({ lean: .08, legL: [.35, .5, .16], legR: [-.2, .5, .16], armR: [.9, 1.9, .3], armL: [.2, 1.2, .5], nod: -.05 }),
        { up: -.04 - .05 * down, lean: .14 * down, armR: [-.9 * down, 0, .1], turn: .2, nod: -.12 * down },
    );
};
const dances = t => plus(both({ lean: .06, legs: [.1, .35, .16], arms: [.75, 1.5, .35] }), {
    side: .12 * wave(t), roll: -.1 * wave(t), yaw: .35 * wave(t), turn: -.3 * wave(t), up: -.04 + .05 * Math.abs(wave(t, 1, .25)),
    armL: [.6 * wave(t), .3 * wave(t, 2)], armR: [-.6 * wave(t), .3 * wave(t, 2)],
    legL: [.25 * Math.max(0, wave(t)), .4 * Math.max(0, wave(t))], legR: [.25 * Math.max(0, -wave(t)), .4 * Math.max(0, -wave(t))],
});
const flexes = t => plus(
    both({ lean: -.05, legs: [0, .12, .18], arms: [0, 2.1, 1.55, 1, -1.55] }),
    {
        turn: .7 * wave(t) * swing(t), armL: [0, .25 * wave(t, 2)], armR: [0, .25 * wave(t, 2)],
        up: -.02 + .02 * wave(t, 2), roll: .05 * wave(t),
    },
);
const flips = t => {     // a somersault backwards on the spot
    const a = ease(Math.min(1, Math.max(0, (t - .22) / .4))), up = 1.05 * bump(t, .2, .64);
    return {
        ...through(
            [0, idle],
            [.16, both({ lean: .5, up: -.15, legs: [.85, 1.45, .16], arms: [-1.1, .2, .4], nod: -.3 })],
            [.26, both({ lean: -.25, legs: [-.2, .1, .08], feet: .5, arms: [2.7, .1, .3, 1.3], nod: -.4 }), settle],
            [.42, both({ lean: .5, legs: [1.7, 1.8, .1], arms: [1.2, 1, .1], nod: .2 })],
            [.62, both({ lean: .2, legs: [.4, .6, .14], arms: [.8, .3, 1], nod: .1 })],
            [.7, both({ lean: .45, up: -.13, legs: [.8, 1.35, .18], arms: [.4, .3, 1.3] }), rush],
            [.84, both({ lean: -.06, legs: [0, .05, .14], arms: [.1, .2, 2.4], nod: -.15 })],
            [.94, both({ lean: -.06, legs: [0, .05, .14], arms: [.1, .2, 2.4], nod: -.15 })],
            [1, idle],
        )(t),
        pitch: -2 * Math.PI * a, ...(up && { up }),
    };
};
const onKnees = both({ lean: -.32, up: -.19, legs: [.12, 1.65, .18], feet: .6, arms: [-.2, .2, 1.75, 1.2], nod: -.3 });
const slides = t => plus(
    through(
        [0, pose(jog(.3))],
        [.12, both({ lean: .1, up: -.1, legs: [.5, 1.3, .14], arms: [.2, .5, 1] })],
        [.2, onKnees, rush],
        [.8, plus(onKnees, { lean: -.12 })],
        [1, onKnees],
    )(t),
    { armL: [0, 0, .12 * wave(t, 3)], armR: [0, 0, .12 * wave(t, 3)] },
);
const bows = t => {
    const low = ease(bump(t, .1, .9));
    return plus(pose(idle, { legR: [-.2 * low, .1, .1] }), {
        lean: 1 * low, nod: .1 * low, armR: [.9 * low, 1 * low, .1], armL: [-.3 * low, 0, 1.1 * low],
    });
};
// The cup is in his right hand.
const lifts = t => {
    const up = .5 + .5 * wave(t, 1, -.25);
    return {
        ...plus(both({ lean: -.08, nod: -.28, legs: [.02, .1, .14] }), {
            up: .05 * up, armL: [.1, .2, 2.35 + .2 * up, 1.2], armR: [.25, .1 + .3 * (1 - up), 2.75, 1.35 + .25 * up],
            side: .03 * wave(t, .5), roll: .04 * wave(t, 1), turn: -.15,
        }),
        footL: .25 * up, footR: .25 * up,
    };
};

// --- defeat ---
const hanging = { lean: .22, nod: .42, armL: [.12, .08, .1], armR: [.12, .08, .1] };
const kneels = both({ lean: .62, up: -.2, legs: [.2, 1.75, .14], feet: .6, arms: [.85, .12, .12, 1.2], nod: .35 });

export const FEELINGS = [
    ...attitudes.map(([base, move, seconds = 3], i) => loop(`attitude${i + 1}`, seconds, t => plus(base, move(t)))),
    loop('attitudeKit', 3, t => plus(kitPose, breath(t, .5))),
    loop('RunCheering', .66, runs((t, p) => ({
        armL: [.1, .25, 2.45 + .15 * wave(t, 2)], armR: [.1, .25, 2.6 - .15 * wave(t, 2)], up: p.up + .05 * swing(t),
    }))),
    loop('RunFlying', .66 * 3, t => ({
        ...jog(t * 3 % 1), lean: .12, nod: -.05, roll: .24 * wave(t),
        armL: [-.1, .02, 1.5 - .25 * wave(t), 1.25], armR: [-.1, .02, 1.5 + .25 * wave(t), 1.25],
    })),
    loop('RunPointing', .66, runs((t, p) => ({ armR: [.3, .06, 2.9, 1.5], nod: -.3 }))),
    loop('Strut', .8, t => ({
        ...walk(t), lean: -.08, nod: -.12,
        armL: [.1, .1, 1.75 + .12 * wave(t), 1.2], armR: [.1, .1, 1.75 - .12 * wave(t), 1.2], roll: .06 * wave(t),
    }), { speed: 1.1 }),
    loop('Celebrate', 1.1, jumps), loop('Clap', .55, claps), loop('Pump', .6, pumps),
    loop('Dance', 1.1, dances), loop('Flex', 2.4, flexes), loop('Flip', 1.9, flips, { frames: 57 }),
    once('KneeSlide', 2, slides), loop('Bow', 2.2, bows), loop('CupLift', 1.6, lifts),
    loop('DefeatWalk', 1.2, t => ({
        ...walk(t), ...hanging, lean: .2, armL: [.1 + .12 * wave(t), .06, .08], armR: [.1 - .12 * wave(t), .06, .08], turn: .12 * wave(t),
    }), { speed: .8 }),
    loop('DefeatStand', 3.4, t => plus(
        pose(idle, { lean: .1, nod: .35, armL: [.75, 2.05, .9, 1, .9], armR: [.75, 2.05, .9, 1, .9] }),
        { ...breath(t), turn: .28 * wave(t, 2) * swing(t) },
    )),
    loop('DefeatKneel', 2.6, t => plus(kneels, { lean: .04 * wave(t), nod: .06 * wave(t, 1, .2), turn: .14 * wave(t, 2) })),
];
