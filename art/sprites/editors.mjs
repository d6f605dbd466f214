// What the crest and kit editors show: shirts by their patterns, where a crest sits on one, and the corners round a chosen piece.
import { look } from './kit.mjs';

const { paper, ink, sun, night, coral, plumHigh } = look.colour;
const SHIRT = 'M16 5c2 5 14 5 16 0l14 8-5 13-6-2v20H13V24l-6 2-5-13z';
const SLEEVES = 'M0 0H13V30H0zM35 0H48V30H35z', BODY = 'M13 0H35V48H13z';
const many = (n, part) => Array.from({ length: n }, (_, i) => part(i)).join('');

// The area of the second colour, in the order of the shirts' textures; true: sleeves have it too. Those of keepers always do.
const PATTERNS = [
    [''],
    [many(3, i => `M${15 + i * 7.4} 0h3.4v48h-3.4z`)],
    ['M8 32L32 2h10L14 46H8z'],
    [many(4, i => `M0 ${9 + i * 10}h48v5H0z`), true],
    ['M24 0h24v48H24z'],
    ['M24 0h24v24H24zM0 24h24v24H0z'],
    ['M0 19h48v9H0z'],
    ['M20 0h8v48h-8z', true],
    ['M24 0a24 24 0 0 1-24 24v-7A17 17 0 0 0 17 0zM40 0A40 40 0 0 1 0 40v-7A33 33 0 0 0 33 0z', true],
    [many(24, i => `M${13 + i % 4 * 6} ${6 + (i >> 2) * 6}h${(i + (i >> 2)) % 2 ? 0 : 6}v6h-6z`), true],
    ['M0 36h48v12H0z', true],
    [many(6, i => `M${13 + i * 4} 0h1.6v48h-1.6z`)],
];
const shirt = (second, more = '') => `<clipPath id="s"><path d="${SHIRT}"/></clipPath>
    <path d="${SHIRT}" fill="${paper}"/><g clip-path="url(#s)" fill="${plumHigh}">${second}</g>
    <path d="${SHIRT}" fill="none" stroke="${ink}" stroke-width="4.5" stroke-linejoin="round"/>${more}`;
const pattern = ([d, sleeves], keeper) => shirt(`<clipPath id="b"><path d="${BODY}"/></clipPath><path d="${d}" clip-path="url(#b)"/>
    ${sleeves || keeper ? `<path d="${SLEEVES}"/>` : ''}`);
// large enough for the cards of packs
const drawing = (name, body, gap) => ({ name, size: [52, 50], svg: `<g transform="translate(2 0)">${body}</g>`, gap, scale: 5 });
const place = x => x ? `<circle cx="${x}" cy="22" r="6" fill="${coral}" stroke="${ink}" stroke-width="2.5"/>` : '';

export const editors = [
    ...PATTERNS.map((one, i) => drawing(`ShirtPattern${i + 1}`, pattern(one), i ? '' : 'Shirts by the numbers of their patterns')),
    ...PATTERNS.map((one, i) => drawing(`GKShirtPattern${i + 1}`, pattern(one, true), i ? '' : 'Those of keepers')),
    ...Object.entries({ crestNone: 0, crestRight: 16.5, crestMiddle: 24, crestLeft: 31.5 }).map(([name, x]) =>
        drawing(name, shirt('', place(x)), x ? '' : "Where the crest sits: at the wearer's right or left")),
    {
        name: 'shorts', size: [48, 48], gap: 'Clothes below the shirt',
        svg: '<path d="M9 8H39L44 38H27L24 24 21 38H4z" stroke="#fff" stroke-width="4" stroke-linejoin="round"/>',
    },
    {
        name: 'socks', size: [48, 48],
        svg: '<path d="M7 5H20V27L12 42 4 38 7 27zM28 5H41V27L33 42 25 38 28 27z" stroke="#fff" stroke-width="4" stroke-linejoin="round"/>',
    },
    {
        name: 'corner', size: [40, 40], pivot: [0.25, 0.75], gap: 'The upper left corner round a chosen piece',
        svg: `<g fill="none" stroke-linecap="round"><path d="M10 30V16a6 6 0 0 1 6-6h14" stroke="${night}" stroke-width="13"/>
            <path d="M10 30V16a6 6 0 0 1 6-6h14" stroke="${sun}" stroke-width="6.5"/></g>`,
    },
];
