const CHARACTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';

export function createCaptchaText(): string {
  const randomCharacter = () => CHARACTERS[Math.floor(Math.random() * CHARACTERS.length)];
  return Array.from({ length: 5 }, randomCharacter).join('');
}

/**
 * Returns the characters in words: "small a, capital B, 0". Screen readers need this, and some characters look alike.
 */
export function spellOutCaptcha(captcha: string): string {
  return captcha
    .replace(/[a-z]/g, 'small $&, ')
    .replace(/[A-Z]/g, 'capital $&, ')
    .replace(/\d/g, '$&, ')
    .replace(/, $/, '');
}
