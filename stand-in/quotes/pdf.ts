/** Returns a one-page PDF with a heading and lines of text, in Base64. */
export function pdf(heading: string, lines: readonly string[]): string {
  // Parentheses delimit a PDF string and a backslash escapes, so all three need a backslash: "Plan
  // (A)" becomes "(Plan \(A\)) Tj".
  const text = (line: string) => `(${line.replace(/[\\()]/g, '\\$&')}) Tj`;
  const content = [
    'BT /F1 20 Tf 60 760 Td',
    text(heading),
    '/F1 12 Tf 0 -14 Td',
    ...lines.map((line) => `0 -20 Td ${text(line)}`),
    'ET',
  ].join('\n');

  // The order matters: an object's number is its index plus 1, and references such as "4 0 R" rely
  // on it.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R ' +
      '/Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${Buffer.byteLength(content, 'latin1')} >>\nstream\n${content}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
  ];

  let file = '%PDF-1.4\n';
  const offsets = objects.map((object, index) => {
    // The table needs byte offsets. The string's length serves, because latin1 writes one byte for
    // each character.
    const offset = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(offset).padStart(10, '0')} 00000 n \n`;
  });
  // Counts the five objects and the free entry 0, which makes 6.
  const size = objects.length + 1;
  const start = file.length;
  file += `xref\n0 ${size}\n0000000000 65535 f \n${offsets.join('')}`;
  file += `trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${start}\n%%EOF`;
  return Buffer.from(file, 'latin1').toString('base64');
}
