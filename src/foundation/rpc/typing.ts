function keep<T>(value: T): T {
  return value;
}

// These only carry static descriptions of an API's methods: at run time they give back what they get.
/** @public */
export const addTyping = keep;
/** @public */
export const createTyping = keep;
/** @public */
export const addOpenapiTyping = keep;
/** @public */
export const createOpenapiTyping = keep;
