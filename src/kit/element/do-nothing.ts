/** For controls that answer a press though nobody listens, and inputs that report through their click alone. */
export const doNothing = (): void => {};
