// Has the game photograph the grounds of the career map, and lays out its scene.
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { farGoal } from '../evening/actors.mjs';
import { Studio } from '../evening/studio.mjs';
import { Glb } from '../models/glb.mjs';
import { lookOf } from '../models/grounds.mjs';
import { both, Pen } from '../models/pen.mjs';
import { png } from '../models/png.mjs';
import { draw } from '../models/textures.mjs';
import { bow, DOWN, EDGE, ground, METRE, MORE, WIDE } from './ground.mjs';
import { LENGTH, SECTORS, UNIT } from './plan.mjs';

const content = fileURLToPath(new URL('../../content/', import.meta.url)), [, , program, only] = process.argv;
mkdirSync(content + 'Map/Fixture', { recursive: true });

// Below the side of a ground's slab one sees the ground before. up: from the picture's lower end
const shownAt = (x, up) => Math.round(255 * Math.min(1, Math.max(0, up - bow(x - WIDE / 2) - 4)));

function photograph(sector, i) {
    const { tall, things, soil } = ground(sector, i + 1), glb = new Glb();
    const lit = glb.material('World'), own = glb.material('OwnLight', { unlit: true });
    for (const [name, pen] of [['Things', things], ['Soil', soil]]) glb.node({ name, mesh: glb.mesh(name, pen.pieces(lit, own)) });
    writeFileSync(join(studio.folder, 'content/Models/Sector.glb'), glb.bytes());
    const angle = DOWN * Math.PI / 180, far = 60;
    const [{ w, h, px }] = studio.shoot(`<Scene>
  <Object name="Eye" tag="MainCamera" position="0 ${far * Math.sin(angle)} ${far * Math.cos(angle)}" rotation="${DOWN} 180 0">
    <Camera isOrthographic="true" orthographicSize="${tall / 2 / METRE}" clear="Color" background="#000000" farthest="200"/>
  </Object>
  <Object name="Sun" rotation="48 235 0"><SunLight shadowDistance="36"/></Object>
  <Object name="Things"><MeshRenderer mesh="Models/Sector/Things"/></Object>
  <Object name="Soil"><MeshRenderer mesh="Models/Sector/Soil" castsShadow="false"/></Object>
</Scene>`, { w: WIDE, h: tall }, 1, 3);
    if (!sector.isFirst) for (let x = 0; x < w; x++) for (let y = h - EDGE - MORE; y < h; y++) px[(y * w + x) * 4 + 3] = shownAt(x, h - y);
    writeFileSync(`${content}Map/${sector.place}.png`, png({ w, h, px }));
}

// Behind the two captains: the far goal, from where they stand.
function portray(place) {
    const mesh = (name, more = '') => `<Object name="${name}"><MeshRenderer mesh="${name}"${more}/></Object>`;
    const { sky: [top, glow] } = lookOf(place);
    const [picture] = studio.shoot(`<Scene>
  <Object name="Eye" tag="MainCamera" position="0 3.4 -9" rotation="5.5 180 0">
    <Camera clear="Sky" fieldOfView="31" farthest="160"/>
  </Object>
  <Object name="Sun" rotation="38 238 0"><SunLight shadowDistance="30"/></Object>
  <Object name="Sky"><Sky top="${top}" glow="${glow}"/></Object>
  ${mesh(`Stadiums/${place}/Turf/Grass`, ' castsShadow="false"')}
  ${mesh(`Stadiums/${place}/Around/Boards`)}${mesh(`Stadiums/${place}/Around/FarEnd`)}
  ${farGoal}
</Scene>`, { w: WIDE, h: 560 }, 1, 3);
    writeFileSync(`${content}Map/Fixture/${place}.png`, png(picture));
}

// The cup at the end of each ground, a metre high.
function trophy() {
    const cup = new Pen(), foot = new Pen(), white = '#FFFFFF';
    foot.block(0, 0, 0, .62, .2, .5, white, .5, .4);
    cup.loft([
        [.2, .2, .2, 2], [.26, .1, .1, 2], [.42, .07, .07, 2], [.5, .2, .2, 2], [.72, .36, .36, 2],
        [1.1, .42, .42, 2], [1.12, .42, .42, 2], [1.1, .36, .36, 2], [.8, 0, 0, 2],
    ], white, 20, { step: .08 });
    for (const k of both) for (const [x, y, w, h] of [[.36, .98, .2, .07], [.5, .78, .08, .24], [.32, .64, .24, .07]])
        cup.block(k * x, y, 0, w, h, .09, white);
    const glb = new Glb(), material = glb.material('World');
    for (const [name, pen] of [['Cup', cup], ['Foot', foot]]) glb.node({ name, mesh: glb.mesh(name, pen.pieces(material)) });
    writeFileSync(content + 'Map/Trophy.glb', glb.bytes());
}
// One dot to a length of 28, on a way 25 wide.
const dots = () => writeFileSync(content + 'Map/Dots.png', png(draw(56, 50, (x, y) =>
    [255, 255, 255, Math.round(255 * Math.min(1, Math.max(0, 15 - Math.hypot(x - 27.5, y - 24.5))))])));
// The tear line of a ticket.
const dashes = () => writeFileSync(content + 'Map/Dashes.png', png(draw(702, 5, x => [255, 255, 255, x % 26 < 16 ? 255 : 0])));

// What lies over locked grounds: their common edge, and the rest in one piece.
function dusk() {
    const tall = EDGE + MORE;
    writeFileSync(content + 'Map/Edge.png', png(draw(WIDE, tall, (x, y) => [255, 255, 255, shownAt(x, tall - y)])));
    writeFileSync(content + 'Map/Edge.sheet.xml', `<Sheet pixelsPerUnit="${UNIT}">
  <Sprite name="Edge" rect="0 0 ${WIDE} ${tall}" pivot="0.5 ${EDGE / tall}"/>
  <Sprite name="Plain" rect="350 0 ${UNIT / 5} ${UNIT / 5}" pivot="0.5 0"/>
</Sheet>
`);
}

