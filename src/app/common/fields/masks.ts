/** "9812044321" → "XXXXXX4321" */
export function maskNumber(text = ''): string {
  // Text of four characters or fewer comes back unmasked, because the first slice is then empty.
  return text.slice(0, -4).replace(/./g, 'X') + text.slice(-4);
}

/** "arvind@example.com" → "arXXXX@example.com" */
export function maskEmail(email = ''): string {
  const [localPart, domain] = email.split('@');
  // Without an "@", the text comes back unchanged. A local part of one or two characters gets no
  // X.
  return domain === undefined
    ? email
    : `${localPart.slice(0, 2)}${'X'.repeat(Math.max(localPart.length - 2, 0))}@${domain}`;
}
