// Writes glTF binary files. Colours are bytes as the look's tokens name them: no gamma is applied anywhere.
const FLOAT = 5126, SMALL = 5120, BYTE = 5121, SHORT = 5123, INT = 5125;
const items = { SCALAR: 1, VEC2: 2, VEC3: 3, VEC4: 4, MAT4: 16 };

export class Glb {
    json = {
        asset: { version: '2.0', generator: 'art/models' }, scene: 0, scenes: [{ nodes: [] }],
        nodes: [], meshes: [], accessors: [], bufferViews: [], buffers: [{}],
    };
    parts = [];
    size = 0;
    known = new Map();

    list(name) { return this.json[name] ??= []; }
    put(name, thing) { return this.list(name).push(thing) - 1; }

    view(data, target, stride) {
        const at = this.size, bytes = Buffer.from(data.buffer, data.byteOffset, data.byteLength), pad = Buffer.alloc(-bytes.length & 3);
        this.parts.push(bytes, pad);
        this.size += bytes.length + pad.length;
        return this.put('bufferViews', {
            buffer: 0, byteOffset: at, byteLength: bytes.length, ...(target && { target }), ...(stride && { byteStride: stride }),
        });
    }

    accessor(rows, type, kind = FLOAT, { target, bounds, ...more } = {}) {
        const flat = rows.flat(), n = items[type];
        const data = new ({ [FLOAT]: Float32Array, [BYTE]: Uint8Array, [SHORT]: Uint16Array, [INT]: Uint32Array }[kind])(flat);
        const limits = bounds && Object.fromEntries(['min', 'max'].map(k => [k, Array.from({ length: n }, (_, c) => {
            let best = data[c];
            for (let i = c; i < data.length; i += n) best = Math[k](best, data[i]);
            return best;
        })]));
        const key = [type, kind, target, bounds, flat].join();      // the same numbers are stored once
        if (!this.known.has(key)) {
            const shape = { componentType: kind, count: flat.length / n, type, ...limits, ...more };
            this.known.set(key, this.put('accessors', { bufferView: this.view(data, target), ...shape }));
        }
        return this.known.get(key);
    }

    // Directions need no more than a byte for each number; a fourth one fills up the four that graphics cards ask for.
    directions(rows) {
        const data = new Int8Array(rows.flatMap(n => [...n.map(c => Math.round(c * 127)), 0]));
        if (!this.json.extensionsRequired) {
            this.json.extensionsRequired = ['KHR_mesh_quantization'];
            (this.json.extensionsUsed ??= []).push('KHR_mesh_quantization');
        }
        return this.put('accessors', {
            bufferView: this.view(data, 34962, 4), componentType: SMALL, normalized: true, count: rows.length, type: 'VEC3',
        });
    }

    // pieces: [[solid, material index or none], ...], each one draw call
    mesh(name, pieces) {
        const primitives = pieces.filter(([solid]) => solid.triangles.length).map(([solid, material]) => {
            const v = solid.vertices, array = { target: 34962 }, has = key => v.every(one => one[key] !== undefined);
            const attributes = {
                POSITION: this.accessor(v.map(o => o.p), 'VEC3', FLOAT, { ...array, bounds: true }),
                NORMAL: this.directions(v.map(o => o.n)),
            };
            if (has('uv')) attributes.TEXCOORD_0 = this.accessor(v.map(o => o.uv), 'VEC2', FLOAT, array);
            const bytes = { ...array, normalized: true };
            if (has('colour')) attributes.COLOR_0 = this.accessor(v.map(o => [...o.colour, 255]), 'VEC4', BYTE, bytes);
            if (v.some(o => o.bob)) attributes._BOB = this.accessor(v.map(o => o.bob), 'SCALAR', FLOAT, array);
            if (has('skin')) {
                const four = (o, k) => [0, 1, 2, 3].map(i => o.skin[i]?.[k] ?? 0);
                attributes.JOINTS_0 = this.accessor(v.map(o => four(o, 0)), 'VEC4', BYTE, array);
                attributes.WEIGHTS_0 = this.accessor(v.map(o => four(o, 1)), 'VEC4', FLOAT, array);
            }
            const indices = this.accessor(solid.triangles, 'SCALAR', v.length > 65535 ? INT : SHORT, { target: 34963 });
            return { attributes, indices, ...(material !== undefined && { material }) };
        });
        return this.put('meshes', { name, primitives });
    }

    node(node, parent) {
        const i = this.put('nodes', node);
        if (parent === undefined) this.json.scenes[0].nodes.push(i); else (this.json.nodes[parent].children ??= []).push(i);
        return i;
    }

    material(name, { picture, unlit, mask, doubleSided } = {}) {
        const pbr = { metallicFactor: 0, roughnessFactor: 1 };
        if (picture) {
            const source = this.put('images', { name, mimeType: 'image/png', bufferView: this.view(picture) });
            const sampler = this.put('samplers', { magFilter: 9729, minFilter: 9987, wrapS: 10497, wrapT: 10497 });
            pbr.baseColorTexture = { index: this.put('textures', { source, sampler }) };
        }
        if (unlit) (this.json.extensionsUsed ??= []).push('KHR_materials_unlit');
        return this.put('materials', {
            name, pbrMetallicRoughness: pbr, ...(mask && { alphaMode: 'MASK', alphaCutoff: mask }),
            ...(doubleSided && { doubleSided }), ...(unlit && { extensions: { KHR_materials_unlit: {} } }),
        });
    }

    bytes() {
        this.json.buffers[0].byteLength = this.size;
        for (const [key, value] of Object.entries(this.json)) if (Array.isArray(value) && !value.length) delete this.json[key];
        let text = Buffer.from(JSON.stringify(this.json));
        text = Buffer.concat([text, Buffer.alloc(-text.length & 3, ' ')]);
        const head = Buffer.alloc(20), middle = Buffer.alloc(8);
        head.write('glTF', 0, 'latin1'); head.writeUInt32LE(2, 4); head.writeUInt32LE(28 + text.length + this.size, 8);
        head.writeUInt32LE(text.length, 12); head.write('JSON', 16, 'latin1');
        middle.writeUInt32LE(this.size, 0); middle.write('BIN\0', 4, 'latin1');
        return Buffer.concat([head, text, middle, ...this.parts]);
    }
}
