/*
 * Prints one sample phrase in each text style of the kit, so that sizes and weights can be
 * compared line by line. Each line names its own style and level. Most pass Component to choose
 * the element, so titles here are plain div elements and add no headings to the page's outline.
 */
import { Caption, EllipsisText, Footnote, Headline, Paragraph, Subhead, Text, Title } from '@/kit';
import { Section } from '../section';

/**
 * One short phrase for all the styles keeps differences down to the type itself; the paragraph and
 * the ellipsis sample use longer text, since they show wrapping and cutting.
 */
const SAMPLE = 'Съешь ещё этих мягких булок';

export function TypographySection() {
  return (
    <Section id="typography" title="Текст">
      {(['1', '2', '3'] as const).map((level) => (
        <Title key={level} level={level} Component="div">
          Title {level}. {SAMPLE}
        </Title>
      ))}
      {(['1', '2'] as const).map((level) => (
        <Headline key={level} level={level} Component="div">
          Headline {level}. {SAMPLE}
        </Headline>
      ))}
      {(['1', '2', '3'] as const).map((weight) => (
        <Text key={weight} weight={weight} Component="div">
          Text, weight {weight}. {SAMPLE}
        </Text>
      ))}
      <Paragraph Component="p">
        Paragraph. Длинный текст с высокой строкой, который читают, а не просматривают: условия, описания,
        объяснения.
      </Paragraph>
      <Subhead Component="div">Subhead. {SAMPLE}</Subhead>
      <Footnote Component="div">Footnote. {SAMPLE}</Footnote>
      <Footnote Component="div" caps>
        Footnote caps. {SAMPLE}
      </Footnote>
      {(['1', '2', '3'] as const).map((level) => (
        <Caption key={level} level={level} Component="div">
          Caption {level}. {SAMPLE}
        </Caption>
      ))}
      <Text>
        <EllipsisText maxWidth={240}>Обрезается многоточием, когда места не хватает</EllipsisText>
      </Text>
    </Section>
  );
}
