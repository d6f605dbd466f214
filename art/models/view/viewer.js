// Draws exported models with the look's light: one low sun, plum shadows, a warm rim. Plain WebGL2; skins on the processor.
// show(canvas, scene, files): scene = { camera: { eye, at, fov or wide }, sun, reach, centre, bias, sky: [top, low], things: [...] }
// thing = { model, texture, clip, t (0..1), at, face, size, only: name of a node, wear: [thing, ...] hanging from the neck bone, ball: thing }
const Viewer = (() => {
    const times = (a, b) => { const o = []; for (let c = 0; c < 4; c++) for (let r = 0; r < 4; r++) { let s = 0; for (let k = 0; k < 4; k++) s += a[k * 4 + r] * b[c * 4 + k]; o.push(s); } return o; };
    const sub = (a, b) => a.map((v, i) => v - b[i]), cross = (a, b) => [a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]], unit = a => { const l = Math.hypot(...a) || 1; return a.map(v => v / l); };
    const trs = ({ translation: [x, y, z] = [0, 0, 0], rotation: [a, b, c, d] = [0, 0, 0, 1], scale: [s, t, u] = [1, 1, 1] }) =>
        [s * (1 - 2 * (b * b + c * c)), s * 2 * (a * b + c * d), s * 2 * (a * c - b * d), 0, t * 2 * (a * b - c * d), t * (1 - 2 * (a * a + c * c)), t * 2 * (b * c + a * d), 0, u * 2 * (a * c + b * d), u * 2 * (b * c - a * d), u * (1 - 2 * (a * a + b * b)), 0, x, y, z, 1];
    const lookAt = (e, t) => { const z = unit(sub(e, t)), x = unit(cross([0, 1, 0], z)), y = cross(z, x), d = a => -(a[0] * e[0] + a[1] * e[1] + a[2] * e[2]); return [x[0], y[0], z[0], 0, x[1], y[1], z[1], 0, x[2], y[2], z[2], 0, d(x), d(y), d(z), 1]; };
    const lens = (cam, asp) => { if (cam.wide) return [1 / cam.wide, 0, 0, 0, 0, asp / cam.wide, 0, 0, 0, 0, -2 / 400, 0, 0, 0, -1, 1]; const t = 1 / Math.tan((cam.fov ?? 28) * Math.PI / 360), n = .3, f = 400; return [t / asp, 0, 0, 0, 0, t, 0, 0, 0, 0, (f + n) / (n - f), -1, 0, 0, 2 * f * n / (n - f), 0]; };
    const ortho = (s, n, f) => [1 / s, 0, 0, 0, 0, 1 / s, 0, 0, 0, 0, -2 / (f - n), 0, 0, 0, -(f + n) / (f - n), 1];

    function posed({ json, read }, clip, t) {
        const nodes = json.nodes.map(n => ({ ...n })), animation = json.animations?.find(a => a.name === clip);
        if (clip && !animation) throw new Error(`no clip ${clip}`);
        for (const { sampler, target } of animation?.channels ?? []) {
            const { input, output } = animation.samplers[sampler], when = read(input).flat(), values = read(output), end = Math.max(...animation.samplers.map(s => json.accessors[s.input].max[0]));
            let i = 0; while (i + 2 < when.length && when[i + 1] <= t * end) i++;
            const k = when.length > 1 ? Math.min(1, (t * end - when[i]) / (when[i + 1] - when[i])) : 0, v = values[i].map((a, c) => a + k * ((values[i + 1] ?? values[i])[c] - a));
            nodes[target.node][target.path] = target.path === 'rotation' ? unit(v) : v;
        }
        const world = [], visit = (i, parent) => { world[i] = times(parent, trs(nodes[i])); for (const c of nodes[i].children ?? []) visit(c, world[i]); };
        for (const i of json.scenes[0].nodes) visit(i, trs({}));
        return world;
    }

    // -> [{ vertices (pos3 nrm3 uv2 colour3 own1), indices, picture, mask }]
    function gather(thing, files, base, out) {
        const file = files[thing.model], model = file.open, { json, read } = model, world = posed(model, thing.clip, thing.t ?? 0);
        const c = Math.cos(thing.face ?? 0), s = Math.sin(thing.face ?? 0), z = thing.size ?? 1, place = times(base, [c * z, 0, -s * z, 0, 0, z, 0, 0, s * z, 0, c * z, 0, ...(thing.at ?? [0, 0, 0]), 1]);
        json.nodes.forEach((node, i) => {
            if (node.mesh === undefined || (thing.only && node.name !== thing.only)) return;
            const skin = json.skins?.[node.skin], inverse = skin && read(skin.inverseBindMatrices), bones = skin?.joints.map((j, k) => times(place, times(world[j], inverse[k]))), still = times(place, world[i]);
            for (const { attributes: a, indices, material } of json.meshes[node.mesh].primitives) {
                const p = read(a.POSITION), n = read(a.NORMAL), uv = a.TEXCOORD_0 !== undefined && read(a.TEXCOORD_0), colour = a.COLOR_0 !== undefined && read(a.COLOR_0), joints = skin && read(a.JOINTS_0), weights = skin && read(a.WEIGHTS_0);
                const m = json.materials?.[material] ?? {}, own = m.extensions?.KHR_materials_unlit ? 1 : 0, image = m.pbrMetallicRoughness?.baseColorTexture, vertices = [];
                p.forEach(([x, y, z], v) => {
                    const M = skin ? still.map((_, e) => joints[v].reduce((sum, j, k) => sum + weights[v][k] * bones[j][e], 0)) : still, [nx, ny, nz] = n[v];
                    vertices.push(M[0] * x + M[4] * y + M[8] * z + M[12], M[1] * x + M[5] * y + M[9] * z + M[13], M[2] * x + M[6] * y + M[10] * z + M[14], ...unit([M[0] * nx + M[4] * ny + M[8] * nz, M[1] * nx + M[5] * ny + M[9] * nz, M[2] * nx + M[6] * ny + M[10] * nz]), ...(uv ? uv[v] : [0, 0]), ...(colour ? colour[v].slice(0, 3) : [1, 1, 1]), own);
                });
                out.push({ vertices, indices: read(indices).flat(), mask: m.alphaMode === 'MASK' ? m.alphaCutoff : 0, picture: image ? file.images[json.textures[image.index].source] : m.name === 'Body' && files[thing.texture]?.image });
            }
        });
        const hang = (what, name) => what && gather(what, files, times(place, world[json.nodes.findIndex(n => n.name === name)]), out);
        for (const part of thing.wear ?? []) hang({ texture: thing.texture, ...part }, 'Character1_Neck');
        hang(thing.ball, 'ExtraBone_Ball');
        return out;
    }

    const VS = `#version 300 es
    layout(location=0) in vec3 p; layout(location=1) in vec3 n; layout(location=2) in vec2 u; layout(location=3) in vec4 c; uniform mat4 VP, LP; out vec3 N, Q; out vec2 U; out vec4 C, Sh;
    void main(){ N=n; Q=p; U=u; C=c; Sh=LP*vec4(p,1.); gl_Position=VP*vec4(p,1.); }`;
    const FS = `#version 300 es
    precision highp float; in vec3 N, Q; in vec2 U; in vec4 C, Sh; out vec4 o; uniform vec3 L, eye, light, shade, rim, fog; uniform float bias, fogAt, mask; uniform highp sampler2DShadow map; uniform sampler2D skin;
    float shadow(){ vec3 q=Sh.xyz/Sh.w*.5+.5; if(q.x<0.||q.x>1.||q.y<0.||q.y>1.||q.z>1.) return 1.; float s=0.; vec2 d=1./vec2(textureSize(map,0)); for(int y=-1;y<=1;y++) for(int x=-1;x<=1;x++) s+=texture(map,vec3(q.xy+vec2(x,y)*d*1.2,q.z-bias)); return s/9.; }
    void main(){ vec4 t=texture(skin,U); if(t.a<mask) discard; vec3 n=normalize(N), v=normalize(eye-Q), raw=C.rgb*t.rgb; float lit=smoothstep(-.15,.6,dot(n,L))*shadow();
      vec3 c=raw*mix(shade*(.9+.2*n.y),light,lit); c+=rim*pow(1.-max(dot(n,v),0.),3.)*clamp(n.y+.55,0.,1.)*.3*(n.y>.99?0.:1.); c=mix(c,raw,C.a); o=vec4(mix(c,fog,clamp((length(eye-Q)-fogAt)/(fogAt*2.),0.,.75)),1.); }`;
    const DS = `#version 300 es
    precision mediump float; in vec2 U; uniform sampler2D skin; uniform float mask; void main(){ if(texture(skin,U).a<mask) discard; }`;
    const rgb = h => [1, 3, 5].map(i => parseInt(h.slice(i, i + 2), 16) / 255);

    // Pictures decode while the page loads: call this early, and show() once it has loaded.
    function prepare(files) {
        const begin = bytes => { const image = new Image(); image.src = URL.createObjectURL(new Blob([bytes], { type: 'image/png' })); image.hidden = true; document.body.append(image); return image; };
        for (const [path, file] of Object.entries(files)) if (path.endsWith('.png')) file.image = begin(file.bytes); else { file.open = open(file.bytes); file.images = (file.open.json.images ?? []).map((_, i) => begin(file.open.picture(i))); }
    }

    function show(canvas, scene, files, light) {
        const w = canvas.width, h = canvas.height, gl = new OffscreenCanvas(w * 2, h * 2).getContext('webgl2', { alpha: true, antialias: true, premultipliedAlpha: true }), size = 2048;
        const build = (...sources) => { const p = gl.createProgram(); sources.forEach((text, i) => { const s = gl.createShader(i ? gl.FRAGMENT_SHADER : gl.VERTEX_SHADER); gl.shaderSource(s, text); gl.compileShader(s); if (!gl.getShaderParameter(s, gl.COMPILE_STATUS)) throw new Error(gl.getShaderInfoLog(s)); gl.attachShader(p, s); }); gl.linkProgram(p); return p; };
        const main = build(VS, FS), depth = build(VS, DS), map = gl.createTexture(), target = gl.createFramebuffer();
        gl.activeTexture(gl.TEXTURE0); gl.bindTexture(gl.TEXTURE_2D, map); gl.texImage2D(gl.TEXTURE_2D, 0, gl.DEPTH_COMPONENT24, size, size, 0, gl.DEPTH_COMPONENT, gl.UNSIGNED_INT, null);
        for (const [k, v] of [[gl.TEXTURE_MIN_FILTER, gl.LINEAR], [gl.TEXTURE_MAG_FILTER, gl.LINEAR], [gl.TEXTURE_COMPARE_MODE, gl.COMPARE_REF_TO_TEXTURE], [gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE], [gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE]]) gl.texParameteri(gl.TEXTURE_2D, k, v);
        gl.bindFramebuffer(gl.FRAMEBUFFER, target); gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.DEPTH_ATTACHMENT, gl.TEXTURE_2D, map, 0); gl.drawBuffers([gl.NONE]);
        gl.activeTexture(gl.TEXTURE1);
        const cache = new Map(), texture = image => {
            if (cache.has(image)) return cache.get(image);
            const t = gl.createTexture();
            gl.bindTexture(gl.TEXTURE_2D, t);
            if (image) gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, image); else gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, 1, 1, 0, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array([255, 255, 255, 255]));
            gl.generateMipmap(gl.TEXTURE_2D); cache.set(image, t); return t;
        };
        const meshes = scene.things.flatMap(thing => gather(thing, files, trs({}), []));
        for (const m of meshes) {
            m.array = gl.createVertexArray(); gl.bindVertexArray(m.array); gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer()); gl.bufferData(gl.ARRAY_BUFFER, new Float32Array(m.vertices), gl.STATIC_DRAW);
            gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, gl.createBuffer()); gl.bufferData(gl.ELEMENT_ARRAY_BUFFER, new Uint32Array(m.indices), gl.STATIC_DRAW);
            [[3, 0], [3, 12], [2, 24], [4, 32]].forEach(([n, at], k) => { gl.enableVertexAttribArray(k); gl.vertexAttribPointer(k, n, gl.FLOAT, false, 48, at); });
            m.texture = texture(m.picture || null);
        }
        const cam = scene.camera, L = unit(scene.sun ?? light.sunDirection), c = scene.centre ?? cam.at, R = scene.reach ?? 3, LP = times(ortho(R, .1, R * 6), lookAt(c.map((v, i) => v + L[i] * R * 3), c)), VP = times(lens(cam, w / h), lookAt(cam.eye, cam.at));
        const pass = (program, view, uniforms) => { gl.useProgram(program); const u = n => gl.getUniformLocation(program, n); gl.uniformMatrix4fv(u('VP'), false, view); gl.uniformMatrix4fv(u('LP'), false, LP); gl.uniform1i(u('skin'), 1); uniforms?.(u);
            for (const m of meshes) { gl.uniform1f(u('mask'), m.mask); gl.bindTexture(gl.TEXTURE_2D, m.texture); gl.bindVertexArray(m.array); gl.drawElements(gl.TRIANGLES, m.indices.length, gl.UNSIGNED_INT, 0); } };
        gl.enable(gl.DEPTH_TEST); if (scene.cull !== false) gl.enable(gl.CULL_FACE); gl.viewport(0, 0, size, size); gl.clear(gl.DEPTH_BUFFER_BIT); pass(depth, LP);
        gl.bindFramebuffer(gl.FRAMEBUFFER, null); gl.viewport(0, 0, w * 2, h * 2); gl.clearColor(0, 0, 0, 0); gl.clear(gl.COLOR_BUFFER_BIT | gl.DEPTH_BUFFER_BIT);
        pass(main, VP, u => { gl.uniform1i(u('map'), 0); gl.uniform3fv(u('light'), light.lit); gl.uniform3fv(u('shade'), light.shade); gl.uniform3fv(u('rim'), light.rim); gl.uniform3fv(u('fog'), rgb(scene.fog ?? '#8A5A8C')); gl.uniform3fv(u('L'), L); gl.uniform3fv(u('eye'), cam.eye); gl.uniform1f(u('bias'), scene.bias ?? .0016); gl.uniform1f(u('fogAt'), scene.fogAt ?? 1e4); });
        const x = canvas.getContext('2d'), [top, low] = scene.sky ?? ['#3E2A64', '#3E2A64'], g = x.createLinearGradient(0, 0, 0, h * .42);
        g.addColorStop(0, top); g.addColorStop(1, low); x.fillStyle = g; x.fillRect(0, 0, w, h); x.imageSmoothingQuality = 'high'; x.drawImage(gl.canvas, 0, 0, w, h);
        gl.getExtension('WEBGL_lose_context').loseContext();
    }
    return { prepare, show };
})();
