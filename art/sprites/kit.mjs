// The parts of every widget: white, so that the game tints them; sizes in canvas units.
import { readFileSync } from 'node:fs';

export const look = JSON.parse(readFileSync(new URL('look.json', import.meta.url)));
const { night, paper, plumHigh } = look.colour, EDGE = look.edge.tint;
const WHITE = '#fff';

// FLAT: a rounded rectangle, stretched from its middle.
const flat = (name, r, more) => ({
    name, size: [2 * r + 4, 2 * r + 4], border: [r, r, r, r], svg: `<rect width="${2 * r + 4}" height="${2 * r + 4}" rx="${r}"/>`, ...more,
});

// BLOCK: a face on a darker edge. The edge is drawn below the middle only, so that it never shines through round the top corners.
function block(name, r, edge, drop, foot = edge) {
    const w = 2 * r + 4, low = drop + w + foot, mid = drop + r + 1;
    const under = foot
        ? `<path d="M0 ${mid}H${w}V${low - r}A${r} ${r} 0 0 1 ${w - r} ${low}H${r}A${r} ${r} 0 0 1 0 ${low - r}z" fill="${EDGE}"/>` : '';
    return {
        name, size: [w, low], border: [r, r + foot, r, r + drop], svg: `${under}<rect y="${drop}" width="${w}" height="${w}" rx="${r}"/>`,
    };
}
// Its three states fill the same rectangle and their feet stand on the same line.
const states = (name, r, edge, gap) => [
    { ...block(name, r, edge, 0), gap }, block(`${name}Pressed`, r, edge, edge - 2, 2), block(`${name}Off`, r, edge, edge, 0),
];

// A round block: the face is what an ellipse and its copy, moved up by the edge, have in common.
function round(name, w, h, edge, drop = 0, foot = edge) {
    if (!foot) return { name, size: [w, h], svg: `<ellipse cx="${w / 2}" cy="${(h + drop) / 2}" rx="${w / 2}" ry="${(h - drop) / 2}"/>` };
    const rx = w / 2, ry = (h - drop) / 2, y = drop + ry - foot / 2, x = rx * Math.sqrt(1 - (foot / 2 / ry) ** 2);
    const left = `${rx - x} ${y}`, right = `${rx + x} ${y}`, size = `A${rx} ${ry} 0`;
    return {
        name, size: [w, h],
        svg: `<path d="M${left}H${rx + x}${size} 1 1 ${left}z" fill="${EDGE}"/>
            <path d="M${left}${size} 0 1 ${right}${size} 0 1 ${left}z"/>`,
    };
}
const roundStates = (name, w, h, edge, gap) => [
    { ...round(name, w, h, edge), gap }, round(`${name}Pressed`, w, h, edge, edge - 2, 2), round(`${name}Off`, w, h, edge, edge, 0),
];

// A frame round something with corners of radius r: line 6 at distance 4, so it is 10 larger on every side.
const frame = r => ({
    name: `frame${r}`, size: [2 * r + 24, 2 * r + 24], border: Array(4).fill(r + 10),
    svg: `<rect x="3" y="3" width="${2 * r + 18}" height="${2 * r + 18}" rx="${r + 7}" fill="none" stroke="${WHITE}" stroke-width="6"/>`,
});
const ring = (name, size, line) => ({
    name, size: [size, size],
    svg: `<circle cx="${size / 2}" cy="${size / 2}" r="${(size - line) / 2}" fill="none" stroke="${WHITE}" stroke-width="${line}"/>`,
});

// CORNER ARC: a quarter disc, with its thin line when there is room, in a corner of radius r.
function arc(name, size, r, line, height) {
    const all = line ? size + look.cornerArc.lineGap + line : size, at = all - line / 2;
    const shape = `<path d="M0 ${r}A${r} ${r} 0 0 1 ${r} 0H${size}A${size} ${size} 0 0 1 0 ${size}z"/>
        ${line ? `<path d="M${at} 0A${at} ${at} 0 0 1 0 ${at}" fill="none" stroke="${WHITE}" stroke-width="${line}"/>` : ''}`;
    if (!height) return { name, size: [all, all], pivot: [0, 1], svg: shape };
    // Lower than the arc: the corner below cuts into it too.
    return {
        name, size: [all, height], pivot: [0, 1],
        svg: `<clipPath id="low"><rect width="999" height="${height}" rx="${r}"/></clipPath><g clip-path="url(#low)">${shape}</g>`,
    };
}

