// What the crest and kit editors show: shirts by their patterns, where a crest sits on one, and the corners round a chosen piece.
import { PATTERNS, TRIMS } from '../models/textures.mjs';
import { look } from './kit.mjs';
import { shirt } from './prizes.mjs';

const { paper, ink, sun, night, coral, plumHigh } = look.colour;
const drawing = (name, svg, gap) => ({ name, size: [48, 48], svg, gap, scale: 3 });
const plain = x => shirt(() => false, paper, paper) + (x ? `<circle cx="${x}" cy="22" r="6" fill="${coral}" stroke="${ink}" stroke-width="2.5"/>` : '');
// In calm colours, since there are many beside each other
const worn = (start, keeper, gap) => Object.entries(PATTERNS).map(([name, pattern], i) => drawing(`${start}${i + 1}`, shirt(pattern, paper, plumHigh, keeper || TRIMS[name]?.()), i ? '' : gap));

export const editors = [
    ...worn('ShirtPattern', false, 'Shirts by the numbers of their patterns'),
    ...worn('GKShirtPattern', true, 'Those of keepers'),
    ...Object.entries({ crestNone: 0, crestRight: 16.5, crestMiddle: 24, crestLeft: 31.5 }).map(([name, x]) => drawing(name, plain(x), x ? '' : "Where the crest sits: at the wearer's right or left")),
    { name: 'shorts', size: [48, 48], gap: 'Clothes below the shirt', svg: '<path d="M9 8H39L44 38H27L24 24 21 38H4z" stroke="#fff" stroke-width="4" stroke-linejoin="round"/>' },
    { name: 'socks', size: [48, 48], svg: '<path d="M7 5H20V27L12 42 4 38 7 27zM28 5H41V27L33 42 25 38 28 27z" stroke="#fff" stroke-width="4" stroke-linejoin="round"/>' },
    { name: 'corner', size: [40, 40], pivot: [0.25, 0.75], gap: 'The upper left corner round a chosen piece',
        svg: `<g fill="none" stroke-linecap="round"><path d="M10 30V16a6 6 0 0 1 6-6h14" stroke="${night}" stroke-width="13"/><path d="M10 30V16a6 6 0 0 1 6-6h14" stroke="${sun}" stroke-width="6.5"/></g>` },
];
