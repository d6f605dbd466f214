// The parts of club crests, on a stage of 256 x 256. The game tints shapes and patterns; decorations keep their colours.
import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { decorations } from './decorations.mjs';
import { dark } from './cards.mjs';
import { look } from './kit.mjs';
import { draw, inTurn, writePng } from './raster.mjs';

const { ink, paper, sun, coral, lilac } = look.colour;
const STAGE = 256, RIM = 12, LINE = 7, SECOND = 0.3;      // the pale part of a pattern takes its second colour

// SHAPE: the field that a pattern fills. Round it lie a rim in the club's colour and a dark line.
const petals = (n, r) => {
    const at = i => {
        const a = i * 2 * Math.PI / n;
        return `${(128 + r * Math.sin(a)).toFixed(1)} ${(128 - r * Math.cos(a)).toFixed(1)}`;
    };
    const R = (r * Math.sin(Math.PI / n) * 1.15).toFixed(1);
    return `M${at(0)}${Array.from({ length: n }, (_, i) => `A${R} ${R} 0 0 1 ${at(i + 1)}`).join('')}z`;
};
// Profiles and the catalog know parts by their number: new ones go to the end.
const shapes = Object.values({
    disc: 'M24 128A104 104 0 0 1 232 128A104 104 0 0 1 24 128z',
    heater: 'M32 30H224V94C224 154 186 200 128 232C70 200 32 154 32 94z',
    shield: 'M44 28H212V132C212 180 176 208 128 228C80 208 44 180 44 132z',
    hexagon: 'M128 22L220 75V181L128 234 36 181V75z',
    diamond: 'M128 22L226 128 128 234 30 128z',
    square: 'M36 36H220V220H36z',
    peaked: 'M36 42Q84 58 128 26Q172 58 220 42V122C220 178 182 208 128 232C74 208 36 178 36 122z',
    bowed: 'M34 42Q128 12 222 42V118C222 174 184 206 128 230C72 206 34 174 34 118z',
    egg: 'M42 128A86 106 0 0 1 214 128A86 106 0 0 1 42 128z',
    octagon: 'M84 24H172L232 84V172L172 232H84L24 172V84z',
    fang: 'M28 32H228Q214 164 128 234Q42 164 28 32z',
    flower: petals(10, 92),
    castle: 'M36 28H66V58H110V28H146V58H190V28H220V140C220 186 180 212 128 232C76 212 36 186 36 140z',
    clover: 'M76 76A52 52 0 0 1 180 76A52 52 0 0 1 180 180A52 52 0 0 1 76 180A52 52 0 0 1 76 76z',
    pennant: 'M44 28H212V230L128 190 44 230z',
    ticket: 'M62 30H194A30 30 0 0 0 224 60V196A30 30 0 0 0 194 226H62A30 30 0 0 0 32 196V60A30 30 0 0 0 62 30z',
    quarter: 'M40 40H224A184 184 0 0 1 40 224z',
    heart: 'M128 232C46 176 22 138 30 90C38 42 98 28 128 76C158 28 218 42 226 90C234 138 210 176 128 232z',
}).map((d, i) => ({
    name: `shape${i + 1}`, field: `<path d="${d}"/>`,
    body: `<g stroke-linejoin="round"><path d="${d}" fill="${ink}" stroke="${ink}" stroke-width="${2 * (RIM + LINE)}"/>
        <path d="${d}" stroke="#fff" stroke-width="${2 * RIM}"/></g>`,
}));

