/** A request has gone through: the user is signed in after all. */
export const REQUEST_SUCCESS = 'request:success';

export const zuntalBridgeEvents = new EventTarget();
