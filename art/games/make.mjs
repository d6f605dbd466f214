// Takes the pictures of the mini-games' grounds with the game itself.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { farGoal } from '../evening/actors.mjs';
import { Studio } from '../evening/studio.mjs';
import { lookOf } from '../models/grounds.mjs';
import { png } from '../models/png.mjs';

const content = fileURLToPath(new URL('../../content/', import.meta.url)), studio = new Studio(process.argv[2]);
const LOCATIONS = [
    'Backyard', 'Suburbs', 'Riverside', 'Prison', 'MetroStadium', 'Olympic', 'CityClub', 'GalacticOval', 'Volcano', 'Inferno',
];
mkdirSync(content + 'Icons/MiniGames', { recursive: true });

const thing = (mesh, [x, y, z], more = '') => `<Object position="${x} ${y} ${z}" ${more}><MeshRenderer mesh="${mesh}"/></Object>`;
const ball = (x, z, size = .6) => thing('Models/Balls/Ball01', [x, size / 2, z], `rotation="20 40 0" scale="${size}"`);
const cannon = (x, z, turn) => `<Object position="${x} 0 ${z}" rotation="0 ${turn} 0" scale="0.86">
    ${thing('MiniGames/Cannon/Wheels', [0, 0, 0])}
    <Object position="0 0.95 -0.9" rotation="80 0 0">
      ${thing('MiniGames/Cannon/Belly', [0, 0, 0])}${thing('MiniGames/Cannon/Mouth', [0, 0, 0])}
    </Object></Object>`;
// The card of whoever plays covers the middle.
const GAMES = {
    0: [
        thing('MiniGames/Targets/Big', [2.7, 1.3, -29.4]), thing('MiniGames/Targets/Small', [-2.3, 2.3, -29.4]),
        thing('MiniGames/Targets/Medium', [-3, .8, -29.4]), ball(1.6, -21.2), ball(-1.7, -21.6),
    ],
    3: [cannon(2.15, -23.2, -24), cannon(-2.15, -23.2, 24), ball(1.55, -20.9), ball(-1.7, -21.1)],
};

for (const { Image, LocationId, MiniGameType } of JSON.parse(readFileSync(content + 'Catalog/miniGames.json'))) {
    const place = LOCATIONS[LocationId], [top, glow] = lookOf(place).sky;
    const [{ w, h, px }] = studio.shoot(`<Scene>
  <Object name="Eye" tag="MainCamera" position="0 3 -13.6" rotation="15.2 180 0">
    <Camera clear="Sky" fieldOfView="36.3" farthest="160"/>
  </Object>
  <Object name="Sun" rotation="38 238 0"><SunLight shadowDistance="16"/></Object>
  <Object name="Sky"><Sky top="${top}" glow="${glow}"/></Object>
  <Object name="Grass"><MeshRenderer mesh="Stadiums/${place}/Turf/Grass" castsShadow="false"/></Object>
  ${thing(`Stadiums/${place}/Around/Boards`, [0, 0, 0])}${thing(`Stadiums/${place}/Around/FarEnd`, [0, 0, 0])}
  ${farGoal}
  ${GAMES[MiniGameType].join('\n  ')}
</Scene>`, { w: 750, h: 640 }, 1, 3);
    writeFileSync(`${content}Icons/MiniGames/${Image}.png`, png({ w, h, px }));
}
studio.close();
