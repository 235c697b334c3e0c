/*
 * Shows avatars at several sizes and cards in their outline, shadow and default modes. Nothing
 * here holds state.
 */
import {
  Avatar,
  Button,
  Card,
  CardGrid,
  getAvatarFallbackIconSize,
  Header,
  Paragraph,
  Separator,
} from '@/kit';
import { Icon24User } from '@/kit/icons';
import { Row, Section } from '../section';

/**
 * Pixel sizes, also used as React keys, so each may appear once.
 */
const SIZES = [16, 20, 32, 48, 64];

export function SurfacesSection() {
  return (
    <Section id="surfaces" title="Карточки и лица">
      <Row name="Аватары">
        {SIZES.map((size) => {
          // The icon is scaled to the avatar by the kit's own helper, so a size added to the list
          // needs no icon size beside it. The avatar with initials is given no icon.
          const icon = getAvatarFallbackIconSize(size);
          return <Avatar key={size} size={size} fallbackIcon={<Icon24User width={icon} height={icon} />} />;
        })}
        <Avatar size={48} initials="АП" />
      </Row>
      <CardGrid size="l">
        <Card mode="outline">
          <Header>С рамкой</Header>
          <Paragraph>Карточка отделяет одно от другого, не повышая голоса.</Paragraph>
          <Separator wide />
          <Button mode="secondary" appearance="neutral">
            Подробнее
          </Button>
        </Card>
        <Card mode="shadow">
          <Header>С тенью</Header>
        </Card>
        <Card>
          <Header>На подложке</Header>
        </Card>
      </CardGrid>
    </Section>
  );
}
