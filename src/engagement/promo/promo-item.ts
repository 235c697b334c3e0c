/** The labels of the mark that an advertisement must carry. */
const AdvertiserDescriptionKeys = {
  Subject: 'Объект рекламы',
  Advertiser: 'Рекламодатель',
  INN: 'ИНН',
} as const;
export type AdDescription = Partial<
  Record<(typeof AdvertiserDescriptionKeys)[keyof typeof AdvertiserDescriptionKeys], string>
>;

/** The properties of an item that decide when it shows. */
export interface ItemRules {
  isModelEnabledCheck: () => boolean;
  showInActiveTabOnly: boolean;
  ignoreRedrawOnVisibilityChange: boolean;
  hideOnRedraw: boolean;
  ignoreTestOnRedraw: boolean;
  markAsCompleted: boolean;
  closeLimit: number;
  showLimit: number;
  /** Seconds. */
  showInterval: number;
  /** Milliseconds. */
  showDelay: number;
  ignorePromoShowInterval: boolean;
}

export type CallbackName =
  `on${'Close' | 'Complete' | 'Snooze' | 'Show' | 'Hide' | 'Reset' | 'Destroy' | 'Optional'}`;
export type ItemCallbacks = Partial<Record<CallbackName, (item: PromoItem) => unknown>>;

export type ItemTest = (pass: () => void, fail: (error?: unknown) => void, item: PromoItem) => void;

/** What the manager needs of a promo. The asynchronous steps fail by rejecting. */
export interface PromoItem {
  readonly id: string;
  get<Name extends keyof ItemRules>(name: Name): ItemRules[Name];
  injectManagerHandlers(handlers: ItemCallbacks): void;
  fetchStore(): Promise<unknown>;
  fetch(): Promise<unknown>;
  test(): Promise<unknown>;
  preload(): Promise<unknown>;
  getParent(): HTMLElement | null;
  isTargetVisible(): boolean;
  isVisible(): boolean;
  isBeShowen(): boolean;
  isComplete(): boolean;
  ignoreTimeLimit(): boolean;
  getShowCount(): number;
  getCloseCount(): number;
  /** Seconds; 0 for never. */
  getShowTime(): number;
  show(): void;
  redraw(): void;
  hide(): void;
  close(): void;
  complete(): void;
  snooze(): void;
  reset(): Promise<unknown>;
  destroy(): void;
}

/** The verdict takes effect on the next turn of the event loop. */
export function runItemTest(test: ItemTest, item: PromoItem): Promise<void> {
  return new Promise((resolve, reject) => {
    test(
      () => void setTimeout(resolve),
      (error) => void setTimeout(() => reject(error)),
      item,
    );
  });
}