// What moves on an open ground: sparks over fire, glints on water, stars.
const across = s => ({ x: 0, y: s.crossing + 20 }), peak = up => s => ({ x: s.landmark.x, y: s.landmark.y + up });
const LIFE = {
    Riverside: [across,
        'rate="3" lifetime="0.8 1.4" speed="0 0" size="0.1 0.18" boxSize="15 1 0" colors="paper"'],
    Olympic: [peak(95),
        'rate="4" lifetime="0.8 1.3" speed="0.5 1.2" size="0.1 0.2" boxSize="0.4 0.2 0" gravity="-2" colors="sun, coral"'],
    GalacticOval: [s => ({ x: 0, y: s.length / 2 }),
        'rate="6" lifetime="1.2 2" speed="0 0" size="0.1 0.22" boxSize="15 14 0" colors="paper, #F5C6F0"'],
    Volcano: [peak(130),
        'rate="7" lifetime="1 1.8" speed="0.6 1.6" size="0.14 0.28" boxSize="0.8 0.2 0" gravity="-2" colors="sun, coral, #FF9A3D"'],
    Inferno: [across,
        'rate="8" lifetime="1.2 2.2" speed="0.3 0.9" size="0.12 0.24" boxSize="15 0.6 0" gravity="-1.5" colors="sun, coral, #FF9A3D"'],
};
function life(s, order) {
    if (!LIFE[s.place]) return '';
    const [place, fields] = LIFE[s.place], { x, y } = place(s);
    return ` life.position="${x / UNIT} ${y / UNIT} -0.3" sparks.sortingOrder="${order}" ${fields.replace(/(\w+)=/g, 'sparks.$1=')}`;
}

// Cup signs stand clear of the first match, and of the barrier below it. Where that one lies in the middle, long names take two lines.
const sign = ({ nodes: [first], sign: { x, y } }) => Math.abs(first.x) < 60
    ? `sign.at="${first.x + Math.sign(x) * 170} 118" wide.preferredWidth="150" name.overflow="Wrap"` : `sign.at="${Math.sign(x) * 124} ${y}"`;

const at = ({ x, y }) => `at="${x} ${y}"`;
function cup(s, i) {
    const fields = [
        `name="${s.place}" position="0 ${s.begin / UNIT} 0"`,
        `ground.sprite="Map/${s.place}/Ground" ground.sortingOrder="${2 * i}"`,
        `edge.sortingOrder="${2 * i + 1}" plain.sortingOrder="${2 * i + 1}"`,
        `rest.position="0 ${MORE / UNIT} 0" rest.scale="${5 * WIDE / UNIT} ${5 * s.length / UNIT} 1"`,
        `place.position="${s.trophy.x / UNIT} ${s.trophy.y / UNIT} -1" place.scale="1.7"`,
        sign(s) + life(s, 40),
    ];
    const matches = s.nodes.map(n => `template="Map/Match" name="Match${n.index}"${n.index === 1 ? ' id="first"' : ''} ${at(n)}`);
    const games = s.games.map(g => `template="Map/Minigame" name="Game${g.from.index}" ${at(g)}`);
    return `      <Use template="Map/Sector" ${fields.join(' ')}>
${[...matches, ...games].map(one => `        <Use ${one}/>\n`).join('')}      </Use>
`;
}

function scene() {
    const high = LENGTH / UNIT, half = 1334 / 2 / UNIT;
    const about = 'The career map, laid out by art/map: the matches of all cups from bottom to top, '
        + `${UNIT} canvas units to one of the scene's.`;
    const ways = 'lineMaterial="Map/Way" completeLineMaterial="Map/WayGone"';
    const view = `isOrthographic="true" orthographicSize="${half}" background="plum" drawsShadows="false"`;
    writeFileSync(content + 'Scenes/NodesMap.xml', `<!-- ${about} -->
<Scene>
  <Object name="CareerMap">
    <MapViewManager mapView="@map" ${ways} shdGreyscale="Map/Ground" lockedColor="plumUp 0.6"/>
    <ScrollMap id="scroll" bottomLimitY="${half}" topLimit="${high - half}"/>
    <MapView id="map" scrollMap="@scroll" pin="@pin" arrow="@arrow" canvasBlocker="@blocker" buttonTutorial="@first"/>
    <Object name="Main Camera" tag="MainCamera"><Camera ${view}/>
      <Use template="Map/Blocker" id="blocker" position="0 0 5" active="false"/>
    </Object>
    <Object name="Sun" rotation="40 30 0"><SunLight rimStrength="0.1"/></Object>
    <Object name="Grounds">
      <LateChoice turn="2"/>
${SECTORS.map(cup).join('')}    </Object>
    <Use template="Map/Pin" id="pin"/>
    <Use template="Map/Arrow" id="arrow" active="false"/>
  </Object>
</Scene>
`);
    for (const s of SECTORS) {
        const low = s.isFirst ? 0 : EDGE, tall = low + s.length + MORE;
        const sprite = `<Sprite name="Ground" rect="0 0 ${WIDE} ${tall}" pivot="0.5 ${low / tall}"/>`;
        writeFileSync(`${content}Map/${s.place}.sheet.xml`, `<Sheet pixelsPerUnit="${UNIT}">${sprite}</Sheet>\n`);
    }
}

trophy();
dots();
dashes();
dusk();
scene();
const studio = new Studio(program);
SECTORS.forEach((sector, i) => {
    if (only && only !== sector.place) return;
    photograph(sector, i);
    portray(sector.place);
});
studio.close();
