/**
 * Four error types whose messages carry the offending id or value, so that a catcher can tell the
 * cases apart by class instead of text.
 */
export class IdIsEmptyError extends Error {
  constructor(value: unknown) {
    super(`Provided id is empty. value - ${value}`);
  }
}

export class DuplicateIdsError extends Error {
  constructor(id: string) {
    super(`Dublicate id "${id}"`);
  }
}

export class GetPropsNullableError extends Error {
  constructor(id: string) {
    super(`getProps is null at item id - "${id}"`);
  }
}

export class HelperDoesntExistError extends Error {
  constructor(id: string) {
    super(`Helper ${id} doesn't exist`);
  }
}
