import coreKeeperSource from './keeper.inline.ts?inline-script';
import userKeeperSource from './user-keeper.inline.ts?inline-script';

/** A classic script that defines `userKeeper`, the recorder of boot marks. It runs before everything else. */
export const userKeeperInlineSource = userKeeperSource;

/** A classic script that defines `coreKeeper`, the page's performance keeper. */
export const coreKeeperInlineSource = coreKeeperSource;
