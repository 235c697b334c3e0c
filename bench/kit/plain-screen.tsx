import { Button, Text } from '../../src/kit';

/** The least that a screen can need: a sentence and an answer to it. */
const PlainScreen = () => (
  <>
    <Text>Удалить событие?</Text>
    <Button size="l">Удалить</Button>
  </>
);

Object.assign(globalThis, { PlainScreen });
