// The toy's skeleton, and how a pose turns its joints. Left and right are the wearer's; he faces +z, so his left is +x.
import { apply, chain, qx, qy, qz, range, T, turned, turns } from './maths.mjs';

// name, parent, place relative to the parent in the bind pose (standing straight, arms hanging).
// Elbows and knees only move away when a limb stretches; forearms and shins turn.
export const BONES = [
    ['root', null, [0, 0, 0]],
    ['Hips', 'root', [0, .5, 0]],
    ['Chest', 'Hips', [0, 0, 0]],
    ['Character1_Neck', 'Chest', [0, .64, .01]],
    ...[['Left', 1], ['Right', -1]].flatMap(([side, s]) => [
        [`${side}Arm`, 'Chest', [s * .215, .55, 0]],
        [`${side}Elbow`, `${side}Arm`, [0, -.2, 0]],
        [`${side}Forearm`, `${side}Elbow`, [0, 0, 0]],
        [`Character1_${side}Hand`, `${side}Forearm`, [0, -.21, 0]],
        [`${side}Leg`, 'Hips', [s * .125, .02, 0]],
        [`${side}Knee`, `${side}Leg`, [0, -.21, 0]],
        [`${side}Shin`, `${side}Knee`, [0, 0, 0]],
        [`${side}Foot`, `${side}Shin`, [0, -.2, 0]],
    ]),
    ['ExtraBone_Ball', 'root', [0, .216, .5]],
];
export const bone = name => BONES.findIndex(b => b[0] === name);
export const bindPlace = name => {
    const [, parent, at] = BONES[bone(name)];
    return parent ? bindPlace(parent).map((v, i) => v + at[i]) : at;
};

// A pose, all angles in radians:
//   leg, arm [swing forward, bend, spread outward, stretch (1 = normal, at most 1.9), twist inward], foot [toes down],
//   lean (upper body), pitch, roll and yaw (whole toy round its hips), up, side and ahead (metres), nod, turn and tilt (head),
//   ball [x, y, z] with spin, way (metres the toy has gone from where he stands). Missing numbers are as in STAND.
export const STAND = {
    legL: [0, 0, 0, 1, 0], legR: [0, 0, 0, 1, 0], armL: [0, 0, 0, 1, 0], armR: [0, 0, 0, 1, 0], footL: 0, footR: 0,
    lean: 0, pitch: 0, roll: 0, yaw: 0, up: 0, side: 0, ahead: 0, nod: 0, turn: 0, tilt: 0, ball: [0, .216, .5], spin: 0, way: 0,
};

export const mix = (a, b, t) => typeof a === 'number' ? a + ((b ?? 0) - a) * t : Array.isArray(a) ? a.map((v, i) => mix(v, b[i], t)) :
    Object.fromEntries(Object.keys(STAND).map(k => [k, mix(a[k] ?? STAND[k], b[k] ?? STAND[k], t)]));
export const pose = (...changes) => {
    const out = { ...STAND };
    for (const change of changes) for (const [k, v] of Object.entries(change))
        out[k] = Array.isArray(v) ? STAND[k].map((d, i) => v[i] ?? d) : v;
    return out;
};
export const plus = (a, b) => {
    const sum = (k, v) => Array.isArray(v) ? STAND[k].map((still, i) => (a[k]?.[i] ?? still) + (v[i] ?? 0)) : (a[k] ?? 0) + v;
    return pose(a, Object.fromEntries(Object.entries(b).map(([k, v]) => [k, sum(k, v)])));
};

