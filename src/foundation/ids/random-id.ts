const ID_LENGTH = 10;

/** Ten characters from 0-9 and a-z: enough to tell requests apart, not meant as a secret. */
export function randomId(): string {
  return Math.random()
    .toString(36)
    .slice(2, 2 + ID_LENGTH)
    .padStart(ID_LENGTH, '0');
}
