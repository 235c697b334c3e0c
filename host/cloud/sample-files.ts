/*
 * Makes the bytes of the sample files in memory while the module loads, with no files on the disk
 * to read. The document is three small XML parts zipped together; the picture is a PNG built chunk
 * by chunk from a colour computed for each pixel.
 */
import { crc32 } from 'node:zlib';
import { strToU8, zipSync, zlibSync } from 'fflate';

export interface SampleFile {
  name: string;
  shareId: string;
  bytes: Uint8Array;
}

function writeDocument(paragraphs: string[]): Uint8Array {
  const schemas = 'http://schemas.openxmlformats.org';
  // The text goes into the XML as it stands, so a paragraph must not contain "<" or "&".
  const body = paragraphs.map((text) => `<w:p><w:r><w:t>${text}</w:t></w:r></w:p>`).join('');
  const parts = {
    '[Content_Types].xml': `<Types xmlns="${schemas}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/word/document.xml" ContentType="application/vnd.openxmlformats-officedocument.wordprocessingml.document.main+xml"/></Types>`,
    '_rels/.rels': `<Relationships xmlns="${schemas}/package/2006/relationships"><Relationship Id="r1" Type="${schemas}/officeDocument/2006/relationships/officeDocument" Target="word/document.xml"/></Relationships>`,
    'word/document.xml': `<w:document xmlns:w="${schemas}/wordprocessingml/2006/main"><w:body>${body}</w:body></w:document>`,
  };
  const files = Object.fromEntries(Object.entries(parts).map(([name, xml]) => [name, strToU8(xml)]));
  return zipSync(files, { mtime: '2027-01-15' });
}

function toPngChunk(type: string, data: Uint8Array): Buffer {
  // Four bytes for the length, then the type, the data and four bytes for the checksum. The
  // checksum covers type and data but not the length, hence the cut of four at both ends. An empty
  // chunk is 12 bytes long.
  const chunk = Buffer.concat([Buffer.alloc(4), Buffer.from(type), data, Buffer.alloc(4)]);
  chunk.writeUInt32BE(data.length);
  chunk.writeUInt32BE(crc32(chunk.subarray(4, -4)), chunk.length - 4);
  return chunk;
}

/** Hills under the sun. */
function getLandscapeColor(x: number, y: number): number[] {
  if (y > 178 + 14 * Math.sin(x / 38)) return [37, 165, 155];
  if (y > 140 + 24 * Math.cos(x / 46)) return [76, 199, 185];
  return Math.hypot(x - 170, y - 64) < 30 ? [255, 207, 102] : [170, 205, 255];
}

/**
 * The header has one byte for each side of the square, so side must be from 1 to 255.
 */
export function drawPicture(side: number): Uint8Array {
  const steps = Array.from({ length: side }, (_, index) => index);
  // A PNG row begins with its filter byte, and 0 means unfiltered. With a side of 240 that makes
  // 240 * (1 + 3 * 240) = 173040 bytes before compression.
  const rows = steps.flatMap((y) => [0, ...steps.flatMap((x) => getLandscapeColor(x, y))]);
  return Buffer.concat([
    Buffer.from('89504e470d0a1a0a', 'hex'),
    toPngChunk('IHDR', Uint8Array.of(0, 0, 0, side, 0, 0, 0, side, 8, 2, 0, 0, 0)),
    toPngChunk('IDAT', zlibSync(Uint8Array.from(rows))),
    toPngChunk('IEND', new Uint8Array()),
  ]);
}

/** Every new cloud holds these, and a sample event names them. */
export const sampleFiles: SampleFile[] = [
  {
    name: 'Договор.docx',
    shareId: 'Ab12/договор',
    bytes: writeDocument(['Договор аренды участка', 'Сроки и штрафы стороны согласуют отдельно.']),
  },
  { name: 'Участок.png', shareId: 'Cd34/участок', bytes: drawPicture(240) },
];
