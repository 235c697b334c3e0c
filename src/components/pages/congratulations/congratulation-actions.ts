/*
 * Holds what the user does on the greeting page and the requests for a text. The address sets the
 * state up, the wish and chip actions change it, and a search is made from whatever it holds at
 * that moment. Choosing a length starts a search at once. Several searches may run together, so
 * each one that starts takes over latestSearchUid, and the handlers let only its holder change the
 * page.
 */
import { noop } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { createGlobalAction, defineActionsOf } from '@/foundation/state';
import { getSearchParams } from '@/navigation';
import {
  CONGRATULATIONS_INITIAL_STATE,
  type CongratulationTextLength,
  congratulationsPageState as state,
} from '@/ui/state';
import { notifyStack } from '@/ui/toasts';
import { buildUserContext } from './build-user-context';
import { CONGRATULATION_PAGE_CONFIGS } from './congratulation-configs';
import { congratulationSource } from './congratulation-source';
import { CongratulationKind } from './congratulation-vocabulary';
import { messages } from './messages';

const DEFAULT_NAME = 'Друг';

interface CongratulationSearch {
  wishText: string | undefined;
  selectedChips: readonly string[];
  name: string | undefined;
  length: CongratulationTextLength;
  type: string;
}

/** Only its answer counts: an older one would not fit the chosen length. */
let latestSearchUid: string | undefined;

/** Nothing of an earlier visit stays, not even an answer that is still on its way. */
export function initCongratulationsPageFromUrl(search: string): void {
  // The name is taken only along with a known kind; any other address opens the initial state. An
  // empty name becomes undefined, which lets the default names step in.
  const { congratulationType, userName } = getSearchParams(search);
  const kind = Object.values(CongratulationKind).find((known) => known === congratulationType);
  // With no uid remembered, a search begun earlier matches nothing when it settles, so it neither
  // writes a text nor shows an error.
  latestSearchUid = undefined;
  state.set(() => ({
    ...CONGRATULATIONS_INITIAL_STATE,
    ...(kind && { kind, userName: userName || undefined }),
  }));
}

const defineAction = defineActionsOf(state);

export const setWish = defineAction('setWish', (_now, wishText: string) => ({ wishText }));

/**
 * A second click takes the chip away. The order is that of the clicks: Love, Travel, then Love
 * twice more gives Travel, Love, and the request lists them so.
 */
export const clickOnChip = defineAction('clickOnChip', ({ selectedChips }, chipType: string) => ({
  selectedChips: selectedChips.includes(chipType)
    ? selectedChips.filter((chip) => chip !== chipType)
    : [...selectedChips, chipType],
}));

const searchCongratulation = createGlobalAction(
  `${state.name}/searchCongratulation`,
  async ({ wishText, selectedChips, name = DEFAULT_NAME, length, type }: CongratulationSearch) => {
    const userContext = buildUserContext(wishText, selectedChips);
    const { response } = await congratulationSource.search({ userContext, name, length, holiday: type });
    return { response };
  },
);

// The previous text is left in place, so it can stay on the screen while the next one is written.
state.on(searchCongratulation.pending, ({ meta }) => {
  latestSearchUid = meta.uid;
  state.set(() => ({ loading: true }));
});

// An outdated answer leaves the loading flag alone too, for the newer search is still running.
state.on(searchCongratulation.fulfilled, ({ meta, payload }) => {
  if (meta.uid === latestSearchUid) state.set(() => ({ ...payload, loading: false }));
});

state.on(searchCongratulation.rejected, ({ meta }) => {
  if (meta.uid !== latestSearchUid) return;
  notifyStack.showError({ error: formatMessage(messages.failed), withButton: false });
  state.set(() => ({ loading: false }));
});

/** Asks for a text by all that has been chosen so far. */
export function generateCongratulation(): void {
  const { wishText, selectedChips, userName, length, kind } = state.get();
  const { type } = CONGRATULATION_PAGE_CONFIGS[kind];
  // The rejected handler has already told the user, so the promise is only kept from ending as an
  // unhandled rejection.
  searchCongratulation({ wishText, selectedChips, name: userName, length, type }).catch(noop);
}

export const selectLenght = createGlobalAction(
  `${state.name}/selectLenght`,
  (length: CongratulationTextLength) => ({ length }),
);

// The length has to be stored first, because generateCongratulation reads it back from the state.
state.on(selectLenght.fulfilled, ({ payload }) => {
  state.set(() => payload);
  generateCongratulation();
});
