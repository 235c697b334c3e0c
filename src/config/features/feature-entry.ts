import type { Source } from './source';

export interface FeatureEntry {
  name: string;
  state: boolean;
  data: unknown;
  /** Every value that texts have given, oldest first. */
  dataArray?: (string | null)[];
  /** Most recent first. */
  source: Source[];
  /** Names that must be on for this one to be on. */
  depends?: readonly string[];
  /** Keeps the entry available while it is switched off. */
  menu?: unknown;
  use?: (entry: FeatureEntry, ...args: unknown[]) => unknown;
  /** Marks a group header in lists; its members follow it. */
  children?: readonly unknown[];
}
