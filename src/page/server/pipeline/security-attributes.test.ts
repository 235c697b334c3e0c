import { expect, it } from 'vitest';
import { createServerSidePropsContext, ParvoIncomingMessage, setParvoContextData } from '../context';
import { getNonce, injectSecurityHtmlAttrs } from './security-attributes';

const secured = 'nonce="n" crossorigin="anonymous"';

it.each([
  ['<LINK title="a>b" nonce=old />', `<link title="a>b" ${secured}>`],
  ['<script crossorigin data-nocrossorigin></script>', '<script data-nocrossorigin nonce="n"></script>'],
  ['<style>/*<link>*/</style><link>', `<style nonce="n">/*<link>*/</style><link ${secured}>`],
  ['<script>a<b;"<style>"</script>', `<script ${secured}>a<b;"<style>"</script>`],
  [
    '<!--<script>--><a title="<link>"><title><link></title>',
    '<!--<script>--><a title="<link>"><title><link></title>',
  ],
])('secures the elements of %s and nothing that only looks like one', (html, expected) => {
  expect(injectSecurityHtmlAttrs(html, 'n')).toBe(expected);
});

it.each([
  ['header', 'abc', { nonce: 'abc' }],
  ['header', '', { nonce: 'error_getting_nonce', error: 'error_getting_nonce' }],
  ['other', '', { nonce: "<!--# echo var='request_id' -->", error: 'error_getting_nonce' }],
  ['ssi', 'abc', { nonce: "<!--# echo var='request_id' -->" }],
])('the nonce in the mode %s with the header "%s"', (mode, header, expected) => {
  const request = new ParvoIncomingMessage(setParvoContextData({ __HEADER_X_PARVO_CSP_NONCE: header }));
  expect(getNonce(createServerSidePropsContext(request, {}), mode)).toEqual(expected);
});
