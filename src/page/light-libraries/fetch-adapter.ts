/** Requests go by XHR, the first of the adapters, which every web view has. */
export const getFetch = () => false;
export const isFetchAdapter = () => false;
