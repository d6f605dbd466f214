// Writes every 3D model and its pictures under content/.
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';
import { balls } from './balls.mjs';
import './busts.mjs';
import { CLIPS, RESTING } from './clips.mjs';
import { CUPS } from './cups.mjs';
import { arc, cannon, light, sign, targets } from './games.mjs';
import { Glb } from './glb.mjs';
import { beltPicture, gym, treadmill } from './gym.mjs';
import { flags, goal, GROUNDS, home, netPicture, rainPicture, small, surroundings, trailPicture, turf } from './grounds.mjs';
import { range, T } from './maths.mjs';
import { ATTACHS, BEARDS, HAIRS, LEVELS, PARTS } from './parts.mjs';
import { Pen } from './pen.mjs';
import { png } from './png.mjs';
import { Solid } from './solid.mjs';
import { templates } from './templates.mjs';
import { writeBones, writeClip, writeSkin } from './rig.mjs';
import { compose, parts } from './textures.mjs';
import { body, DETAIL } from './toy.mjs';

const content = fileURLToPath(new URL('../../content/', import.meta.url));
let total = 0;
function write(path, bytes) {
    mkdirSync(dirname(content + path), { recursive: true });
    writeFileSync(content + path, bytes);
    total += bytes.length;
}

const sizes = { Toy: DETAIL.full, ToyMatch: DETAIL.match, ToyLow: DETAIL.low };
for (const [name, detail] of Object.entries(sizes)) for (const keeper of [false, true]) {
    const glb = new Glb(), bones = writeBones(glb, RESTING), skin = writeSkin(glb, bones);
    glb.node({ name: 'Body', mesh: glb.mesh('Body', [[body(detail, { keeper }), glb.material('Body')]]), skin });
    write(`PlayerParts/Characters/Models/${keeper ? name.replace('Toy', 'ToyKeeper') : name}.glb`, glb.bytes());
}

{
    const glb = new Glb(), bones = writeBones(glb, RESTING);
    writeSkin(glb, bones);
    for (const clip of CLIPS) writeClip(glb, bones, clip);
    write('PlayerParts/Characters/Models/ToyMoves.glb', glb.bytes());
}

for (const { file, name, make } of PARTS) {
    const glb = new Glb(), material = glb.material(name.startsWith('Teeth') ? 'Teeth' : 'Body');
    for (const [suffix, detail] of LEVELS) glb.node({ name: name + suffix, mesh: glb.mesh(name + suffix, [[make(detail), material]]) });
    write(`${file}.glb`, glb.bytes());
}

const pictures = parts({ hairs: HAIRS.length, beards: BEARDS.length, attachs: ATTACHS.length });
for (const [path, picture] of Object.entries(pictures)) write(`${path}.png`, png(picture));

const ours = { shorts: '#2B1A48', socks: '#FFF5E1', shoes: '#FF7057' }, theirs = { shorts: '#FFF5E1', socks: '#5A4388', shoes: '#2B1A48' };
const examples = {
    Player: {
        skin: '#E0A578', hair: [1, '#6B3B2E'], beard: [1, '#6B3B2E'], attach: [1, '#FF7057'], brows: '#6B3B2E',
        shirt: [0, '#CDBDEE', '#5A4388'], ...ours,
    },
    ExampleZindra: { skin: '#C98556', hair: [6, '#FF7057'], brows: '#3A2333', shirt: [4, '#FFC933', '#FF7057'], number: 9, ...ours },
    ExampleMokko: { skin: '#9C6040', hair: [3, '#3A2333'], brows: '#3A2333', shirt: [4, '#FFC933', '#FF7057'], number: 10, ...ours },
    ExampleVorrin: {
        skin: '#F2C7A0', hair: [1, '#B5562F'], beard: [1, '#B5562F'], brows: '#B5562F',
        shirt: [0, '#5A4388', '#FFC933'], gloves: '#FF7057', keeper: true, number: 1, ...ours,
    },
    ExampleAway: { skin: '#E0A578', hair: [5, '#B5562F'], brows: '#B5562F', shirt: [3, '#FFF5E1', '#5A4388'], number: 27, ...theirs },
};
for (const [name, look] of Object.entries(examples)) write(`PlayerParts/Characters/Textures/${name}.png`, png(compose(pictures, look)));

balls.forEach(({ solid, picture }, i) => {
    const glb = new Glb(), name = `Ball${String(i + 1).padStart(2, '0')}`;
    glb.node({ name, mesh: glb.mesh(name, [[solid, glb.material('Ball', { picture: picture && png(picture) })]]) });
    write(`Models/Balls/${name}.glb`, glb.bytes());
});

