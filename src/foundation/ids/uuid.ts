/** A random UUID (version 4) in lower case. The platform's own generator is missing in the oldest web views. */
export function createUuid(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  return Array.from(bytes, (byte, index) => {
    // The version and the variant have fixed places.
    if (index === 6) return toHex((byte & 0x0f) | 0x40);
    if (index === 8) return toHex((byte & 0x3f) | 0x80);
    return toHex(byte);
  })
    .join('')
    .replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
}

function toHex(byte: number): string {
  return byte.toString(16).padStart(2, '0');
}
