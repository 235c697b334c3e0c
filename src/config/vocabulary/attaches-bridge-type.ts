/** Which part of the native side keeps attachments. */
export const AttachesBridgeType = {
  ZUNTAL: 'zuntal',
  MAIL_CORE: 'daro-reza',
  MAIL_CORE_LEGACY: 'daro-reza-legacy',
} as const;
export type AttachesBridgeType = (typeof AttachesBridgeType)[keyof typeof AttachesBridgeType];
