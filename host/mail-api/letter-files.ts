import { drawPicture } from '../cloud/sample-files';

/** One page with the walls of three rooms, in the least that a viewer asks of a PDF. */
function drawFloorPlan(): Uint8Array {
  const walls = '6 w 60 60 480 300 re 300 60 m 300 170 l 300 230 m 300 360 l 370 250 m 540 250 l S';
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 600 420] /Resources << >> /Contents 4 0 R >>',
    `<< /Length ${walls.length} >>\nstream\n${walls}\nendstream`,
  ];
  const size = objects.length + 1;
  let body = '%PDF-1.4\n';
  let table = `xref\n0 ${size}\n0000000000 65535 f \n`;
  for (const [index, object] of objects.entries()) {
    table += `${String(body.length).padStart(10, '0')} 00000 n \n`;
    body += `${index + 1} 0 obj\n${object}\nendobj\n`;
  }
  return Buffer.from(
    `${body}${table}trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${body.length}\n%%EOF\n`,
  );
}

/** The attachments of the sample letter that an invitation came with. */
export const letterFiles = [
  {
    path: '17000000000000000001;0;1',
    name: 'План первого этажа.pdf',
    type: 'application/pdf',
    draw: drawFloorPlan,
  },
  { path: '17000000000000000001;0;2', name: 'Фасад.png', type: 'image/png', draw: () => drawPicture(240) },
];
