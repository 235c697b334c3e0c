/*
 * Puts functions on `window` that make one kind of trouble each: an uncaught error, a rejected
 * promise, a failed request and a slow view. The first three carry the same token, so a search of
 * what gets reported can find it.
 */
import axios from 'axios';
import { userKeeper } from '@/foundation/page';
import { addHttpKeeperInterceptor, endViewReady } from '@/telemetry/keeper';

const token = 'sEcReT0123';
const headers = { Authorization: `Bearer ${token}` };

/** What can go wrong in a page, each once. */
window.troubles = {
  thrown() {
    setTimeout(() => {
      throw new TypeError(`thrown with Bearer ${token}`);
    });
  },
  rejected() {
    void Promise.reject({ message: 'rejected', config: { headers } });
  },
  async refused() {
    const client = axios.create({ baseURL: '/host/api/v1' });
    addHttpKeeperInterceptor(client, { log5XX: true });
    await client.get('/refused', { headers, params: { access_token: token } }).catch(() => undefined);
  },
  slow() {
    userKeeper.time('view-ready');
    const now = performance.now();
    // The clock stands 5000 ms ahead while `endViewReady` runs, so nobody has to wait. Deleting
    // the own property afterwards uncovers the prototype's `now` again.
    performance.now = () => now + 5000;
    endViewReady('week');
    Reflect.deleteProperty(performance, 'now');
  },
};

declare global {
  interface Window {
    troubles: Record<'thrown' | 'rejected' | 'refused' | 'slow', () => void | Promise<void>>;
  }
}
