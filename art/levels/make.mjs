// Takes the view over each new ground with the game itself.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { Studio } from '../evening/studio.mjs';
import { Glb } from '../models/glb.mjs';
import { GROUNDS } from '../models/grounds.mjs';
import { LOOK } from '../models/look.mjs';
import { range } from '../models/maths.mjs';
import { Pen } from '../models/pen.mjs';
import { png } from '../models/png.mjs';

const size = { w: 750, h: 1334 }, wood = ['#A8705E', '#B98270'];
const studio = new Studio(process.argv[2]);

function model(name, draw) {
    const glb = new Glb(), pen = new Pen();
    draw(pen);
    glb.node({ name, mesh: glb.mesh(name, pen.pieces(glb.material('World'), glb.material('OwnLight', { unlit: true }))) });
    writeFileSync(join(studio.folder, 'content', `${name}.glb`), glb.bytes());
    return `<Object name="${name}"><MeshRenderer mesh="${name}" castsShadow="false"/></Object>`;
}

const balcony = model('Balcony', p => {
    const deck = p.at(0, 7.08, 15.2);
    for (const i of range(10)) deck.block(0, -.3, i * .62 - 1.55, 14, .3, .58, wood[i % 2]);
    deck.block(0, -.3, -2, 14, .36, .22, LOOK.colour.paper);
});

// Few colours lie flat: without the lowest bits a picture needs half the room.
const calm = ({ w, h, px }) => ({ w, h, px: px.map((v, i) => i % 4 === 3 ? v : Math.min(255, Math.round(v / 4) * 4)) });

GROUNDS.forEach((ground, level) => {
    const [picture] = studio.shoot(`<Scene>
  <Object><GameEventDispatcher/></Object>
  <Object name="Eye" tag="MainCamera" position="0 10 22" rotation="12.4 180 0">
    <Camera clear="Sky" fieldOfView="43.6" farthest="200"/>
  </Object>
  <Object name="Sun" rotation="40 238 0"><SunLight shadowDistance="40"/></Object>
  <Use template="Stadiums/${ground}/Field"/><Use template="Stadiums/${ground}/Decoration"/>
  ${balcony}
</Scene>`, size, 1, 4);
    writeFileSync(fileURLToPath(new URL(`../../content/Levels/StadiumLevel${level + 1}.png`, import.meta.url)), png(calm(picture)));
});
studio.close();
