let excluded: readonly string[] = [
  'SearchEvents',
  'FetchInbox',
  'FetchHasInboxEvents',
  'FetchHasInboxEventsWithEvents',
];

/** Start-up hands in the setting: this folder also runs where there are none. */
export function setOfflineFirstExclusions(names: readonly string[]): void {
  excluded = names;
}

/** Whether the operation asks the server first although local answers usually come first. */
export function isOfflineFirstExcluded(name: string): boolean {
  return excluded.includes(name);
}
