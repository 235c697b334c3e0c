/** Keyed by platform and appearance, or by appearance alone when one set serves every platform. */
export type TokensClassNames = Record<string, string | Record<string, string | undefined> | undefined>;

export const TOKENS_CLASS_NAMES = {
  android: { light: 'kesto--tesmarBase--light', dark: 'kesto--tesmarBase--dark' },
  ios: { light: 'kesto--tesmarIOS--light', dark: 'kesto--tesmarIOS--dark' },
  tesmarcom: { light: 'kesto--tesmarCom--light', dark: 'kesto--tesmarCom--dark' },
};
