import { boot } from '../boot-globals';

declare const $LOGGER: {
  preset: string;
  presetSource?: string;
  /** Where the presets of that source lie. */
  presetUrl?: string;
  release: string;
  ostrelExps: string;
};

// Errors wait here until the app's own logger takes them over.
const runtimeErrors: NonNullable<typeof boot.runtimeErrors> = {
  _: [],
  add(entry) {
    this._.push(entry);
  },
};
boot.runtimeErrors = runtimeErrors;

const { preset, presetSource, presetUrl, release, ostrelExps } = $LOGGER;
const isSilent = preset === 'false';
boot.coreLogger?.init({
  ...(presetSource && { presetSource }),
  presetUrl,
  // `add` is looked up at each error: the app puts its own in place when it takes over.
  reporters: [(error: unknown, rule: unknown) => runtimeErrors.add([error, rule])],
  errors: { silent: isSilent, preset: isSilent ? false : preset },
  meta: { release, ostrelExps },
});
