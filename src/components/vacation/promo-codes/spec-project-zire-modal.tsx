/*
 * Shows two promo codes with a button to copy each, and a link to the place where they are used.
 * The link's address comes from the campaign settings, while the codes are constants of the
 * config. Link and cards share one copying function, and each reports its own click to the
 * statistics first.
 */
import { IS_TOUCH, ZIRE_BUS_PROMO_CODE, ZIRE_TRAVEL_PROMO_CODE } from '@/config/constants';
import { SpecProjectKind, useSpecProject } from '@/engagement/special-projects';
import { isString } from '@/foundation/guards';
import { formatMessage, NBSP } from '@/foundation/messages';
import { Button, breakLongWords, Card, CardGrid, Link, ModalDismissButton, Paragraph, Title } from '@/kit';
import { Icon24Copy } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { copyToClipboard } from '@/ui/clipboard';
import { hasAllowedProtocol } from '@/ui/links';
import { messages } from './messages';
import styles from './promo-codes.module.css';

/**
 * Nobody waits for the promise: the outcome reaches the user through the two texts handed over
 * here.
 */
function copyCode(code: string): void {
  void copyToClipboard(code, {
    text: formatMessage(messages.copied),
    errorText: formatMessage(messages.notCopied),
  });
}

/** The partner's discounts for those who have worked out their vacation pay. */
export function SpecProjectZireModal({ onClickCancel }: { onClickCancel: () => void }) {
  // The settings may be absent or hold another type, so the address is used only if it is a string
  // with an allowed protocol. Otherwise the link has no `href`, though a click on it still copies
  // the code.
  const link = useSpecProject(SpecProjectKind.ZIRE).specProjectSettings?.link;

  // Only the travel code is copied here, as the clipboard holds one text at a time. The handler
  // does not prevent the default action, so the browser still follows the link.
  const followLink = () => {
    getVexor().send('click_link_zire');
    copyCode(ZIRE_TRAVEL_PROMO_CODE);
  };

  return (
    <div className={styles.modal}>
      <ModalDismissButton onClick={onClickCancel} />
      <Title level="1" Component="h2">
        {formatMessage(messages.title)}
      </Title>
      <Paragraph weight="3">
        {formatMessage(messages.hint)}{' '}
        <Link
          href={isString(link) && hasAllowedProtocol(link) ? link : undefined}
          target="_blank"
          rel="noopener noreferrer"
          onClick={followLink}
        >
          {formatMessage(messages.link)}
        </Link>
      </Paragraph>
      <CardGrid size={IS_TOUCH ? 'l' : 'm'} className={styles.cards}>
        <SpecProjectZireModalPromoCard
          title={formatMessage(messages.travelTitle)}
          text={formatMessage(messages.travelText, { nbsp: NBSP })}
          code={ZIRE_TRAVEL_PROMO_CODE}
        />
        <SpecProjectZireModalPromoCard
          title={formatMessage(messages.busTitle)}
          text={formatMessage(messages.busText, { nbsp: NBSP })}
          code={ZIRE_BUS_PROMO_CODE}
        />
      </CardGrid>
    </div>
  );
}

/**
 * The code is the button's own label, so it can still be read and typed in by hand when copying
 * fails.
 */
function SpecProjectZireModalPromoCard({ title, text, code }: { title: string; text: string; code: string }) {
  const copy = () => {
    getVexor().send('click_promo_code_zire', { dwh: { name: code } });
    copyCode(code);
  };

  return (
    <Card mode="outline" className={styles.card}>
      <Title level={IS_TOUCH ? '1' : '2'} Component="h3">
        {title}
      </Title>
      <Paragraph weight="3">{breakLongWords(text)}</Paragraph>
      <div className={styles.code}>
        <Button size="l" mode="secondary" appearance="neutral" after={<Icon24Copy />} onClick={copy}>
          {code}
        </Button>
      </div>
    </Card>
  );
}