// pens: name of the node -> what was drawn
function drawn(path, pens) {
    const glb = new Glb(), lit = glb.material('World'), own = glb.material('OwnLight', { unlit: true });
    for (const [name, pen] of Object.entries(pens)) glb.node({ name, mesh: glb.mesh(name, pen.pieces(lit, own)) });
    write(`${path}.glb`, glb.bytes());
}
const ground = (path, pens) => drawn(`Stadiums/${path}`, pens);
for (const name of GROUNDS) {
    const around = surroundings(name);
    ground(`${name}/Turf`, { Grass: turf(name) });
    ground(`${name}/Around`, around);
    ground(`${name}/Home`, home(name));
    ground(`${name}/Small`, small(name));
    const files = Object.entries(templates(name, Object.keys(around)));
    for (const [file, text] of files) write(`Stadiums/${name}/${file}.xml`, Buffer.from(text));
}
ground('Goals/Flags', { Flags: flags() });
for (const [name, draw] of Object.entries(CUPS)) {
    const pen = new Pen();
    draw(pen);
    drawn(`Cups3D/${name}`, { Cup: pen });
    // as a hand holds it
    const held = `<Object position="0 0 -0.15" rotation="90 0 0"><MeshRenderer mesh="Cups3D/${name}/Cup"/></Object>`;
    write(`Cups3D/${name}.xml`, Buffer.from(`<Object name="${name}">${held}</Object>\n`));
}
{
    const glb = new Glb(), { frame, net } = goal();
    glb.node({ name: 'Frame', mesh: glb.mesh('Frame', frame.pieces(glb.material('World'))) });
    const cords = glb.material('Net', { picture: png(netPicture()), mask: .4, doubleSided: true });
    glb.node({ name: 'Net', mesh: glb.mesh('Net', [[net, cords]]) });
    write('Stadiums/Goals/Goal.glb', glb.bytes());
}
{
    const room = new Glb(), mill = new Glb(), { frame, belt } = treadmill();
    room.node({ name: 'Gym', mesh: room.mesh('Gym', gym().pieces(room.material('World'), room.material('OwnLight', { unlit: true }))) });
    write('PlayerParts/Stages/Gym.glb', room.bytes());
    mill.node({ name: 'Frame', mesh: mill.mesh('Frame', frame.pieces(mill.material('World'))) });
    mill.node({ name: 'Belt', mesh: mill.mesh('Belt', [[belt, mill.material('Belt', { picture: png(beltPicture()) })]]) });
    write('PlayerParts/Stages/Treadmill.glb', mill.bytes());
}
{
    const glb = new Glb(), ring = new Solid(), flat = { colour: [255, 255, 255] };
    const spots = range(49).map(i => [Math.cos(i / 24 * Math.PI), Math.sin(i / 24 * Math.PI)]);
    ring.grid([[.32, .25].map(r => spots.map(([x, z]) => ring.point(T(0, 0, 0), [x * r, 0, -z * r], {}, flat)))], false);
    glb.node({ name: 'Ring', mesh: glb.mesh('Ring', [[ring, glb.material('Ring')]]) });
    write('Match/Ring.glb', glb.bytes());
}
for (const [file, pens] of [['Cannon', cannon()], ['Targets', targets()]]) {
    const glb = new Glb(), lit = glb.material('World');
    for (const [name, pen] of Object.entries(pens)) glb.node({ name, mesh: glb.mesh(name, pen.pieces(lit)) });
    write(`MiniGames/${file}.glb`, glb.bytes());
}
{
    const glb = new Glb();
    glb.node({ name: 'Arc', mesh: glb.mesh('Arc', [[arc(2.1, .24), glb.material('Arc')]]) });
    write('MiniGames/Arc.glb', glb.bytes());
}
{
    const glb = new Glb(), { Ring, Disc, Arrow } = light();
    for (const [name, solid] of Object.entries({ Ring, Disc })) glb.node({ name, mesh: glb.mesh(name, [[solid, glb.material('Light')]]) });
    glb.node({ name: 'Arrow', mesh: glb.mesh('Arrow', Arrow.pieces(glb.material('World'))) });
    write('Tutorial/Light.glb', glb.bytes());
}
{
    const glb = new Glb();
    glb.node({ name: 'Sign', mesh: glb.mesh('Sign', sign().pieces(glb.material('World'))) });
    write('Stadiums/IntroSign/Board.glb', glb.bytes());
}
write('Match/Trail.png', png(trailPicture()));
write('Particles/Rain.png', png(rainPicture()));

console.log(`${(total / 1e6).toFixed(1)} MB written under content/`);