// PATTERN: the area of the first colour; the second takes the rest. No band may end just inside the edge of a shape, where
// it would leave a splinter. Two equal colours make any of them a plain field.
const many = (n, part) => Array.from({ length: n }, (_, i) => part(i)).join('');
const patterns = Object.values({
    base: 'M0 0H256V168H0z',
    halves: 'M0 0H256V128H0z',
    sides: 'M0 0H128V256H0z',
    slope: 'M0 0H256L0 256z',
    quarters: 'M0 0H128V256H256V128H0z',
    stripes: many(4, i => `M${20 + i * 72} 0h36v256h-36z`),
    hoops: many(3, i => `M0 ${8 + i * 96}H256v48H0z`),
    sash: 'M0 190L190 0H256V66L66 256H0z',
    chevron: 'M0 24L128 112 256 24V100L128 188 0 100z',
    cross: 'M100 0h56V100H256v56H156V256h-56V156H0v-56H100z',
    bars: many(3, i => `M${8 + i * 96} 0h48v256h-48z`),
    arcs: `M0 0H110A110 110 0 0 1 0 110zM150 0h40A190 190 0 0 1 0 190v-40A150 150 0 0 0 150 0z
        M230 0H256V110A230 230 0 0 1 110 256H0V230A230 230 0 0 0 230 0z`,
    checks: many(32, i => `M${i % 4 * 64 + (i >> 2 & 1) * 32} ${(i >> 2) * 32}h32v32h-32z`),
    rays: many(8, i => {
        const a = i * Math.PI / 4, p = t => `${(128 + 260 * Math.sin(t)).toFixed(1)} ${(128 - 260 * Math.cos(t)).toFixed(1)}`;
        return `M128 128L${p(a - 0.196)}L${p(a + 0.196)}z`;
    }),
    saltire: 'M0 0H44L128 84 212 0H256V44L172 128 256 212V256H212L128 172 44 256H0V212L84 128 0 44z',
    spot: 'M128 72a56 56 0 0 1 0 112a56 56 0 0 1 0-112z',
    band: 'M0 0H256V78H0zM0 178H256V256H0z',
    waves: many(3, i => `M0 ${8 + i * 96}q32-28 64 0t64 0 64 0 64 0v48q-32 28-64 0t-64 0-64 0-64 0z`),
    dots: many(25, i => `M${28 + i % 5 * 50} ${12 + (i / 5 | 0) * 50}a16 16 0 0 1 0 32a16 16 0 0 1 0-32z`),
    lozenges: many(20, i => `M${32 + i % 4 * 64} ${(i >> 2) * 64 - 32}l32 32-32 32-32-32z`),
    peak: 'M0 256L128 40 256 256z',
    zigzag: many(3, i => `M0 ${20 + i * 96}${'l32-28 32 28'.repeat(4)}v48${'l-32-28-32 28'.repeat(4)}z`),
    pole: 'M100 0h56v256h-56zM72 0h12v256h-12zM172 0h12v256h-12z',
    teeth: `M256 0H108${many(4, i => `L148 ${32 + i * 64}L108 ${64 + i * 64}`)}H256z`,
}).map((d, i) => ({ name: `pattern${i + 1}`, d }));

// LABEL: a plate for up to four letters. The game tints it.
const plates = {      // width, height, shape; for its icon: places of letters, with their turn
    labelHorizontalA: [200, 60, '<path d="M0 0H200V60H0z"/>', [[64, 30], [100, 30], [136, 30]]],
    labelHorizontalB: [200, 60, '<rect width="200" height="60" rx="30"/>', [[64, 30], [100, 30], [136, 30]]],
    labelHorizontalC: [
        224, 64,
        `<path d="M0 12H44V64H0L14 38zM224 12H180V64H224L210 38z" fill="${look.edge.tint}"/><path d="M24 0H200V52H24z"/>`,
        [[76, 26], [112, 26], [148, 26]],
    ],
    labelSquare: [112, 112, '<rect width="112" height="112" rx="20"/>', [[36, 34], [76, 34], [36, 78], [76, 78]]],
    labelDisc: [128, 128, '<circle cx="64" cy="64" r="64"/>', [[44, 64], [84, 64]]],
    labelTiles: [224, 56, many(4, i => `<rect x="${i * 57}" width="53" height="56" rx="10"/>`), [[26, 28], [83, 28], [140, 28], [197, 28]]],
    labelArch: [224, 96, '<path d="M0 56Q112-56 224 56L204 96Q112 8 20 96z"/>', [[66, 37, -20], [112, 26, 0], [158, 37, 20]]],
    labelBowl: [224, 96, '<path d="M0 40Q112 152 224 40L204 0Q112 88 20 0z"/>', [[66, 59, 20], [112, 70, 0], [158, 59, -20]]],
};
const LETTERS = [
    'M-9 12L0-12 9 12M-5 5H5', 'M-7-12H1A6 6 0 0 1 1 0H-7zM-7 0H2A6 6 0 0 1 2 12H-7z',
    'M9-7A10.5 10.5 0 1 0 9 7', 'M-8-12H-2A11 12 0 0 1-2 12H-8z',
];
const letters = places => places.map(([x, y, turn = 0], i) => `<path d="${LETTERS[i]}" transform="translate(${x} ${y}) rotate(${turn})"
    fill="none" stroke="${ink}" stroke-width="7" stroke-linejoin="round" stroke-linecap="round"/>`).join('');

