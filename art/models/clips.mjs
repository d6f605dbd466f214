// Every movement of the toy player, as formulas. A clip gives a pose for t = 0..1 over its length.
import { readFileSync } from 'node:fs';
import { clamp } from './maths.mjs';
import { mix, plus, pose, STAND } from './rig.mjs';

const players = JSON.parse(readFileSync(new URL('players.json', import.meta.url)));
// The look names limbs as the viewer sees them; here left and right are the wearer's.
const seen = Object.fromEntries(Object.entries(players.poses).map(([name, { legL, legR, armL, armR, ...rest }]) =>
    [name, pose({ legL: legR, legR: legL, armL: armR, armR: armL, ...rest })]));

const wave = (t, times = 1, shift = 0) => Math.sin(2 * Math.PI * (t * times + shift));
const ease = t => t * t * (3 - 2 * t), rush = t => t * t, settle = t => 1 - (1 - t) ** 2;

// Key poses in time: [[when, pose, easing towards it], ...]
const through = (...keys) => t => {
    const i = Math.max(1, keys.findIndex(([when]) => t <= when)), [from, a] = keys[i - 1], [to, b, how = ease] = keys[i];
    return mix(a, b, how(clamp((t - from) / (to - from))));
};

// Standing is never quite still.
const breath = (t, calm = 1) => ({ up: -.004 * calm + .004 * calm * wave(t), lean: .012 * calm * wave(t, 1, .1), armL: [0, 0, .03 * calm * wave(t, 1, -.1)], armR: [0, 0, .03 * calm * wave(t, 1, -.1)], turn: .09 * calm * wave(t, 1, .3), tilt: .02 * calm * wave(t, 1, .55) });

// Running is a formula: t = 0..1 is one double step. The ball rolls ahead, touched once by each right foot.
const run = ({ reach = .8, knee = .7, fold = .9, lean = .22, hop = .03, arms = .85, elbow = 1.3, ball = .12 }) => t => {
    const f = 2 * Math.PI * t, leg = a => [.15 * reach / .8 + reach * Math.cos(a), fold - knee * Math.sin(a), .03], arm = a => [-.05 - arms * Math.cos(a), elbow, .25];
    return { lean, up: hop * (.67 + Math.cos(2 * f)), legR: leg(f), legL: leg(f + Math.PI), armR: arm(f), armL: arm(f + Math.PI), footR: .25 * Math.max(0, -Math.cos(f)), footL: .25 * Math.max(0, Math.cos(f)),
        yaw: .1 * Math.cos(f), turn: -.1 * Math.cos(f), ball: [0, .216, .69 + ball * wave(t, 1, -.02)], spin: f };
};

const idle = seen.idle, ready = pose(idle, { armL: [.1, .5, .35], armR: [.1, .5, .35] });
const kicked = [-.08, .216, .56];                                    // where the ball lies when a foot meets it
const kick = {
    back:    pose({ lean: .12, yaw: -.3, turn: .25, up: -.03, legL: [.3, .35, .08], legR: [-.95, 1.25, .08], footR: .5, armL: [.75, .7, .7], armR: [-.7, .5, .6], ball: kicked }),
    contact: pose({ lean: -.08, yaw: .05, legL: [.02, .12, .08], legR: [.42, .12, .02], footR: .3, armL: [.1, .5, .85], armR: [-.2, .4, .8], nod: .15, ball: kicked }),
    high:    pose({ lean: -.22, yaw: .25, turn: -.2, up: .035, legL: [-.18, .1, .08], legR: [1.25, .05, .04], footR: .5, armL: [-.6, .4, .9], armR: [.8, .4, .8], ball: kicked }),
};
const pass = {
    back:    pose({ lean: .06, yaw: -.12, legL: [.15, .25, .07], legR: [-.45, .6, .1], armL: [.35, .5, .5], armR: [-.3, .5, .5], ball: kicked }),
    contact: pose({ lean: -.02, legL: [0, .1, .07], legR: [.5, .12, .02, 1, -.7], armL: [0, .5, .6], armR: [-.1, .4, .6], nod: .12, ball: kicked }),
    high:    pose({ lean: -.08, yaw: .1, legL: [-.08, .08, .07], legR: [.72, .1, .06, 1, -.5], armL: [-.25, .45, .6], armR: [.25, .45, .6], ball: kicked }),
};
const start = pose(idle, { ball: kicked });

