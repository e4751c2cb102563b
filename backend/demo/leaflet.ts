/** A printable page of text, without any tool: a heading and lines below it. */
export function leaflet(heading: string, lines: string[]): Buffer {
  // Td moves relative to the line before, so drop is a distance: the heading stands at 780, the
  // lines at 752, 724 and so on. Brackets delimit a PDF string and need the backslash.
  const text = (line: string, size: number, drop: number) => `/F1 ${size} Tf 0 -${drop} Td (${line.replace(/[()\\]/g, '\\$&')}) Tj`;
  const page = `BT 60 780 Td ${[text(heading, 24, 0), ...lines.map((line) => text(line, 13, 28))].join('\n')} ET`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${page.length} >>\nstream\n${page}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ];
  let file = '%PDF-1.4\n';
  // The table needs byte offsets. latin1 writes one byte a character, so the length so far is the
  // offset, 9 for the first object. An entry must be exactly 20 bytes.
  const places = objects.map((object, index) => {
    const place = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const table = file.length;
  file += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`;
  return Buffer.from(`${file}trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${table}\n%%EOF\n`, 'latin1');
}
