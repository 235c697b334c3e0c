import { Dice } from '../../../host/offline/random/dice';

/**
 * Throws that belong to one step of a story. Each choice draws a lot of its own, by its name: where another choice is
 * missing, as in a story that was made shorter, the rest is chosen as before.
 */
export class Lots extends Dice {
  constructor(private readonly seed: string) {
    super(toNumber(seed));
  }

  /** The heavier, the more likely. */
  draw<T>(choices: readonly { name: string; weight: number; choice: T }[]): T | undefined {
    const lots = choices.map(({ name, weight, choice }) => {
      const share = (1 + new Dice(toNumber(`${this.seed} ${name}`)).below(1e6)) / 1e6;
      return { choice, lot: share ** (1 / weight) };
    });
    return lots.sort((one, other) => other.lot - one.lot)[0]?.choice;
  }
}

function toNumber(text: string): number {
  let hash = 0;
  for (const letter of text) hash = (Math.imul(hash, 31) + letter.charCodeAt(0)) | 0;
  return hash;
}
