/** Gives errors a JSON form, without which logs and statistics would show them as empty records. */
export function defineErrorJson(): void {
  Object.defineProperty(Error.prototype, 'toJSON', {
    configurable: true,
    writable: true,
    value(this: Error) {
      return { name: this.name, message: this.message, stack: this.stack };
    },
  });
}
