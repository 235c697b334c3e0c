/**
 * The outcome of work on a connection, or a failure when the browser closes the connection under it, as it does
 * when the site's data are cleared or its disk fails. Requests of that moment may never be answered.
 */
export function untilLost<T>(db: IDBDatabase, work: () => T | Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const fail = (): void => reject(new Error('The browser has closed the database'));
    db.addEventListener('close', fail);
    const run = async (): Promise<void> => {
      try {
        resolve(await work());
      } catch (error) {
        reject(error);
      } finally {
        db.removeEventListener('close', fail);
      }
    };
    void run();
  });
}
