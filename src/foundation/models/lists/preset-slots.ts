interface Slots<M> {
  [slot: number]: M;
  readonly length: number;
}

/** Moves models to the slots that their order asks for, without searching the list for each of them. */
export class PresetSlots<M extends object> {
  private readonly slotByModel = new Map<M, number>();

  constructor(private readonly list: Slots<M>) {
    for (let slot = 0; slot < list.length; slot++) this.note(slot);
  }

  /** Swaps the model into its slot; false when it was there already. */
  place(model: M, slot: number): boolean {
    const current = this.list[slot];
    if (current === undefined || current === model) return false;
    // A model that is not noted yet was appended a moment ago.
    const oldSlot = this.slotByModel.get(model) ?? this.list.length - 1;
    this.list[slot] = model;
    this.list[oldSlot] = current;
    this.note(slot);
    this.note(oldSlot);
    return true;
  }

  private note(slot: number): void {
    const model = this.list[slot];
    if (model !== undefined) this.slotByModel.set(model, slot);
  }
}
