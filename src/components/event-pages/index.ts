/**
 * Makes this path a module, though one that exports no names.
 */
export {};
