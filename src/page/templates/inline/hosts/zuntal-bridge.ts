import { boot } from '../boot-globals';

// The messenger puts its end of the bridge on the page. Whatever that answers or throws becomes a promise here.
const messenger = boot.ZuntalBridge;
if (messenger) boot.ZuntalBridge = { send: async (name, payload) => messenger.send(name, payload) };
