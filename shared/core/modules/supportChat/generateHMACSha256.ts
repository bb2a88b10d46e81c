import { BLOCK_BYTES } from '../../runtime/digests/blocks';
import { sha256 } from '../../runtime/digests/sha256';

const encodings = {
  hex: (bytes: Uint8Array) => Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join(''),
  base64: (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes)),
};

/** Signs a text, so that whoever holds the key can tell that it comes from another holder of it (RFC 2104). */
export function generateHMACSha256(message: string, key: string, encoding: keyof typeof encodings): string {
  const encode = (text: string) => new TextEncoder().encode(text);
  const keyBytes = encode(key);
  const block = new Uint8Array(BLOCK_BYTES);
  block.set(keyBytes.length > BLOCK_BYTES ? sha256(keyBytes) : keyBytes);
  const hashWithKey = (mask: number, bytes: Uint8Array) =>
    sha256(Uint8Array.of(...block.map((byte) => byte ^ mask), ...bytes));
  return encodings[encoding](hashWithKey(0x5c, hashWithKey(0x36, encode(message))));
}
