/*
 * Checks which address the preview links to. `undefined` means that no anchor surrounds the text:
 * one without `href` would give an empty string.
 */
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { renderScreen } from '@/shell/testing/render-screen';

it.each([
  ['https://calls.example/1', 'https://calls.example/1'],
  ['www.calls.example/1', 'https://www.calls.example/1'],
  ['intent://calls.example/1', undefined],
])('%s leads to %s', async (url, href) => {
  await renderScreen(async () => {
    const { LinkPreview } = await import('./link-preview');
    return <LinkPreview url={url} />;
  });
  expect(screen.getByText(url).closest('a')?.href).toBe(href);
});
