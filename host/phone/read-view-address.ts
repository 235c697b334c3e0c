export interface ShownView {
  isWeek: boolean;
  /** Midnight on the phone's clock. */
  day: Date;
}

/** The agenda, day or week at an address of the page; nothing for any other screen. */
export function readViewAddress(address: string): ShownView | undefined {
  const [, view, year, month, day] = /\/(agenda|day|week)\/(\d+)[/-](\d+)[/-](\d+)/.exec(address) ?? [];
  if (view) return { isWeek: view === 'week', day: new Date(Number(year), Number(month) - 1, Number(day)) };
  // A link from outside may name a moment.
  const ms = Number(/\/agenda\/(\d+)/.exec(address)?.[1]);
  return ms ? { isWeek: false, day: new Date(new Date(ms).setHours(0, 0, 0, 0)) } : undefined;
}
