/** The colour of the page, for those who draw before any style sheet is there. */
export const PAGE_BACKGROUNDS = { light: '#ffffff', dark: '#19191A' };
