// Icons on a field of 48 x 48. White ones are tinted by the game; the others keep their colours.
import { look } from './kit.mjs';

const { paper, ink, mint, night } = look.colour, { coin, gem, drink } = look.currency, { warn, bad } = look.state;
export const face = (d, soft = 0) =>
    `<path d="${d}"${soft ? ` stroke="currentColor" stroke-width="${soft}" stroke-linejoin="round"` : ''}/>`;
export const line = (d, width = 7) =>
    `<path d="${d}" fill="none" stroke="currentColor" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;
export const circle = (x, y, r, width) =>
    `<circle cx="${x}" cy="${y}" r="${r}"${width ? ` fill="none" stroke="currentColor" stroke-width="${width}"` : ''}/>`;
export const box = (x, y, w, h, r = 3) => `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}"/>`;
export const pale = shape => `<g opacity=".55">${shape}</g>`;
export const turned = (shape, angle) => `<g transform="rotate(${angle} 24 24)">${shape}</g>`;
export const cut = (shape, hole) =>
    `<mask id="cut"><rect width="48" height="48"/><g fill="#000" color="#000">${hole}</g></mask><g mask="url(#cut)">${shape}</g>`;
const struck = shape => cut(shape, line('M8 6L42 40', 16)) + line('M8 8L40 40', 6);

const ARROW = line('M8 24h31M26 11l13 13-13 13');
const SPEAKER = face('M4 17h9L24 7v34L13 31H4z', 3), NOTE = line('M18 36V9l21-4v27', 5.5) + circle(13, 36, 7) + circle(34, 32, 7);
const SHIELD = 'M24 3l18 6v14c0 11-7 18-18 22C13 41 6 34 6 23V9z';
const CLOUD = 'M12 39a10 10 0 0 1-1-20 13 13 0 0 1 24-2 11 11 0 0 1 0 22z';
const CARD = fill =>
    `<rect x="13" y="5" width="24" height="36" rx="4" transform="rotate(12 25 23)" fill="${fill}" stroke="${ink}" stroke-width="4"/>`;
const HAND = y => `<path d="M18 ${y}a4.5 4.5 0 0 1 9 0v12l10 2.5c3 .8 4.5 3 4 6l-1.5 8c-.6 3-2.5 5-5.5 5H21c-2.5 0-4-1-5.5-3
    L8 ${y + 23}c-2-3 2-6.5 5-4l5 4z" fill="${paper}" stroke="${night}" stroke-width="4" stroke-linejoin="round"/>`;
const battery = n => cut(box(3, 12, 37, 24, 7), box(7.5, 16.5, 28, 15, 3)) + box(42, 19, 4, 10, 2)
    + [0, 1, 2, 3].slice(0, n).map(i => box(10 + i * 6, 19, 5, 10, 1)).join('');

