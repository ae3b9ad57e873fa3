import { environment } from '../../../environments/environment';

/** Encrypts a login ID or a password for the agent portal. */
export async function encrypt(text: string): Promise<string> {
  const { name, iv, key } = await deriveCipherSettings();
  return bytesToBase64(await crypto.subtle.encrypt({ name, iv }, key, encodeUtf8(text)));
}

export async function decrypt(encrypted: string): Promise<string> {
  const { name, iv, key } = await deriveCipherSettings();
  const bytes = Uint8Array.from(atob(encrypted), (byte) => byte.charCodeAt(0));
  return new TextDecoder().decode(await crypto.subtle.decrypt({ name, iv }, key, bytes));
}

export function encodeBase64(text: string): string {
  const isLatin1Text = [...text].every((character) => character <= '\u00ff');
  return isLatin1Text ? btoa(text) : bytesToBase64(encodeUtf8(text));
}

async function deriveCipherSettings() {
  const { PASSWORD, SALT, Key_IV, hash } = environment.cipher;
  const passwordKey = await crypto.subtle.importKey('raw', encodeUtf8(PASSWORD), 'PBKDF2', false, [
    'deriveKey',
  ]);
  const name = 'AES-CBC';
  const key = await crypto.subtle.deriveKey(
    { name: 'PBKDF2', hash, salt: encodeUtf8(SALT), iterations: 65536 },
    passwordKey,
    { name, length: 128 },
    false,
    ['encrypt', 'decrypt'],
  );
  return { name, iv: encodeUtf8(Key_IV), key };
}

function encodeUtf8(text: string) {
  return new TextEncoder().encode(text);
}

function bytesToBase64(bytes: ArrayBuffer | Uint8Array): string {
  return btoa(String.fromCharCode(...new Uint8Array(bytes)));
}
