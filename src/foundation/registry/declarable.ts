export interface Declarable {
  /** Stands as the default of a key that whoever sets the registry up must supply. */
  claim: <T>() => T | undefined;
}

export const declarable: Declarable = Object.freeze({ claim: () => undefined });
