import { createOpenPromise } from '@/foundation/async';
import type { FlagDependencies } from './dependencies';
import { Flag } from './flag';
import { FlagCollection } from './flag-collection';
import type { FlagsMap } from './flags-map';

interface FlagsSource {
  flagsMap?: FlagsMap | string;
  /** The records that came with the document, if any did. */
  api_v1_helpers?: { data?: readonly unknown[] | null; error?: unknown };
  activeEmail?: string;
}

interface InitOptions {
  autoSync?: boolean;
  onError?: (error: unknown) => void;
}

/** The page's one collection. Plug-in scripts find the classes on it. */
export const mailFlags = Object.assign(new FlagCollection(), { Flag, FlagCollection });

const ready = createOpenPromise<FlagCollection>();

/** Waits for the first initialisation that succeeds, however many fail before it. */
export function getMailFlags(): Promise<FlagCollection> {
  return ready.promise;
}

export async function initMailFlags(
  dependencies: Partial<FlagDependencies>,
  source: FlagsSource,
  options: InitOptions = {},
): Promise<void> {
  try {
    prepare(dependencies, source);
    if (!source.api_v1_helpers?.data) await mailFlags.fetch();
    finish(source, options);
  } catch (error) {
    options.onError?.(error);
  }
}

/** Never asks the server. */
export function initMailSyncFlags(
  dependencies: Partial<FlagDependencies>,
  source: FlagsSource,
  options: InitOptions = {},
): void {
  try {
    prepare(dependencies, source);
    finish(source, options);
  } catch (error) {
    options.onError?.(error);
  }
}

function prepare(dependencies: Partial<FlagDependencies>, { flagsMap, api_v1_helpers }: FlagsSource): void {
  mailFlags.configure(dependencies);
  mailFlags.import(flagsMap);
  if (api_v1_helpers?.data) mailFlags.add(api_v1_helpers.data);
}

function finish({ activeEmail }: FlagsSource, { autoSync }: InitOptions): void {
  if (autoSync && activeEmail) mailFlags.setAutoSync(true, activeEmail);
  ready.resolve(mailFlags);
}
