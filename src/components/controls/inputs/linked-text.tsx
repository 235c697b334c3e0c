import { tokenize } from 'linkifyjs';
import { type MouseEvent, useMemo } from 'react';
import { useEventFormState } from '@/components/form-services';
import { Link } from '@/kit';
import { getVexor } from '@/telemetry/radar';
import { openLink } from '@/ui/links';
import { getTestIdProps } from '@/ui/test-attributes';
import { useClickerLinks } from '../clicker-links/use-clicker-links';

/** A text whose secure addresses open through the server's link check. */
export function LinkedText({ text, testId }: { text: string; testId?: string }) {
  const { mode } = useEventFormState();
  const links = useClickerLinks(text);
  const pieces = useMemo(() => tokenize(text), [text]);

  const open = (event: MouseEvent, clickerLink: string | undefined) => {
    event.stopPropagation();
    // Otherwise the browser would follow `href`, which is the bare address.
    event.preventDefault();
    // While an entry has no `clickerLink`, a click does nothing and isn't counted.
    if (!clickerLink) return;
    getVexor().send(mode === 'create' ? 'create_click_description_link' : 'edit_click_description_link');
    openLink(clickerLink, '_blank');
  };

  return (
    <>
      {pieces.map((piece) => {
        const address = piece.toString();
        const isAddress = piece.t === 'url' && address.startsWith('https://');
        const link = isAddress && links.find(({ original }) => original === address);
        if (!link) return address;
        return (
          <Link
            key={piece.startIndex()}
            href={address}
            target="_blank"
            rel="noopener noreferrer"
            onClick={(event) => open(event, link.clickerLink)}
            {...getTestIdProps(`${testId ? `${testId}-` : ''}link-${encodeURIComponent(address)}`)}
          >
            {address}
          </Link>
        );
      })}
    </>
  );
}