// Bone name -> { t: place, r: turn }, both relative to the parent.
export function joints(given) {
    const p = pose(given), out = Object.fromEntries(BONES.map(([name, , at]) => [name, { t: [...at], r: [0, 0, 0, 1] }]));
    out.root.t = [0, 0, p.way];
    out.Hips = { t: [p.side, .5 + p.up, p.ahead], r: turns(qy(p.yaw), qx(p.pitch), qz(p.roll)) };
    out.Chest.r = qx(p.lean);
    out.Character1_Neck.r = turns(qx(p.nod - p.lean * .7), qy(p.turn), qz(p.tilt));
    out.ExtraBone_Ball = { t: [...p.ball], r: qx(p.spin) };
    for (const [side, s, k] of [['Left', 1, 'L'], ['Right', -1, 'R']]) {
        const [legSwing, legBend, legSpread, legFar, legTwist] = p[`leg${k}`];
        const [armSwing, armBend, armSpread, armFar, armTwist] = p[`arm${k}`];
        out[`${side}Leg`].r = turns(qz(s * legSpread), qx(-legSwing), qy(-s * legTwist));
        out[`${side}Knee`].t[1] *= legFar;
        out[`${side}Shin`].r = qx(legBend);
        out[`${side}Foot`] = { t: [0, -.2 * legFar, 0], r: qx(p[`foot${k}`]) };
        out[`${side}Arm`].r = turns(qz(s * armSpread), qx(-armSwing), qy(-s * armTwist));
        out[`${side}Elbow`].t[1] *= armFar;
        out[`${side}Forearm`].r = qx(-armBend);
        out[`Character1_${side}Hand`].t[1] = -.15 * armFar - .06;
    }
    return out;
}

// A bone's place in a pose, as a matrix.
export function boneIn(given, name) {
    const local = joints(given);
    const world = one => {
        const parent = BONES[bone(one)][1], own = chain(T(...local[one].t), turned(local[one].r));
        return parent ? chain(world(parent), own) : own;
    };
    return world(name);
}

// The same pose, raised until neither boots nor head are in the ground.
const SOLE = [[0, -.11, .05], [-.09, -.1, 0], [.09, -.1, 0], [0, -.1, .2], [0, -.1, -.1], [0, -.06, .21], [0, -.06, -.12]];
export function grounded(given) {
    const soles = ['LeftFoot', 'RightFoot'].flatMap(foot => { const M = boneIn(given, foot); return SOLE.map(p => apply(M, p)[1]); });
    const head = apply(boneIn(given, 'Character1_Neck'), [0, .28, 0])[1] - .23;
    return plus(given, { up: Math.max(0, -Math.min(...soles, head)) });
}

// Writes the skeleton; gives the node of each bone.
export function writeBones(glb, resting) {
    const nodes = [], rest = joints(resting);
    for (const [name, parent] of BONES)
        nodes.push(glb.node({ name, translation: rest[name].t, rotation: rest[name].r }, parent ? nodes[bone(parent)] : undefined));
    return nodes;
}

export function writeSkin(glb, nodes) {
    const inverse = BONES.map(([name]) => {
        const [x, y, z] = bindPlace(name);
        return [1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, -x, -y, -z, 1];
    });
    return glb.put('skins', { name: 'Toy', joints: nodes, skeleton: nodes[0], inverseBindMatrices: glb.accessor(inverse, 'MAT4') });
}

// clip: { name, seconds, frames, at(0..1) -> pose, ...extras }. Every clip moves the same joints, so that any two can be blended.
export function writeClip(glb, nodes, { name, seconds, frames, at, ...extras }) {
    const steps = range(frames + 1).map(i => joints(grounded(at(i / frames)))), samplers = [], channels = [];
    const inputs = [
        glb.accessor([0], 'SCALAR', 5126, { bounds: true }),
        glb.accessor(range(frames + 1).map(i => i / frames * seconds), 'SCALAR', 5126, { bounds: true }),
    ];
    const channel = (k, path, type, values) => {
        const still = values.every(v => v.every((c, i) => Math.abs(c - values[0][i]) < 1e-5));
        channels.push({ sampler: samplers.length, target: { node: nodes[k], path } });
        const output = glb.accessor(still ? values.slice(0, 1) : values, type);
        samplers.push({ input: inputs[still ? 0 : 1], output, interpolation: 'LINEAR' });
    };
    BONES.forEach(([bone], k) => {
        const turn = steps.map(s => s[bone].r);
        // the shorter way round
        for (let i = 1; i < turn.length; i++)
            if (turn[i].reduce((sum, c, j) => sum + c * turn[i - 1][j], 0) < 0) turn[i] = turn[i].map(c => -c);
        if (!/root|Elbow|Knee/.test(bone)) channel(k, 'rotation', 'VEC4', turn);
        if (/root|Hips|Ball|Elbow|Knee|Hand|Foot/.test(bone)) channel(k, 'translation', 'VEC3', steps.map(s => s[bone].t));
    });
    glb.put('animations', { name, samplers, channels, ...(Object.keys(extras).length && { extras }) });
}
