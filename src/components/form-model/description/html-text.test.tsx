/*
 * Checks that the end of a long description can still be read, its link included, when the markup
 * is too long to be drawn as it is.
 */
import { render, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { HtmlText } from './html-text';

it('shows the end of a letter whose markup is many times as long as its text', async () => {
  const toLine = (text: string) =>
    `<p class="Plain"><span lang="RU" style="font-size:11.0pt;font-family:&quot;Calibri&quot;,sans-serif">${text}<o:p></o:p></span></p>`;
  const lines = Array.from({ length: 400 }, (_, index) => toLine(`Строка ${index}.`)).join('');
  const end = toLine('Войти: <a href="https://call.example/7">звонок</a> &lt;b&gt;');
  const { container } = render(<HtmlText value={lines + end} />);
  // The wait is needed: a long text is drawn by timers after the first render, and its end comes
  // last.
  const link = await screen.findByRole('link');
  const shown = container.textContent;
  const missing = Array.from({ length: 400 }, (_, index) => `Строка ${index}.`).filter(
    (line) => !shown?.includes(line),
  );
  expect(missing).toEqual([]);
  expect(shown).toContain('<b>');
  expect(link.getAttribute('href')).toBe('https://call.example/7');
});

it('shows what stands behind a picture that is written out in the text', async () => {
  // 8 × 30,000 makes 240,000 characters, more than are read of a description, so the link shows
  // only if the picture is taken out first.
  const logo = `<img src="data:image/png;base64,${'iVBORw0K'.repeat(30_000)}">`;
  render(<HtmlText value={`<p>Зовём</p>${logo}<p>Войти: <a href="https://call.example/7">звонок</a></p>`} />);
  expect((await screen.findByRole('link')).getAttribute('href')).toBe('https://call.example/7');
});
