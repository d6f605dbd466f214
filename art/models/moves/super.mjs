// Super kicks: the ball goes up, the player after it, and both meet high above the place where he stood.
import { apply } from '../maths.mjs';
import { boneIn } from '../rig.mjs';
import { both, idle, once, plus, pose, rush, settle, through } from './steps.mjs';

const MEETING = [0, 4.37, 0];   // the match reckons with a shot from here

// The pose, moved so that a point of a bone touches the ball where it is met.
function meeting(given, bone, point) {
    const [x, y, z] = apply(boneIn(given, bone), point).map((v, i) => MEETING[i] - v);
    return plus(given, { side: x, up: y, ahead: z });
}

const flick = pose(idle, { lean: .1, legR: [.7, .3, .02, 1.15], footR: -.4, armL: [.2, .5, .9], armR: [-.2, .5, .9], nod: .2 });
const crouch = both({ lean: .45, up: -.14, legs: [.8, 1.45, .14], arms: [-1, .3, .5], nod: -.5 });
const landing = both({ lean: .5, up: -.14, legs: [.85, 1.4, .18], arms: [.5, .4, 1.1] });

// contact: seconds until the ball is met; turned: what is left of a flip or spin when he lands
const kick = (number, contact, { wind, hit, after, turned = {}, bone = 'RightFoot', point = [0, -.05, .3] }) => {
    const seconds = contact + .75, at = s => s / seconds, met = meeting(hit, bone, point);
    const place = { side: met.side, up: met.up, ahead: met.ahead };
    const moves = through(
        [0, idle],
        [at(.22), flick, settle],
        [at(.48), crouch],
        [at(contact - .2), plus(wind, { ...place, up: met.up - .2 }), settle],
        [at(contact), met, rush],
        [at(contact + .14), plus(after, { ...place, up: met.up + .05 }), settle],
        [at(contact + .5), pose(landing, turned), rush],
        [1, pose(idle, turned)],
    );
    const ball = through(
        [0, [0, .216, .5]],
        [at(.2), [0, .4, .62]],
        [at(contact - .15), [0, 4.5, .1], settle],
        [at(contact), MEETING, rush],
        [1, MEETING],
    );
    return once(`SuperKick${number}`, seconds, t => ({ ...moves(t), ball: ball(t), spin: -9 * t }));
};
const wings = [.1, .2, 1.75, 1.2], back = 2 * Math.PI;

export const SUPER = [
    kick(1, 1.3, {          // overhead, with his back to the goal
        wind: both({ yaw: Math.PI, pitch: -1.2, legs: [.9, .8, .1], arms: [-.2, .3, 1.4], nod: .2 }),
        hit: pose({
            yaw: Math.PI, pitch: -1.75, legR: [1.6, .05, .05, 1.4], legL: [.1, 1, .1], armL: [-.3, .2, 1.5], armR: [-.3, .2, 1.3], nod: .3,
        }),
        after: pose({ yaw: Math.PI, pitch: -2.6, legR: [1.9, .3, .1, 1.2], legL: [.6, 1.3, .1], armL: [.2, .3, 1.5], armR: [.2, .3, 1.5] }),
        turned: { yaw: Math.PI * 2, pitch: -back },
    }),
    kick(2, 1.4, {          // a spinning top with one leg out
        wind: pose({ yaw: back * 1.4, legL: [.1, .9, .05], legR: [.3, 1, .3], armL: [1.2, 1.5, .2], armR: [1.2, 1.5, .2] }),
        hit: pose({ yaw: back * 2, roll: .2, legL: [0, .8, .05], legR: [1.35, .02, .15, 1.6], armL: wings, armR: wings }),
        after: pose({ yaw: back * 2.5, roll: .15, legL: [0, .6, .05], legR: [.8, .1, .9, 1.4], armL: wings, armR: wings }),
        turned: { yaw: back * 3 },
    }),
    kick(3, 1.5, {          // the heels come over his back
        wind: both({ pitch: .8, lean: -.1, legs: [-.2, .4, .1], arms: [.6, .3, 1.4], nod: -.4 }),
        bone: 'RightFoot', point: [0, -.1, -.14],
        hit: both({ pitch: 1.5, lean: -.35, legs: [-1.1, 1.35, .14, 1.1], arms: [.4, .2, 1.6, 1.2], nod: -.6 }),
        after: both({ pitch: 2.2, lean: -.1, legs: [-.7, 1.2, .12], arms: [.4, .3, 1.5], nod: -.3 }),
        turned: { pitch: back },
    }),
    kick(4, 1.7, {          // the crane
        wind: pose({ legL: [.1, .3, .05], legR: [1.3, 1.9, .05], armL: [.15, .9, 2.1], armR: [.15, .9, 2.1], nod: .05 }),
        hit: pose({
            lean: -.2, legL: [-.2, 1.3, .05], legR: [1.62, .02, .02, 1.6], footR: -.2, armL: [-.1, .6, 1.9, 1.2], armR: [-.1, .6, 1.9, 1.2],
        }),
        after: pose({ lean: -.1, legL: [0, 1.1, .05], legR: [1.3, .6, .05, 1.2], armL: [.1, .8, 1.9], armR: [.1, .8, 1.9] }),
    }),
    kick(5, 1.6, {          // lying in the air, the legs cut past each other
        wind: pose({ yaw: -.6, roll: -1.2, legL: [.9, .3, .2], legR: [-.9, .9, .2], armL: [.3, .3, 1.4], armR: [.3, .3, 1.6] }),
        hit: pose({ roll: -1.45, legL: [-.7, .5, .1], legR: [1.45, .02, .1, 1.6], footR: .3, armL: [.2, .3, 1.3], armR: [-.3, .3, 1.7] }),
        after: pose({ yaw: .9, roll: -1.3, legL: [-.9, .8, .1], legR: [1.6, .4, .1, 1.2], armL: [.2, .3, 1.3], armR: [-.4, .3, 1.7] }),
        turned: { yaw: back },
    }),
    kick(6, 1.6, {          // a header from the clouds
        wind: both({ lean: -.45, nod: -.45, legs: [-.7, 1.4, .12], arms: [.4, .4, 1.9] }),
        bone: 'Character1_Neck', point: [0, .36, .47],
        hit: both({ lean: .5, nod: .25, legs: [.5, .4, .1], arms: [-.7, .5, .7] }),
        after: both({ lean: .6, nod: .2, legs: [.6, .9, .1], arms: [-.6, .5, .8] }),
    }),
];
