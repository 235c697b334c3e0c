interface MarginProps {
  mobile?: number | string;
  /** For the layout with a pointer, which this app does not have. */
  desktop?: number | string;
}

/** @public */
export function Margin({ mobile }: MarginProps) {
  return <div style={{ height: mobile, flexShrink: 0 }} data-test-id="margin-mobile" />;
}
