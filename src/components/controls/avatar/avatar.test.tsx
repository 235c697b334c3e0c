/*
 * Checks that the avatar follows its current src even when an earlier picture finishes loading
 * after it.
 */
import { act, render } from '@testing-library/react';
import { expect, it, onTestFinished, vi } from 'vitest';
import { AvatarWithPlaceholder } from './avatar';

it('shows a picture once it has loaded, whatever comes of an earlier one', () => {
  const images: HTMLImageElement[] = [];
  vi.stubGlobal('Image', function createImage() {
    // Newest first, so the loop below fires the load of /new.png before that of /old.png, the
    // order that could bring the old picture back.
    images.unshift(document.createElement('img'));
    return images[0];
  });
  onTestFinished(() => void vi.unstubAllGlobals());

  const { container, rerender } = render(<AvatarWithPlaceholder src="/old.png" />);
  rerender(<AvatarWithPlaceholder src="/new.png" />);
  expect(container.querySelector('img')).toBeNull();
  for (const image of images) act(() => void image.dispatchEvent(new Event('load')));
  expect(container.querySelector('img')?.getAttribute('src')).toBe('/new.png');
});
