// What belongs to the players of the squad: their talents, the armband, and the cans that train them. Talents are named as the
// game names them.
import { dark } from './cards.mjs';
import { box, circle, cut, face, icons, line, pale } from './icons.mjs';
import { look } from './kit.mjs';

const { paper, paperLine, ink, mint } = look.colour, old = name => icons.find(icon => icon.name === name).svg;
const small = (shape, size, x, y) => `<g transform="translate(${x} ${y}) scale(${size / 48})">${shape}</g>`;
const GOAL = line('M5 44V8h38v36', 6);

const talents = {
    Dribbler: old('dribble'),
    PenaltyShooter: GOAL + circle(24, 31, 9),
    Tackler: line('M5 9l17 18', 10) + line('M20 28l14-5', 9) + circle(38, 37, 8),
    FinesseTackler: cut(`<g transform="rotate(12 25 24)">${box(12, 4, 25, 38, 4)}</g>`, line('M6 8l38 32', 15)) + line('M7 9l36 31', 6),
    Speeder: face('M20 8h13l3 15 6 4c3 2 3 5 3 8v4H17z', 3) + line('M3 14h10M6 25h7M3 36h8', 6),
    PossessionSprinter: circle(31, 24, 14) + line('M4 13h10M3 24h8M4 35h10', 6),
    Sprinter: old('bolt'),
    TackleRecovery: line('M24 33V8M11 19L24 7l13 12', 7) + line('M7 43h34', 7),
    SuperShooter: cut(face('M6 24L33 6l9 14-27 17z', 4), circle(17, 35, 14)) + circle(17, 35, 10),
    SharpShooter: circle(24, 24, 15, 5.5) + line('M24 3v10M24 35v10M3 24h10M35 24h10', 5.5) + circle(24, 24, 4),
    MagnusMaster: circle(8, 39, 6.5) + line('M9 27C8 8 26 4 41 15M31 17l11-1-2-11', 5.5) + box(18, 26, 8, 20, 3) + box(29, 26, 8, 20, 3),
    HighEndurance: old('stamina4'),
    FastMetabolism: cut(old('heart'), line('M3 24h11l5-9 8 18 5-9h13', 4.5)),
    SteadyUnderPressure: circle(24, 24, 8) + face('M3 12v24l10-12zM45 12v24L35 24z', 4),
    gkCatcher: old('keeper'),
    gkSpringFeet: face('M24 3l12 13H12z', 3) + line('M15 21l18 6-18 6 18 6-18 6', 4.5),
    gkSideStepper: line('M8 24h32M15 12L4 24l11 12M33 12l11 12-11 12', 6.5),
    gkTornadoCatcher: line('M6 8h36M12 17h28M12 26h20M19 35h13M22 44h4', 6.5),
    gkPenaltySpecialist: GOAL + small(old('keeper'), 30, 9, 16),
};
const BAND = cut(face('M3 13c13 6 29 6 42 0v23c-13 6-29 6-42 0z', 3), line('M29 22.5a7 7 0 1 0 0 7.5', 5));

// On a field of 120 x 156; the game writes how much is in it.
const can = (colour, label = paper) => `<path d="M8 20v114c0 11 23 20 52 20s52-9 52-20V20z" fill="${colour}"/>
    <g fill="none" stroke="${paper}" stroke-width="6" opacity=".4">
        <path d="M8 34c0 11 23 19 52 19s52-8 52-19M8 122c0 11 23 19 52 19s52-8 52-19"/></g>
    <path d="M8 50c0 11 23 19 52 19s52-8 52-19v58c0 11-23 19-52 19s-52-8-52-19z" fill="${label}"/>
    <path d="M8 134c0 11 23 20 52 20s52-9 52-20v-6c0 11-23 19-52 19S8 139 8 128z" fill="${dark(colour)}"/>
    <ellipse cx="60" cy="20" rx="52" ry="18" fill="${paper}"/><ellipse cx="60" cy="20" rx="41" ry="12" fill="${paperLine}"/>
    <ellipse cx="69" cy="22" rx="9" ry="5" fill="none" stroke="${ink}" stroke-width="4"/>`;
const { Bronze, Silver, Gold } = look.pack;

export const squad = [
    ...Object.entries(talents).map(([name, svg], i) => ({ name, size: [48, 48], svg, gap: i ? '' : 'Talents' })),
    { name: 'armband', size: [48, 48], svg: BAND, gap: 'Others' },
    { name: 'filter', size: [48, 48], svg: line('M5 15h38M5 34h38', 5.5) + circle(32, 15, 7) + circle(17, 34, 7) },
    ...[Bronze, Silver, Gold].map((colour, i) => ({ name: `XpCan${i + 1}`, size: [120, 156], svg: can(colour) })),
    // won, with a sign in place of what is written on it; lies on paper
    ...[Bronze, Silver, Gold].flatMap((colour, i) => [
        {
            name: `XpCan${i + 1}_Big`, size: [120, 156],
            svg: `${can(colour, mint)}<path d="M36 88l24-20 24 20M36 110l24-20 24 20" fill="none"
                stroke="${ink}" stroke-width="12" stroke-linecap="round" stroke-linejoin="round"/>`,
        },
        { name: `XpCan${i + 1}_Small`, same: `XpCan${i + 1}_Big` },
    ]),
];
