/** Whether a component that is observed for its model reads renders right now. */
export const observedRender = { isActive: false };
