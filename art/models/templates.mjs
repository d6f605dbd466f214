// How the game puts a ground together: its turf with goals, what stands around it, and its two smaller forms.
import { lookOf } from './grounds.mjs';

const seen = (mesh, more = '') => `<MeshRenderer mesh="${mesh}"${more}/>`, still = ' castsShadow="false"';
const evening = ({ sky: [top, glow] }, more = '') => `<Sky top="${top}" glow="${glow}"${more}/>`;
const UNEARTHLY = ['GalacticOval', 'Inferno'];   // no cloud covers their sky

export function templates(name, around) {
    const path = `Stadiums/${name}/`, look = lookOf(name);
    const placed = mesh => {
        const layer = mesh === 'NearEnd' ? ' layer="StadiumDecorations"' : '';
        return `  <Object name="${mesh}"${layer}>${seen(`${path}Around/${mesh}`, mesh === 'Boards' ? '' : still)}</Object>\n`;
    };
    return {
        Field: `<Use template="Stadiums/Goals/Turf" name="${name}Field" grass.mesh="${path}Turf/Grass"/>\n`,
        Decoration: `<Object name="${name}Decoration" layer="Environment">
  ${evening(look, UNEARTHLY.includes(name) ? ' covers="true"' : '')}
  <Crowd/>
${around.map(placed).join('')}</Object>
`,
        Home: `<Object name="${name}Home">
  ${evening(look)}
  ${seen(`${path}Home/Things`)}
  <Object name="Grass">${seen(`${path}Home/Grass`, ` material="Stadiums/Goals/Grass"${still}`)}</Object>
  <Object name="Lines">${seen(`${path}Home/Lines`, ` material="Match/Lines"${still}`)}</Object>
</Object>
`,
        Small: `<Object name="${name}Small">
  ${seen(`${path}Small/Things`)}
  <Object name="Plate">${seen(`${path}Small/Plate`)}</Object>
</Object>
`,
    };
}