const DROPS = [2.4, 2, 1.6, 1.2, 0.8, 0.4, 0];      // the edge is the body, drawn again and again on its way down
function decoration([body, details]) {
    const part = ([colour, d], drop, more = '') => `<path d="${d.d ?? d}" fill="${colour}"
        transform="translate(0 ${drop})${d.mirrored ? ' translate(48 0) scale(-1 1)' : ''}"${more}/>`;
    const line = ` stroke="${ink}" stroke-width="5.5" stroke-linejoin="round"`;
    const lines = DROPS.flatMap(drop => body.map(([, d]) => part([ink, d], drop, line)));
    const faces = body.flatMap(([colour, d]) => DROPS.map(drop => part([drop ? dark(colour) : colour, d], drop)));
    return `<g transform="translate(3.6 3) scale(.85)">${[...lines, ...faces, ...details.map(p => part(p, 0))].join('')}</g>`;
}

// The palette of crests and kits. All but the green keep clear of every grass, so that a shirt is seen on any pitch.
const { quality, pack, state, prop, colour, currency } = look;
const palette = [
    colour.night, colour.ink, colour.plumHigh, colour.lilac, pack.Silver, colour.paper,
    look.stadium['metro stadium'].sky[0], colour.sky, prop.foam, pack.Platinum, state.good.textOnPaper, colour.sun,
    quality.MYTHICAL.faceBottom, quality.LEGENDARY.face, colour.coral, dark(colour.coral), state.bad.textOnPaper, state.warn.textOnPaper,
    pack.Bronze, dark(pack.Bronze), quality.MYTHICAL.face, dark(quality.MYTHICAL.face), currency.gem, dark(currency.gem),
];

// Two levels of alpha and nothing between: every pixel belongs to one colour.
function split(pic) {
    for (let i = 0; i < pic.px.length; i += 4) pic.px.set([255, 255, 255, pic.px[i + 3] > 127 ? 255 : Math.round(SECOND * 255)], i);
    return pic;
}

export async function writeEmblems(folder) {
    const jobs = [];
    const add = (file, svg, w, h = w, scale = 1, after = pic => pic) => jobs.push({ file, svg, w, h, scale, after });
    for (const { name, body, field } of shapes) {
        add(`Shapes/${name}`, body, STAGE);
        add(`ShapesMasks/${name}mask`, field, STAGE);
        add(`Icons/${name}`, `${body.replaceAll('#fff', paper)}<g fill="${lilac}">${field}</g>`, STAGE, STAGE, 0.5);
    }
    for (const { name, d } of patterns) {
        add(`Patterns/${name}`, `<path d="${d}"/>`, STAGE, STAGE, 2, split);
        add(`Icons/${name}`, `<clipPath id="c"><rect width="256" height="256" rx="40"/></clipPath>
            <g clip-path="url(#c)"><rect width="256" height="256" fill="${coral}"/><path d="${d}" fill="${sun}"/></g>`, STAGE, STAGE, 0.5);
    }
    Object.values(decorations).forEach((parts, i) => {
        add(`Decorations/decoration${i + 1}`, decoration(parts), 48, 48, 4);
        add(`DecorationsIcons/decoration${i + 1}`, decoration(parts), 48, 48, 2);
    });
    for (const [name, [w, h, svg, places]] of Object.entries(plates)) {
        add(`Labels/${name}`, svg, w, h);
        add(`Icons/${name}`, `<g transform="translate(${128 - w / 2} ${128 - h / 2})" fill="${sun}">
            ${svg.replace(look.edge.tint, dark(sun))}${letters(places)}</g>`, STAGE, STAGE, 0.5);
    }
    // Templates of labels and decorations live beside these folders, so only these are emptied.
    for (const room of ['Config', ...new Set(jobs.map(j => j.file.split('/')[0]))]) {
        rmSync(folder + room, { recursive: true, force: true });
        mkdirSync(folder + room, { recursive: true });
    }
    const colours = Object.fromEntries(palette.map((c, i) => [`color${i}`, c.slice(1).toUpperCase()]));
    writeFileSync(`${folder}Config/colors.json`, `${JSON.stringify(colours, null, 2)}\n`);
    await inTurn(jobs, async ({ file, svg, w, h, scale, after }) => writePng(`${folder}${file}.png`, after(await draw(svg, w, h, scale))));
    const [toys, labels] = [decorations, plates].map(parts => Object.keys(parts).length);
    console.log(`${folder}: ${shapes.length} shapes, ${patterns.length} patterns, ${toys} decorations, ${labels} labels`);
}
