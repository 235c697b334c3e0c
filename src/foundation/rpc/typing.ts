function keep<T>(value: T): T {
  return value;
}

// These only carry static descriptions of an API's methods: at run time they give back what they get.
export const addTyping = keep;
export const createTyping = keep;
export const addOpenapiTyping = keep;
export const createOpenapiTyping = keep;
