/** The helper flag of a partner campaign's promo page. */
export const SPEC_PROJECT_PROMO_PAGE = { number: 466, title: 'dazuzozedo-promopage' } as const;

/** Lets the helper flags be read by their titles. */
export const SPEC_PROJECT_TITLES: Readonly<Record<number, string>> = {
  [SPEC_PROJECT_PROMO_PAGE.number]: SPEC_PROJECT_PROMO_PAGE.title,
};
