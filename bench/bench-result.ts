export interface BenchResult {
  group: string;
  name: string;
  /** Not a number where there is nothing to time: the note has the figure. */
  medianMs: number;
  /** How many times as long as what it is compared with. */
  ratio?: number;
  note?: string;
}
