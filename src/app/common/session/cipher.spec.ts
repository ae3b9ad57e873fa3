import { environment } from '../../../environments/environment';
import { decrypt, encodeBase64, encrypt } from './cipher';

describe('the cipher of the sign-in', () => {
  const { cipher } = environment;
  beforeEach(() => {
    environment.cipher = { PASSWORD: 'a', SALT: 'b', Key_IV: '0123456789abcdef', hash: 'SHA-1' };
  });
  afterEach(() => {
    environment.cipher = cipher;
  });

  it.each([
    ['', 'duTn1lsHk/lR6Y8rMEaQkA=='],
    ['Welcome@1', 'jyh2TTIZtxo65RHz7RwFBg=='],
    ['Grüße ₹ 1', 'C3uC8DHVYAMnKmkm9wC71g=='],
  ])('encrypts "%s" as the portal expects, and decrypts it', async (text, encrypted) => {
    expect(await encrypt(text)).toBe(encrypted);
    expect(await decrypt(encrypted)).toBe(text);
  });
});

it.each([
  ['Welcome@1', 'V2VsY29tZUAx'],
  ['é', '6Q=='],
  ['₹', '4oK5'],
])('sends "%s" as Base64', (text, encoded) => {
  expect(encodeBase64(text)).toBe(encoded);
});