const shapes = {
    // currencies
    coin: `<circle cx="24" cy="26" r="20" fill="#CC7D25"/><circle cx="24" cy="22" r="20" fill="${coin}"/>
        <circle cx="24" cy="22" r="14" fill="#FFE08A"/><path d="M24 13l8.6 6.2-3.3 10.1H18.7l-3.3-10.1z" fill="#CC7D25"/>`,
    gem: `<path d="M13 5h22l11 14-22 25L2 19z" fill="${gem}"/><path d="M13 5h22l-4 14H17z" fill="#FFD3F5"/>
        <path d="M2 19h15l7 25z" fill="#C44AB0"/><path d="M46 19H31l-7 25z" fill="#DC62C6"/>`,
    drink: `<path d="M15 3h18v5H15z" fill="${paper}"/><rect x="10" y="7" width="28" height="38" rx="7" fill="${drink}"/>
        <path d="M10 34h28v4a7 7 0 0 1-7 7H17a7 7 0 0 1-7-7z" fill="#3F71B8"/><path d="M27 12L16 28h7l-3 11 12-16h-7z" fill="${paper}"/>`,
    xp: `<path d="M24 5l19 8v13c0 9-8 16-19 20C13 42 5 35 5 26V13z" fill="#3F886F"/>
        <path d="M24 1l19 8v13c0 9-8 16-19 20C13 38 5 31 5 22V9z" fill="${mint}"/>
        <path d="M14 21l10-9 10 9M14 32l10-9 10 9" fill="none" stroke="${paper}"
            stroke-width="6" stroke-linecap="round" stroke-linejoin="round"/>`,

    // ways and signs
    back: line('M29 9L14 24l15 15'),
    next: line('M19 9l15 15-15 15'),
    up: line('M9 30l15-15 15 15'),
    down: line('M9 18l15 15 15-15'),
    arrowLeft: turned(ARROW, 180),
    arrowRight: ARROW,
    arrowUp: turned(ARROW, -90),
    arrowDown: turned(ARROW, 90),
    close: line('M12 12l24 24M36 12L12 36'),
    plus: line('M24 10v28M10 24h28'),
    minus: line('M10 24h28'),
    check: line('M9 25l10 11 20-23'),
    menu: line('M9 13h30M9 24h30M9 35h30'),
    pause: box(10, 8, 10, 32) + box(28, 8, 10, 32),
    play: face('M13 7.5c0-3 3-4.6 5.5-3L41 20.5c2.5 1.6 2.5 5.4 0 7L18.5 43.5c-2.5 1.6-5.5 0-5.5-3z'),
    skip: face('M6 9l15 15L6 39zM22 9l15 15-15 15z', 4) + box(38, 7, 6, 34),
    rewind: face('M22 12v24L6 24zM41 12v24L25 24z', 5),
    toStart: box(4, 9, 7, 30) + face('M26 12v24L13 24zM43 12v24L30 24z', 4),
    toEnd: face('M5 12v24l13-12zM22 12v24l13-12z', 4) + box(37, 9, 7, 30),
    stepBack: face('M27 12v24L9 24z', 5) + box(33, 9, 7, 30),
    stepOn: box(8, 9, 7, 30) + face('M21 12v24l18-12z', 5),
    video: cut(box(3, 8, 42, 32, 8), face('M19 16l13 8-13 8z', 3)),
    settings: line('M6 15h36M6 33h36') + circle(31, 15, 8) + circle(17, 33, 8),
    info: circle(24, 9, 5.5) + box(19, 18, 10, 26, 4),
    help: line('M14 15a10 10 0 1 1 14.5 9C25 26 24 27.5 24 31') + circle(24, 41, 4.5),
    warning: cut(face('M24 6l19 34H5z', 6), line('M24 18v9', 5) + circle(24, 35, 3)),
    swap: line('M8 17h28M29 8l9 9-9 9', 6) + `<g opacity=".6">${line('M40 33H12M19 42l-9-9 9-9', 6)}</g>`,
    retry: line('M38 16A17 17 0 1 0 41 27', 6.5) + face('M42 5v15H27z', 3),
    home: face('M24 6l20 18h-6v18H28V30h-8v12H10V24H4z', 3),
    exit: line('M21 7H9v34h12', 6.5) + line('M20 24h21M32 14l10 10-10 10', 6.5),
    search: circle(20, 20, 13.5, 7) + line('M31 31l11 11', 8),
    trash: face('M9 17h30l-3 27H12z', 3) + line('M7 10h34', 6) + line('M19 6h10', 6),
    lock: box(7, 21, 34, 24, 6) + '<path d="M14 21v-6a10 10 0 0 1 20 0v6" fill="none" stroke="currentColor" stroke-width="7"/>',
    lockOpen: box(7, 21, 34, 24, 6) + line('M14 21v-6a10 10 0 0 1 18.5-5.2', 6.5),
    link: line('M25 10H10v28h28V24', 6.5) + line('M31 7h11v11M41 8L24 25', 6.5),
    bell: face('M8 36c5-5 4-9 4-16a12 12 0 0 1 24 0c0 7-1 11 4 16z', 3) + face('M18 41h12a6 6 0 0 1-12 0z'),
    calendar: cut(box(5, 8, 38, 36, 7), box(10, 19, 28, 20, 3)) + line('M15 5v7M33 5v7', 6) + box(15, 24, 8, 10, 2),
    clock: circle(24, 24, 18.5, 7) + line('M24 14v11l7 4', 5.5),
    list: line('M22 12h20M22 24h20M22 36h20', 6) + line('M5 12l4 4 6-8M5 24l4 4 6-8M5 36l4 4 6-8', 4.5),
    chart: box(6, 26, 10, 18) + box(19, 15, 10, 29) + box(32, 5, 10, 39),

    // device and sound
    sound: SPEAKER + line('M31 17a10 10 0 0 1 0 14M37 10a20 20 0 0 1 0 28', 5.5),
    soundOff: SPEAKER + line('M32 18l12 12M44 18L32 30', 5.5),
    music: NOTE,
    musicOff: struck(NOTE),
    cloud: face(CLOUD),
    offline: struck(face(CLOUD)),
    phone: cut(box(11, 2, 26, 44, 7), box(15.5, 8, 17, 27, 2) + circle(24, 40.5, 2.2)),
    globe: circle(24, 24, 19, 5.5)
        + '<ellipse cx="24" cy="24" rx="8.5" ry="19" fill="none" stroke="currentColor" stroke-width="4.5"/>' + line('M6 24h36', 4.5),
    gamepad: cut(
        face('M14 12h20c8 0 12 8 12 17 0 10-8 12-13 4H15C10 41 2 39 2 29c0-9 4-17 12-17z'),
        line('M15 18v9M10.5 22.5h9', 4) + circle(32, 19.5, 2.8) + circle(36.5, 25.5, 2.8),
    ),

    // places
    shirt: face('M16 5c2 5 14 5 16 0l14 8-5 13-6-2v20H13V24l-6 2-5-13z', 2),
    cards: pale('<rect x="6" y="12" width="22" height="31" rx="4" transform="rotate(-9 17 27)"/>')
        + '<rect x="18" y="6" width="25" height="35" rx="4" transform="rotate(7 30 23)"/>',
    pack: face('M8 4l4 4 4-4 4 4 4-4 4 4 4-4 4 4 4-4v8H8z') + box(8, 15, 32, 29, 4),
    map: line('M12 43V6') + face('M15 6l28 12-28 12z', 3),
    cart: face('M9 16h30l4 24a4 4 0 0 1-4 5H9a4 4 0 0 1-4-5z')
        + '<path d="M16 20v-7a8 8 0 0 1 16 0v7" fill="none" stroke="currentColor" stroke-width="6"/>',
    trophy: face('M12 5h24v13c0 8-5 13-12 13S12 26 12 18z')
        + '<path d="M12 9H5c0 9 3 13 9 14M36 9h7c0 9-3 13-9 14" fill="none" stroke="currentColor" stroke-width="5"/>'
        + face('M20 29h8v7h7v8H13v-8h7z'),
    star: face('M24 3l6.5 13.8 15 2-11 10.5 2.8 15L24 37l-13.3 7.3 2.8-15-11-10.5 15-2z', 3),
    medal: face('M10 3h11l6 15-8 4zM38 3H27l-6 15 8 4z')
        + cut(circle(24, 31, 15), face('M24 22.5l2.7 5.4 6 .9-4.3 4.2 1 5.9-5.4-2.8-5.4 2.8 1-5.9-4.3-4.2 6-.9z')),
    gift: box(5, 14, 38, 11) + face('M8 28h13v17H12a4 4 0 0 1-4-4zM27 28h13v13a4 4 0 0 1-4 4h-9z')
        + `<path d="M24 13C10 14 10 3 17 3s7 10 7 10 0-10 7-10 7 11-7 10z"
            fill="none" stroke="currentColor" stroke-width="5" stroke-linejoin="round"/>`,
    crown: face('M5 13l10 9 9-15 9 15 10-9-4 23H9z', 4) + box(8, 39, 32, 6, 2),
    people: pale(circle(34, 15, 7) + face('M28 26h8c6 0 10 5 10 14H30z')) + circle(17, 14, 9) + face('M2 43c0-11 5-17 15-17s15 6 15 17z'),
    heart: face('M24 44C8 32 2 24 4 15 6 6 18 3 24 13 30 3 42 6 44 15c2 9-4 17-20 29z'),

    // players
    keeper: face('M10 22a4 4 0 0 1 7-2V9a4 4 0 0 1 7.5-1.5A4 4 0 0 1 32 9v2a4 4 0 0 1 7 2.5V31c0 4-2 6-3 8H18C13 33 10 27 10 22z')
        + box(16, 41, 22, 5, 2),
    defender: face(SHIELD),
    midfielder: face('M24 2l21 22-21 22L3 24z'),
    forward: face('M24 4l21 37H3z', 3),
    tired: line('M6 22h17L6 41h17M29 6h13L29 20h13', 6.5),
    injured: face('M17 5h14v12h12v14H31v12H17V31H5V17h12z', 3),
    suspended: CARD(bad.face),
    warned: CARD(warn.face),
    workingOut: box(3, 16, 7, 16) + box(9, 9, 9, 30) + box(30, 9, 9, 30) + box(38, 16, 7, 16) + box(16, 20, 16, 8, 0),
    stamina0: battery(0),
    stamina1: battery(1),
    stamina2: battery(2),
    stamina3: battery(3),
    stamina4: battery(4),

    // on the pitch
    ball: cut(circle(24, 24, 21), face(`M24 14l9.5 7-3.6 11H18.1l-3.6-11zM24 3l6 5-6 4-6-4z
        M45 21l-4 7-5-5 2-7zM3 21l4 7 5-5-2-7zM13 41l-1-7 7 1 2 8zM35 41l1-7-7 1-2 8z`)),
    target: circle(24, 24, 18, 7) + circle(24, 24, 7),
    pass: circle(11, 35, 8) + line('M21 27L38 10M24 9h15v15'),
    lob: circle(10, 37, 7) + line('M10 24C12 8 32 4 38 22M27 21l12 4 4-12', 6.5),
    bolt: face('M29 2L8 27h13l-4 19 22-27H25z', 2),
    whistle: cut(box(2, 14, 30, 12, 3) + circle(31, 29, 15), circle(31, 29, 5.5) + box(17, 8, 5, 11, 0)) + line('M34 8l2-5M41 11l3-4', 4),
    tackle: face('M7 8h13l3 16 17 5c4 1 5 4 5 8v3H7z', 3) + box(6, 42, 8, 5, 0) + box(21, 42, 8, 5, 0) + box(36, 42, 8, 5, 0),
    dribble: circle(38, 37, 7) + line('M7 8c22-6 24 8 12 13S8 38 25 38', 6.5),
    goal: line('M5 42V9h38v33', 6) + line('M14 12v26M24 12v26M34 12v26M8 19h32M8 29h32', 2.5),
    flame: cut(
        face('M25 2c3 10 15 14 15 27a16 16 0 0 1-32 0c0-7 4-11 7-16 1 4 3 5 5 6 0-7 2-12 5-17z'),
        face('M24 41a7 7 0 0 1-7-7c0-5 5-7 7-12 2 5 7 7 7 12a7 7 0 0 1-7 7z'),
    ),

    // editors
    colour: cut(face('M24 3c8 11 15 18 15 27a15 15 0 0 1-30 0C9 21 16 14 24 3z'), line('M16 30a8 8 0 0 0 7 8', 4)),
    pencil: face('M31 5l12 12-6 6-12-12zM22 14l12 12-16 16-14 2 2-14z', 2),
    bigger: line('M28 7h13v13M20 41H7V28M40 8L28 20M8 40l12-12', 6.5),
    smaller: line('M41 20H28V7M7 28h13v13M29 19L41 7M19 29L7 41', 6.5),
    turn: line('M10 16A17 17 0 1 1 7 27', 6.5) + face('M6 5v15h15z', 3),
    letters: line('M4 39L15 9l11 30M8 29h14', 6) + circle(36, 32, 6.5, 5.5) + line('M43.5 25v14', 5.5),
    flip: face('M20 9v30H4z', 3) + pale(face('M28 9v30h16z', 3)),
    centre: circle(24, 24, 7) + line('M24 4v6M24 38v6M4 24h6M38 24h6'),
    layerUp: pale(line('M6 32l18 10 18-10', 6)) + face('M24 5l20 12-20 12L4 17z', 3),
    layerDown: pale(line('M6 16L24 6l18 10', 6)) + face('M24 19l20 12-20 12L4 31z', 3),
    crest: pale(face(SHIELD)) + face('M24 3v42C13 41 6 34 6 23V9z'),
    outline: `<path d="${SHIELD}" fill="none" stroke="currentColor" stroke-width="6" stroke-linejoin="round"
        transform="translate(3 3) scale(.875)"/>`,
    pattern: cut(box(5, 5, 38, 38, 8), line('M-2 32L32-2M8 50L50 8', 8)),
    label: face('M3 14h8v20H3l5-10zM45 14h-8v20h8l-5-10z', 2) + cut(box(9, 9, 30, 26, 3), line('M18 18h12M24 18v11', 4.5)),

    // tutorials
    hand: HAND(8),
    handTap: ['night', 'sun'].map((c, i) => `<path d="M10.5 17a12 12 0 0 1 24 0" fill="none"
        stroke="${look.colour[c]}" stroke-width="${9 - 4 * i}" stroke-linecap="round"/>`).join('')
        + `<g transform="translate(3 7) scale(.86)">${HAND(11)}</g>`,
};
const BIG = ['star', 'ball', 'trophy', 'coin', 'gem', 'drink', 'gift', 'lock'];     // also shown larger than 96

