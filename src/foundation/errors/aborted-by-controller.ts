/**
 * An abort error that isAbortError recognises by its name, not its class.
 */
export class AbortedByController extends Error {
  static readonly NAME = 'AbortedByController';

  constructor(message = 'aborted by controller') {
    super(message);
    // Otherwise the name would be the inherited "Error", which isAbortError does not accept.
    this.name = AbortedByController.NAME;
  }
}
