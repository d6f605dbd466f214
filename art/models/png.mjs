import { deflateSync } from 'node:zlib';

const table = Array.from({ length: 256 }, (_, n) => {
    for (let k = 0; k < 8; k++) n = n & 1 ? n >>> 1 ^ 0xedb88320 : n >>> 1;
    return n >>> 0;
});
const crc = data => { let c = -1; for (const byte of data) c = c >>> 8 ^ table[(c ^ byte) & 255]; return ~c >>> 0; };

// Picture { w, h, px } with four bytes a pixel. Colours under alpha 0 are kept: they mean "not to be tinted".
export function png({ w, h, px }) {
    const rows = Buffer.alloc((w * 4 + 1) * h);
    for (let y = 0; y < h; y++) {           // filter 2: the difference to the row above, best for flat colours
        rows[y * (w * 4 + 1)] = 2;
        for (let x = 0; x < w * 4; x++) rows[y * (w * 4 + 1) + 1 + x] = px[y * w * 4 + x] - (y ? px[(y - 1) * w * 4 + x] : 0);
    }
    const chunk = (name, data) => {
        const out = Buffer.alloc(data.length + 12);
        out.writeUInt32BE(data.length, 0); out.write(name, 4, 'latin1'); data.copy(out, 8);
        out.writeUInt32BE(crc(out.subarray(4, data.length + 8)), data.length + 8);
        return out;
    };
    const head = Buffer.alloc(13);
    head.writeUInt32BE(w, 0); head.writeUInt32BE(h, 4); head.set([8, 6, 0, 0, 0], 8);
    return Buffer.concat([
        Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'), chunk('IHDR', head),
        chunk('IDAT', deflateSync(rows, { level: 9 })), chunk('IEND', Buffer.alloc(0)),
    ]);
}
