/** One measured way of doing one piece of work; rows of a group stand side by side. */
export interface BenchResult {
  group: string;
  name: string;
  medianMs: number;
  /** Against the best alternative of the group: 1 is equal, below 1 is faster. */
  ratio?: number;
  note?: string;
}
