/** "9812044321" → "XXXXXX4321" */
export function maskNumber(text = ''): string {
  return text.slice(0, -4).replace(/./g, 'X') + text.slice(-4);
}

/** "arvind@example.com" → "arXXXX@example.com" */
export function maskEmail(email = ''): string {
  const [name, host] = email.split('@');
  return host === undefined
    ? email
    : `${name.slice(0, 2)}${'X'.repeat(Math.max(name.length - 2, 0))}@${host}`;
}
