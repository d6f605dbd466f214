// Who and what is photographed in a studio.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { Glb } from '../models/glb.mjs';
import { Pen } from '../models/pen.mjs';

const LOOKS = { Showcase: 6, Mokko: 3, Away: 5, Vorrin: 1 };   // and their hair

// The goal at the far end of a pitch
export const farGoal = `<Object name="Goal" position="0 0 -30" rotation="0 180 0"><MeshRenderer mesh="Stadiums/Goals/Goal/Frame"/>
    <Object name="Net"><MeshRenderer mesh="Stadiums/Goals/Goal/Net" material="Stadiums/Goals/Net"/></Object></Object>`;

// frames: how many pass before a picture
export function actors(studio, frames) {
    const content = name => join(studio.folder, 'content', name);
    return {
        model(name, draw) {
            const glb = new Glb(), pen = new Pen();
            draw(pen);
            glb.node({ name, mesh: glb.mesh(name, pen.pieces(glb.material('World'), glb.material('OwnLight', { unlit: true }))) });
            writeFileSync(content(`${name}.glb`), glb.bytes());
            return `<Object name="${name}"><MeshRenderer mesh="${name}"/></Object>`;
        },
        // Somebody at a moment of a movement: x and z on the pitch, turned by face.
        player(look, clip, moment, [x, z], face, y = 0) {
            const name = `${look}${clip}`, material = `PlayerParts/Characters/Materials/${look}`;
            const body = `PlayerParts/Characters/Models/${look === 'Vorrin' ? 'ToyKeeper' : 'Toy'}`;
            const part = (kind, n) => {
                const mesh = `PlayerParts/${kind}/Meshes/${kind.replace('Hairs', 'Hair')}0${n}`;
                return `<Object name="${kind}"><MeshRenderer mesh="${mesh}" material="${material}"/></Object>`;
            };
            writeFileSync(content(`${name}.controller.xml`), `<Controller moves="PlayerParts/Characters/Models/ToyMoves">
  <State name="Still" clip="${clip}" speed="${moment * 60 / frames}" loops="false"/>
</Controller>`);
            return `<Object name="${name}" position="${x} ${y} ${z}" rotation="0 ${face} 0">
    <Skeleton model="${body}"/><Animator controller="${name}"/>
    <Object name="root"><SkinnedMeshRenderer mesh="${body}/Body" material="${material}"/></Object>
    <Object name="Character1_Neck">${part('Hairs', LOOKS[look])}${part('Eyebrows', 1)}</Object></Object>`;
        },
        ball: (x, y, z) => `<Object position="${x} ${y} ${z}" rotation="20 40 0" scale="0.432">
    <MeshRenderer mesh="Models/Balls/Ball01"/></Object>`,
    };
}
