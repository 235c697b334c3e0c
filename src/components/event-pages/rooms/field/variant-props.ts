/** What both ways of booking a room get from the row. */
export interface VariantProps {
  /** Rooms and place have a row each, instead of one prompt for both. */
  isConfroomFieldVisible: boolean;
  onFieldClick: () => void;
  onLocationClick: () => void;
}