// A ball rolling on the spot. Its twelve spots look the same after a fifth of a turn, which eight frames fill.
export function ball(size, turn, lean = 0.35) {
    const spots = [[0, 1, 0], [0, -1, 0]], R = size / 2, c = R, wide = 0.36;
    for (let i = 0; i < 10; i++) {
        const a = i * Math.PI / 5, up = i % 2 ? 0.4472 : -0.4472;
        spots.push([0.8944 * Math.cos(a), up, 0.8944 * Math.sin(a)]);
    }
    const seen = ([x, y, z]) => {
        const [u, w] = [x * Math.cos(turn) + z * Math.sin(turn), z * Math.cos(turn) - x * Math.sin(turn)];
        const [v, d] = [y * Math.cos(lean) - w * Math.sin(lean), y * Math.sin(lean) + w * Math.cos(lean)];
        return [u * Math.cos(lean) - v * Math.sin(lean), u * Math.sin(lean) + v * Math.cos(lean), d];
    };
    const cross = (a, b) => [a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]];
    const unit = v => { const n = Math.hypot(...v); return v.map(t => t / n); };
    const marks = spots.map(seen).map(s => {
        const p = unit(cross(s, Math.abs(s[2]) < 0.9 ? [0, 0, 1] : [1, 0, 0])), q = cross(s, p), line = [];
        for (let i = 0; i < 40; i++) {
            const a = i * Math.PI / 20, [k, m, n] = [Math.cos(wide), Math.sin(wide) * Math.cos(a), Math.sin(wide) * Math.sin(a)];
            let [x, y, z] = s.map((t, j) => t * k + p[j] * m + q[j] * n);
            if (z < 0) { const far = Math.hypot(x, y); x /= far; y /= far; }     // behind the rim: keep to the rim
            line.push(`${(c + x * R).toFixed(2)} ${(c - y * R).toFixed(2)}`);
        }
        return s[2] > -Math.sin(wide) ? `<path d="M${line.join('L')}z"/>` : '';
    }).join('');
    return `<clipPath id="b"><circle cx="${c}" cy="${c}" r="${R}"/></clipPath><g clip-path="url(#b)">
        <rect width="${size}" height="${size}" fill="${paper}"/><g fill="${look.colour.ink}">${marks}</g>
        <path d="M0 0H${size}V${size}H0zM${c} ${-size * 0.06}a${R} ${R} 0 1 0 .01 0z"
            fill-rule="evenodd" fill="${night}" opacity=".3"/></g>`;
}

const SHIELD = 'M8 6h80v50c0 24-18 38-40 46C26 94 8 80 8 56z';
const lamp = light => `<rect width="100" height="48" rx="12" fill="${plumHigh}"/>
    <g fill="${light}"><circle cx="28" cy="24" r="16"/><circle cx="72" cy="24" r="16"/></g>`;
