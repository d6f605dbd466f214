// Opens a glTF binary file: { json, read(accessor) -> rows of numbers, picture(image) -> bytes }.
const kinds = { 5120: Int8Array, 5121: Uint8Array, 5123: Uint16Array, 5125: Uint32Array, 5126: Float32Array };
const counts = { SCALAR: 1, VEC2: 2, VEC3: 3, VEC4: 4, MAT4: 16 };

export function open(bytes) {
    const length = new DataView(bytes.buffer, bytes.byteOffset).getUint32(12, true);
    const json = JSON.parse(new TextDecoder().decode(bytes.subarray(20, 20 + length)));
    const data = Uint8Array.from(bytes.subarray(28 + length));
    const read = i => {
        const a = json.accessors[i], n = counts[a.type], view = json.bufferViews[a.bufferView];
        const top = a.normalized ? a.componentType === 5120 ? 127 : 255 : 1;
        const step = view.byteStride ? view.byteStride / kinds[a.componentType].BYTES_PER_ELEMENT : n;
        const all = new kinds[a.componentType](data.buffer, (view.byteOffset ?? 0) + (a.byteOffset ?? 0), a.count * step);
        return Array.from({ length: a.count }, (_, k) => Array.from(all.subarray(k * step, k * step + n), v => v / top));
    };
    const picture = i => {
        const view = json.bufferViews[json.images[i].bufferView];
        return data.slice(view.byteOffset, view.byteOffset + view.byteLength);
    };
    return { json, read, picture };
}
