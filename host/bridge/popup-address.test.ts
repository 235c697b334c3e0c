import { expect, it } from 'vitest';
import { readPopupAddress } from './popup-address';

const origin = 'http://localhost:8080';

it.each([
  [`${origin}/create?title=A`, 'page'],
  // The calendar itself sends these away; opening it for them again would never end.
  [`${origin}/access/event?id=4`, 'web'],
  [`${origin}/?action=calendar-edit&calendar=5`, 'web'],
  ['https://korvalo.example/create', 'web'],
  ['portal://MailApp/openMessage?messageID=17', 'app'],
])('%s is a screen of the kind "%s"', (address, kind) => {
  expect(readPopupAddress(address, origin).kind).toBe(kind);
});