const q = look.cornerArc, hud = look.hud;
export const kit = [
    ...states('block4', 12, 4, 'Blocks: what can be pressed, named by their edge. Normal, pressed and off fill the same rectangle.'),
    ...states('block6', 16, 6),
    ...states('block8', 20, 8),
    ...states('block12', 24, 12),
    ...states('blockSlot', 12, 8),
    { ...block('block2Small', 16, 2, 0), gap: 'The same pressed, without the empty rows on top: for a rectangle that shrinks.' },
    block('block2', 20, 2, 0),
    block('block2Big', 24, 2, 0),

    { name: 'pixel', size: [4, 4], svg: '<path d="M0 0h4v4H0z"/>', gap: 'Flat shapes, named by their radius, and their usual names' },
    ...[4, 8, 12, 16, 20, 24, 28].map(r => flat(`flat${r}`, r)),
    { name: 'sheet', same: 'flat28' },
    { name: 'panel', same: 'flat20' },
    { name: 'row', same: 'flat20' },
    { name: 'toast', same: 'flat20' },
    { name: 'counter', same: 'flat16' },
    { name: 'chip', same: 'flat12' },
    { name: 'tabTrough', same: 'flat20' },
    { name: 'tab', same: 'flat16' },
    { name: 'barTrough', same: 'flat12' },
    { name: 'barFill', same: 'flat8' },
    { name: 'badge', same: 'flat20' },
    { name: 'sheetTop', size: [60, 32], border: [28, 2, 28, 28], svg: '<path d="M0 32V28A28 28 0 0 1 28 0H32A28 28 0 0 1 60 28V32z"/>' },
    { name: 'sheetBottom', size: [60, 32], border: [28, 28, 28, 2], svg: '<path d="M0 0V4A28 28 0 0 0 28 32H32A28 28 0 0 0 60 4V0z"/>' },
    {
        name: 'cutCorners', size: [60, 60], border: [28, 28, 28, 28],
        svg: `<path d="M0 0H60V60H0zM28 0A28 28 0 0 0 0 28V32A28 28 0 0 0 28 60H32A28 28 0 0 0 60 32V28A28 28 0 0 0 32 0z"
            fill-rule="evenodd"/>`,
    },
    { name: 'tail', size: [32, 16], pivot: [0.5, 1], svg: '<path d="M0 0H32L18 14.6Q16 16.4 14 14.6z"/>' },

    { ...frame(12), gap: 'Frames of the chosen thing, by its radius: 10 larger on every side' },
    frame(16),
    frame(20),
    frame(28),
    {
        name: 'portraitFrame', size: [44, 44], border: [20, 20, 20, 20],
        svg: `<path d="M20 0H24A20 20 0 0 1 44 20V24A20 20 0 0 1 24 44H20A20 20 0 0 1 0 24V20A20 20 0 0 1 20 0z
            M20 8A12 12 0 0 0 8 20V24A12 12 0 0 0 20 36H24A12 12 0 0 0 36 24V20A12 12 0 0 0 24 8z" fill-rule="evenodd"/>`,
    },

    { ...arc('arcSheet', q.sheet, 28, q.line), gap: 'Corner arcs for a top left corner' },
    arc('arcToast', q.toast, 20, q.line, look.toast.height),
    arc('arcRow', q.row, 20, 0),
    arc('arcCard', 88, 20, 0),
    arc('arcScreen', 168, 0, q.line),
    { name: 'pip', size: [16, 16], svg: '<path d="M0 16V0A16 16 0 0 1 16 16z"/>' },
    { name: 'confetti', size: [36, 36], svg: '<path d="M2 2H34A32 32 0 0 1 2 34z"/>' },

    { name: 'disc', size: [128, 128], svg: '<circle cx="64" cy="64" r="64"/>', gap: 'Discs and rings' },
    { name: 'dot', size: [16, 16], svg: '<circle cx="8" cy="8" r="8"/>' },
    ...roundStates('node', 80, 88, 8),
    ...roundStates('nodeBig', 112, 120, 8),

    { name: 'well', size: [36, 42], border: [16, 16, 16, 22], gap: 'Form parts: a well is written in, a knob is dragged',
        svg: `<path d="M0 26V16A16 16 0 0 1 16 0H20A16 16 0 0 1 36 16V26z" fill="${EDGE}"/><rect y="6" width="36" height="36" rx="16"/>` },
    { name: 'input', same: 'well' },
    { name: 'checkBox', same: 'block6' },
    { name: 'dropDown', same: 'block8' },
    { name: 'dropDownList', same: 'flat20' },
    { name: 'toggleTrough', same: 'flat20' },
    { name: 'toggleKnob', same: 'block6' },
    { name: 'sliderTrough', same: 'flat12' },
    { name: 'sliderFill', same: 'flat8' },
    ...roundStates('sliderKnob', 56, 56, 6),
    { name: 'scrollThumb', same: 'flat4' },

    // The tutorial's arrow points along +x.
    {
        name: 'pointer', size: [96, 104], gap: 'Signs',
        svg: [...Array(8).fill(EDGE), WHITE].map((colour, i) => `<path d="M10 34H44V12L86 48 44 84V62H10z" fill="${colour}"
            stroke="${colour}" stroke-width="10" stroke-linejoin="round" transform="translate(0 ${8 - i})"/>`).join(''),
    },

    { name: 'crestRim', size: [100, 112], gap: 'A plain crest: two fields under a rim of paper and ink',
        svg: `<mask id="m"><path d="M-2-2h100v112H-2z"/><path d="M12 10h72v46c0 21-16 33-36 41C28 89 12 77 12 56z" fill="#000"/></mask>
            <g transform="translate(2 2)" stroke-linejoin="round" mask="url(#m)">
                <path d="${SHIELD}" stroke="${look.colour.ink}" stroke-width="16"/>
                <path d="${SHIELD}" fill="${paper}" stroke="${paper}" stroke-width="5"/></g>` },
    { name: 'crestLeft', size: [100, 112], svg: '<path d="M10 8h40v96C28 96 10 82 10 58z"/>' },
    { name: 'crestRight', size: [100, 112], svg: '<path d="M50 8h40v50c0 24-18 38-40 46z"/>' },

    ...Array.from({ length: 8 }, (_, i) => ({
        name: `wait${i + 1}`, size: [96, 96], svg: ball(96, i * Math.PI / 20), gap: i ? '' : 'Waiting: a ball that rolls, 33 ms a frame',
    })),

    {
        name: 'circleWipe', size: [512, 512], scale: 1, gap: 'Moments',
        svg: '<path d="M0 0H512V512H0zM256 16A240 240 0 0 0 256 496A240 240 0 0 0 256 16z" fill-rule="evenodd"/>',
    },
    { name: 'lamp', size: [100, 48], svg: lamp(paper) },
    { name: 'lampOff', size: [100, 48], svg: lamp(look.colour.plumUp) },
    { name: 'beam', size: [500, 840], scale: 0.25, pivot: [0.5, 1], svg: '<path d="M216 0h68L500 800Q250 880 0 800z"/>' },
];

export const controls = [
    ...roundStates('shoot', hud.shoot, hud.shoot, 12),
    ...roundStates('pass', hud.pass, hud.pass, 10),
    ...roundStates('sprint', hud.sprint, hud.sprint, 8),
    ring('power', hud.power, 14),
    ring('stick', hud.stick, 6),
    round('knob', hud.knob, hud.knob, 8),
    ring('marker', 128, 12),
    // a penalty that did not go in
    {
        name: 'missed', size: [48, 48],
        svg: `<circle cx="24" cy="24" r="24" fill="${look.state.bad.face}"/>
            <path d="M16 16l16 16M32 16L16 32" fill="none" stroke="${look.colour.ink}" stroke-width="5.5" stroke-linecap="round"/>`,
    },
];
