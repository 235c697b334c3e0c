/*
 * What browsers have and only some versions of Node. A test that needs one of these brings its own, and the others run
 * the same on each version.
 */
for (const name of ['navigator', 'WebSocket', 'CloseEvent', 'ErrorEvent']) {
  Reflect.deleteProperty(globalThis, name);
}
