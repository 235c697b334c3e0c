const CRC_POLYNOMIAL = 0xedb88320;

/** Of each UTF-16 unit only the low byte counts. */
function crc32(text: string): number {
  let crc = ~0;
  for (let index = 0; index < text.length; index++) {
    crc ^= text.charCodeAt(index) & 0xff;
    for (let bit = 0; bit < 8; bit++) crc = crc & 1 ? (crc >>> 1) ^ CRC_POLYNOMIAL : crc >>> 1;
  }
  return ~crc >>> 0;
}

/** A draw without chance: the same text gives the same answer on every device. */
export function isSampled(saltedUser: string, permille: number | null | undefined): boolean {
  return crc32(saltedUser) % 1000 < (permille ?? 0);
}
