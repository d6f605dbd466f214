// Player cards, portraits and packs: coloured, one picture for each quality or type.
import { icons } from './icons.mjs';
import { look } from './kit.mjs';

const { paper, paperLine, ink, lilac, plumHigh, plumUp } = look.colour, WHITE = '#fff', TINT = look.edge.tint;
const hex = colour => [1, 3, 5].map(i => parseInt(colour.slice(i, i + 2), 16));
export const dark = colour => `#${hex(colour).map((v, i) => Math.round(v * hex(TINT)[i] / 255).toString(16).padStart(2, '0')).join('')}`;
const icon = (name, x, y, size) =>
    `<g transform="translate(${x} ${y}) scale(${size / 48})" fill="${ink}" color="${ink}">${icons.find(i => i.name === name).svg}</g>`;
const rings = (first, step, width, colour = WHITE) =>
    `<g fill="none" stroke="${colour}" stroke-width="${width}">${[0, 1, 2, 3].map(i => `<circle r="${first + i * step}"/>`).join('')}</g>`;

// On a field of 216 x 220: a quality can be told by its pattern alone.
const patterns = {
    COMMON: '',
    RARE: '<path d="M0 190L216 20v70L0 260z"/>',
    EPIC: '<path d="M3 0h30v220H3zM63 0h30v220H63zM123 0h30v220h-30zM183 0h30v220h-30z"/>',
    LEGENDARY: '<path d="M108 0h108v110H108zM0 110h108v110H0z"/>',
    MYTHICAL: rings(124, 56, 28),
};
const qualities = Object.entries(look.quality);
const fade = (face, faceBottom) =>
    `<linearGradient id="g" x2="0" y2="1"><stop stop-color="${face}"/><stop offset="1" stop-color="${faceBottom}"/></linearGradient>`;
const ground = (name, { face, faceBottom }, w, h) => `${faceBottom ? fade(face, faceBottom) : ''}
    <svg width="${w}" height="${h}" viewBox="0 0 216 220" preserveAspectRatio="none">
        <rect width="216" height="220" fill="${faceBottom ? 'url(#g)' : face}"/><g opacity="${look.card.patternAlpha}">${patterns[name]}</g>
    </svg>`;
const pips = (n, colour, x, y, height) => `<g transform="translate(${x} ${y}) scale(${height / 12})">${[0, 1, 2, 3, 4].map(i =>
    `<path d="M${i * 16 + 1} 11V1a10 10 0 0 1 10 10z" fill="${i < n ? colour : paperLine}"/>`).join('')}</g>`;

// A block with pictures on its face.
function body({ width: w, height: h }, r, colour, inside) {
    const low = h - look.card.edge;
    return `<path d="M0 ${h / 2}H${w}V${h - r}A${r} ${r} 0 0 1 ${w - r} ${h}H${r}A${r} ${r} 0 0 1 0 ${h - r}z" fill="${colour}"/>
        <clipPath id="face"><rect width="${w}" height="${low}" rx="${r}"/></clipPath><g clip-path="url(#face)">${inside(low)}</g>`;
}
const sizes = ['L', 'M', 'S'].map(size => ({ size, ...look.card[size], r: 20 * look.card[size].width / look.card.L.width }));

const fronts = sizes.flatMap(card => qualities.map(([name, quality], i) => {
    const { size, width: w, height: h, r } = card, band = Math.round(h * (1 - look.card.nameBand)), colour = dark(quality.face);
    const marks = {
        L: () => pips(quality.pips, colour, 14, band + 52, 18),
        M: () => pips(quality.pips, colour, 33, band + 36, 14),
        S: () => '',
    }[size]();
    return {
        name: `${size}_${name}`, size: [w, h],
        gap: i ? '' : `Cards ${size}: ground, name band and pips. The bust ends at the band, ${band} from the top.`,
        svg: body(card, r, colour, low => `${ground(name, quality, w, band)}
            <rect y="${band}" width="${w}" height="${low - band}" fill="${paper}"/>${marks}`),
    };
}));
const backs = sizes.map(card => ({
    name: `${card.size}_BACK`, size: [card.width, card.height],
    svg: body(card, card.r, plumUp, low => `<rect width="${card.width}" height="${low}" fill="${plumHigh}"/>
        <g transform="scale(${card.width / 216})"><g opacity=".35">${rings(130, 50, 20, lilac)}</g><circle r="88" fill="${lilac}"/></g>`),
}));