// What a player does while he waits in the menus: [base pose, movement on top, seconds]
const hips = { armL: [-.25, 1.75, .75], armR: [-.25, 1.75, .75] };
const attitudes = [
    [idle, t => breath(t)],
    [seen.proud, t => ({ ...breath(t), nod: -.06 })],
    [seen.point, t => ({ ...breath(t, .6), armL: [.06 * wave(t, 2), .1 * wave(t, 2, .2)], turn: .3 })],
    [seen.cheer, t => { const hop = Math.abs(wave(t)); return { up: .14 * hop - .22, legL: [-.3 + .3 * hop, -.6 + .6 * hop], legR: [.25 - .25 * hop, -.75 + .75 * hop], armL: [0, .25 * hop], armR: [0, .25 * hop], nod: -.1 }; }, 1.2],
    [seen.keep, t => ({ ...breath(t), side: .05 * wave(t), legL: [0, .08 * wave(t)], legR: [0, -.08 * wave(t)], armL: [0, .15 * wave(t, 2)], armR: [0, .15 * wave(t, 2)] }), 1.6],
    [pose(idle, { armL: [.55, 1.75, .12, 1, .95], armR: [.75, 1.7, .12, 1, .95], nod: -.04 }), t => breath(t, .8)],
    [pose(idle, { armL: [.2, .5, 2.45], armR: [-.05, .35, .4], tilt: .08 }), t => ({ ...breath(t, .7), armL: [0, .1, .3 * wave(t, 3)] }), 2.4],
    [pose(idle, { armL: [.1, .1, 2.75, 1.75], armR: [.1, .1, 2.75, 1.75], lean: -.06, nod: -.05 }), t => ({ roll: .05 * wave(t), side: .01 * wave(t), lean: .03 * wave(t, 2), tilt: .08 * wave(t) }), 3.2],
    [STAND, t => ({ ...run({ reach: .35, knee: .5, fold: .5, lean: .06, hop: .03, arms: .6, ball: 0 })(t), ball: [0, 0, 0], spin: 0 }), .56],
    [pose(idle, { armL: [.05, .2, .5], armR: [.05, .2, .5], nod: -.05 }), t => ({ ...breath(t), yaw: .22 * wave(t) }), 4],
    [pose(idle, { armL: [1.29, 1.09, -1.01, 1.1, 1.59], armR: [.75, 1.7, .12, 1, .95], nod: .08, tilt: -.1 }), t => ({ ...breath(t, .7), tilt: .06 * wave(t) })],
    [pose(idle, { armL: [0, 2, 1.6, 1, -1.5], armR: [0, 2, 1.6, 1, -1.5], lean: -.04 }), t => ({ ...breath(t, .5), armL: [0, .22 * wave(t, 2)], armR: [0, .22 * wave(t, 2)], turn: .35 * wave(t) }), 2.4],
    [pose(idle, { legR: [0, .1, .08], legL: [0, .05, .08], armL: [0, .5, .8], armR: [0, .5, .8] }), t => ({ legR: [.55 * wave(t), .25 - .25 * wave(t)], lean: -.06 * wave(t), armL: [.45 * wave(t)], armR: [-.45 * wave(t)], side: .03, roll: -.03 }), 1.5],
    [pose(idle, hips), t => ({ ...breath(t, .4), tilt: .3 * wave(t), turn: 0 }), 2.8],
    [pose(idle, { armL: [.5, 1.6, .2], armR: [.5, 1.6, .2], lean: .05 }), t => { const l = Math.max(0, wave(t)), r = Math.max(0, -wave(t)); return { legL: [1.15 * l, 1.5 * l], legR: [1.15 * r, 1.5 * r], side: .03 * (r - l), up: .01 * (l + r) }; }, 1.4],
    [pose(idle, { armR: [.44, .81, 2.66, 1.5, -1.42], lean: -.05, nod: -.08 }), t => ({ ...breath(t, .5), armR: [.03 * wave(t), 0] })],
    [pose(idle, { armL: [-.55, .9, .12, 1, 1.1], armR: [-.55, .9, .12, 1, 1.1], lean: -.05 }), t => ({ pitch: .035 * wave(t), footL: -.03 * wave(t), footR: -.03 * wave(t), nod: -.03 * wave(t), turn: .2 * wave(t, 1, .25) }), 2.6],
    [pose(idle, { armL: [0, .1, 1.45], armR: [0, .1, 1.45], lean: .12, nod: -.1 }), t => ({ roll: .13 * wave(t), side: -.03 * wave(t), tilt: -.08 * wave(t), legL: [0, 0, .06 - .1 * wave(t)], legR: [0, 0, .06 + .1 * wave(t)] }), 2],
];
const kitPose = pose(idle, { armL: [.08, .15, .62], armR: [.08, .15, .62], legL: [0, 0, .1], legR: [0, 0, .1] });

const loop = (name, seconds, at, more) => ({ name, seconds, frames: Math.max(12, Math.round(seconds * (seconds > 1.7 ? 8 : 16))), at, loop: true, ...more });
const once = (name, seconds, at) => ({ name, seconds, frames: Math.round(seconds * 30), at });

// speed: the pace in metres a second at which the feet do not slide
export const CLIPS = [
    loop('Idle', 2.8, t => plus(idle, breath(t))),
    loop('Walk', .9, run({ reach: .38, knee: .22, fold: .28, lean: .04, hop: .012, arms: .4, elbow: .5, ball: .05 }), { speed: 1 }),
    loop('Run', .42, run({}), { speed: 3.8 }),
    loop('Sprint', .34, run({ reach: 1, knee: .8, fold: 1, lean: .36, hop: .045, arms: 1.1, elbow: 1.45, ball: .18 }), { speed: 6 }),
    once('KickSwing', .27, through([0, start], [.6, kick.back, settle], [1, kick.contact, rush])),
    once('KickFollow', .5, through([0, kick.contact], [.3, kick.high, settle], [1, start])),
    once('PassSwing', .17, through([0, start], [.5, pass.back, settle], [1, pass.contact, rush])),
    once('PassFollow', .33, through([0, pass.contact], [.35, pass.high, settle], [1, start])),
    loop('Celebrate', 1.1, t => { const hop = Math.max(0, wave(t, 2, -.06)), land = Math.max(0, -wave(t, 2, -.06)); return plus(seen.cheer, { up: .3 * hop - .22 - .05 * land, legL: [-.2 - .1 * hop, -.5 + .4 * land + .4 * hop], legR: [.15 + .1 * hop, -.65 + .4 * land + .5 * hop], armL: [.3 * wave(t, 2), .5 * land], armR: [.3 * wave(t, 2), .5 * land], turn: .25 * wave(t), nod: -.12 }); }),
    ...attitudes.map(([base, move, seconds = 3], i) => loop(`attitude${i + 1}`, seconds, t => plus(base, move(t)))),
    loop('attitudeKit', 3, t => plus(kitPose, breath(t, .5))),
];
export const RESTING = CLIPS[0].at(0);
