/**
 * Both turn null and undefined into an empty string; trimValueEnd keeps leading blanks.
 */
export const trimValue = (text?: string | null) => text?.trim() ?? '';
export const trimValueEnd = (text?: string | null) => text?.trimEnd() ?? '';
