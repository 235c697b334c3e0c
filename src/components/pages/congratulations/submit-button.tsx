/*
 * Draws the wide accent button with an icon before its label; the waiting look is spread last, so
 * its props win over those set here.
 */
import type { ComponentType } from 'react';
import { useWaitingLook } from '@/components/event-form';
import { Button } from '@/kit';

interface SubmitButtonProps {
  text: string;
  Icon: ComponentType;
  loading?: boolean;
  onClick: () => void;
}

export function SubmitButton({ text, Icon, loading, onClick }: SubmitButtonProps) {
  const look = useWaitingLook({ loading, children: text });
  return <Button size="l" appearance="accent" stretched before={<Icon />} onClick={onClick} {...look} />;
}
