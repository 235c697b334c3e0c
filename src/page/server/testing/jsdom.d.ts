/** As much of it as the tests use that read the server's documents where there is no window. */
declare module 'jsdom' {
  export class JSDOM {
    constructor(html: string);
    readonly window: { document: Document };
  }
}