// A quarter disc for the lower right of a bust; 92 wide on L, 71 on M, 50 on S.
const conditions = Object.entries(look.condition).map(([name, colour], i) => ({
    name, size: [92, 92], pivot: [1, 0], gap: i ? '' : 'Why a player cannot play',
    svg: `<path d="M0 92A92 92 0 0 1 92 0V92z" fill="${paper}"/><path d="M6 92A86 86 0 0 1 92 6V92z" fill="${colour}"/>
        ${icon(name, 33, 33, 46)}`,
}));

const portraits = qualities.map(([name, quality], i) => ({
    name: `portrait_${name}`, size: [104, 104], gap: i ? '' : 'Grounds of single portraits',
    svg: `<clipPath id="p"><rect width="104" height="104" rx="16"/></clipPath>
        <g clip-path="url(#p)">${ground(name, quality, 104, 104)}</g>`,
}));

// The top left quarter of the team's pitch, without its circle, which stays round in any width: turn it over for the others.
const pitch = {
    name: 'pitchLines', size: [351, 316], pivot: [0, 1], gap: 'Team screen',
    svg: '<path d="M351 14H14V316H351M181 14v96h170M14 42a28 28 0 0 0 28-28" fill="none" stroke="#fff" stroke-width="5"/>',
};

export const cards = [...fronts, ...backs.map((b, i) => ({ ...b, gap: i ? '' : 'Backs' })), ...conditions, ...portraits, pitch];

// PACK: a foil pouch with crimped ends; the game writes the number of cards into the corner.
const teeth = [...Array(10).keys()];
const top = teeth.map(i => `L${i * 12 + 6} 0L${i * 12 + 12} 7`).join('');
const low = teeth.map(i => `L${114 - i * 12} 160L${108 - i * 12} 153`).join('');
const outline = `<path d="M0 7${top}V153${low}z"/>`;
const pouch = (colour, sign = icon('shirt', 50, 70, 60)) => `<clipPath id="foil">${outline}</clipPath><g clip-path="url(#foil)">
    <rect width="120" height="160" fill="${colour}"/>
    <g transform="translate(0 20)"><g opacity=".35">${rings(78, 26, 13, paper)}</g><circle r="56" fill="${paper}"/></g>
    <path d="M0 0H120V20H0zM0 140H120V160H0z" fill="${colour}"/>
    <path d="M0 0H120V20H0zM0 140H120V160H0z" fill="${ink}" opacity=".25"/>${sign}</g>`;
// Torn open: the strip that flies off, 32 high, and the rest
const TEAR = 'L0 24L10 20L20 25L31 19L42 24L54 20L64 26L76 20L87 25L98 20L109 24L120 21';
const torn = (colour, from) =>   // the lower part reaches a little below the other: no gap shows before they part
    `<clipPath id="torn"><path d="M0 ${from}${TEAR}L120 ${from}z" transform="translate(0 ${from ? -.8 : 0})"/></clipPath>
    <g clip-path="url(#torn)">${pouch(colour)}</g>`;
export const tornPacks = Object.entries(look.pack).map(([name, colour]) => ({ name, top: torn(colour, 0), bottom: torn(colour, 160) }));

// The ground of a card that is no player
const thing = {
    name: 'L_OTHER', size: [216, 304], gap: 'What is no player',
    svg: body(look.card.L, 20, plumUp, low => `<rect width="216" height="${low}" fill="${plumHigh}"/>
        <g opacity=".25">${rings(130, 50, 20, lilac)}</g><rect y="219" width="216" height="${low - 219}" fill="${paper}"/>`),
};

export const packs = Object.entries(look.pack).flatMap(([name, colour]) => [
    { name, size: [120, 160], svg: pouch(colour) },
    ...[`${name}Pack`, `${name}_Big`, `${name}_Small`].map(second => ({ name: second, same: name })),
]).concat(
    { name: 'Mystery', size: [120, 160], svg: pouch(lilac, icon('help', 46, 66, 64)) }, { name: 'Mystery_Small', same: 'Mystery' }, thing);
