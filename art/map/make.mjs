// Has the game photograph the grounds of the career map, and lays out its scene. Run: node art/map/make.mjs build/play/korvanta [PLACE]
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { Studio } from '../evening/studio.mjs';
import { Glb } from '../models/glb.mjs';
import { png } from '../models/png.mjs';
import { bow, DOWN, EDGE, ground, METRE, WIDE } from './ground.mjs';
import { SECTORS } from './plan.mjs';

const content = fileURLToPath(new URL('../../content/', import.meta.url)), [, , program, only] = process.argv;
mkdirSync(content + 'Map', { recursive: true });

function photograph(sector, i) {
    const { tall, things, soil } = ground(sector, i + 1), glb = new Glb(), lit = glb.material('World'), own = glb.material('OwnLight', { unlit: true });
    for (const [name, pen] of [['Things', things], ['Soil', soil]]) glb.node({ name, mesh: glb.mesh(name, pen.pieces(lit, own)) });
    writeFileSync(join(studio.folder, 'content/Models/Sector.glb'), glb.bytes());
    const angle = DOWN * Math.PI / 180, far = 60;
    const [{ w, h, px }] = studio.shoot(`<Scene>
  <Object name="Eye" tag="MainCamera" position="0 ${far * Math.sin(angle)} ${far * Math.cos(angle)}" rotation="${DOWN} 180 0"><Camera isOrthographic="true" orthographicSize="${tall / 2 / METRE}" clear="Color" background="#000000" farthest="200"/></Object>
  <Object name="Sun" rotation="48 235 0"><SunLight shadowDistance="36"/></Object>
  <Object name="Things"><MeshRenderer mesh="Models/Sector/Things"/></Object>
  <Object name="Soil"><MeshRenderer mesh="Models/Sector/Soil" castsShadow="false"/></Object>
</Scene>`, { w: WIDE, h: tall }, 1, 3);
    // below the side of the slab one sees the ground before
    if (!sector.isFirst) for (let x = 0; x < w; x++) for (let y = h - EDGE - 60; y < h; y++) px[(y * w + x) * 4 + 3] = Math.round(255 * Math.min(1, Math.max(0, h - y - bow(x - w / 2) - 4)));
    writeFileSync(`${content}Map/${sector.place}.png`, png({ w, h, px }));
}

const studio = new Studio(program);
SECTORS.forEach((sector, i) => (!only || only === sector.place) && photograph(sector, i));
studio.close();