export const icons = [
    ...Object.entries(shapes).map(([name, svg]) => ({ name, size: [48, 48], svg })),
    ...BIG.map((name, i) => ({
        name: `${name}Big`, size: [48, 48], scale: 5, svg: shapes[name], gap: i ? '' : 'The same for large use, up to 120',
    })),
    { name: 'decoration', same: 'star', gap: 'Second names' }, { name: 'shoot', same: 'target' },
    { name: 'sprint', same: 'bolt' }, { name: 'language', same: 'globe' }, { name: 'name', same: 'pencil' },
    { name: 'CoinIcon', same: 'coin' }, { name: 'GemIcon', same: 'gem' }, { name: 'giftIcon', same: 'giftBig' },
    { name: 'CoinsPack_02', same: 'coinBig', gap: 'Prizes' }, { name: 'GemsPack_02', same: 'gemBig' },
    ...['XpBoost', 'XPBoost', 'XPBoost_Big'].map(name => ({ name, same: 'drinkBig' })),
    ...['Common', 'Rare', 'Epic', 'Legendary'].map(quality => ({ name: `${quality}CardIcon`, same: 'cards' })),
    { name: 'penalties', same: 'goal', gap: 'Kinds of events' }, { name: 'targets', same: 'target' }, { name: 'matches', same: 'ball' },
    { name: 'KickToTargetIcon', same: 'target', gap: 'Kinds of mini-games' }, { name: 'KickBallsIcon', same: 'pass' },
];
