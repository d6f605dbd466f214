// What movements are written with. A movement gives a pose for t = 0..1 over its length.
import { readFileSync } from 'node:fs';
import { add, apply, clamp, dot, scale, sub, unit } from '../maths.mjs';
import { boneIn, grounded, mix, plus, pose } from '../rig.mjs';

// A pose in which `arms`, `legs` and `feet` speak of both sides.
export const both = ({ arms, legs, feet, ...rest }) => pose({
    ...(arms && { armL: arms, armR: arms }), ...(legs && { legL: legs, legR: legs }),
    ...(feet !== undefined && { footL: feet, footR: feet }), ...rest,
});

const players = JSON.parse(readFileSync(new URL('../players.json', import.meta.url)));
// The look names limbs as the viewer sees them; here left and right are the wearer's.
export const seen = Object.fromEntries(Object.entries(players.poses).map(([name, { legL, legR, armL, armR, ...rest }]) =>
    [name, pose({ legL: legR, legR: legL, armL: armR, armR: armL, ...rest })]));
export const idle = seen.idle;

export const wave = (t, times = 1, shift = 0) => Math.sin(2 * Math.PI * (t * times + shift));
export const ease = t => t * t * (3 - 2 * t), rush = t => t * t, settle = t => 1 - (1 - t) ** 2, even = t => t;
export const bump = (t, from, to) => t <= from || t >= to ? 0 : Math.sin(Math.PI * (t - from) / (to - from));   // up and down again

// Poses, lists or numbers in time: [[when, value, easing towards it], ...]
export const through = (...keys) => t => {
    const i = Math.max(1, keys.findIndex(([when]) => t <= when)), [from, a] = keys[i - 1], [to, b, how = ease] = keys[i];
    return mix(a, b, how(clamp((t - from) / (to - from))));
};

// Standing is never quite still.
export const breath = (t, calm = 1) => ({
    up: -.004 * calm + .004 * calm * wave(t), lean: .012 * calm * wave(t, 1, .1),
    armL: [0, 0, .03 * calm * wave(t, 1, -.1)], armR: [0, 0, .03 * calm * wave(t, 1, -.1)],
    turn: .09 * calm * wave(t, 1, .3), tilt: .02 * calm * wave(t, 1, .55),
});

// The other way round, as in a mirror.
export const flip = p => ({
    ...p, legL: p.legR, legR: p.legL, armL: p.armR, armR: p.armL, footL: p.footR, footR: p.footL,
    roll: -p.roll, yaw: -p.yaw, side: -p.side, turn: -p.turn, tilt: -p.tilt, ball: [-p.ball[0], p.ball[1], p.ball[2]],
});

// A place as the chest sees it: 0 at the hips' middle.
function fromChest(p, place) {
    const chest = boneIn(p, 'Chest'), way = sub(place, chest.slice(12, 15));
    return [0, 4, 8].map(i => dot(chest.slice(i, i + 3), way));
}

// Stretches an arm so far, in the chest's space.
function reach(arm, [x, y, z]) {
    const s = arm === 'armL' ? 1 : -1, way = [x - s * .215, y - .55, z], far = Math.hypot(...way);
    return { [arm]: [Math.asin(way[2] / far), 0, s * Math.atan2(way[0], -way[1]), clamp((far - .06) / .35, .75, 1.9), 0] };
}

// Both hands lie on a ball that is carried at a place in the chest's space.
export function carrying(given, at) {
    const p = pose(grounded(given), { way: 0 }), [x, y, z] = apply(boneIn(p, 'Chest'), at);
    const ball = [x, Math.max(.216, y), z], seen = fromChest(p, ball);
    const near = add(seen, scale(unit(sub([0, .55, 0], seen)), .12));
    return { ...p, ...reach('armL', add(near, [.17, 0, 0])), ...reach('armR', add(near, [-.17, 0, 0])), ball, way: given.way ?? 0 };
}

// Both hands hold a point of another bone.
export function clasping(p, name, point) {
    const at = fromChest(p, apply(boneIn(p, name), point));
    return { ...p, ...reach('armL', add(at, [.1, 0, 0])), ...reach('armR', add(at, [-.1, 0, 0])) };
}

export const loop = (name, seconds, at, more) => ({
    name, seconds, frames: Math.max(12, Math.round(seconds * (seconds > 1.7 ? 8 : 16))), at, loop: true, ...more,
});
export const once = (name, seconds, at) => ({ name, seconds, frames: Math.max(2, Math.round(seconds * 30)), at });
export { plus, pose };
