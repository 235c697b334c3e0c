import { type Location, NavigationType, useLocation, useNavigationType } from 'react-router';

export const locationHistory: { prevLocation: Location | null; currentLocation: Location | null } = {
  prevLocation: null,
  currentLocation: null,
};

/** Rendered once inside the router. It writes while drawing, so that the effects of a new page find it up to date. */
export function useTrackLocation(): void {
  const location = useLocation();
  const navigationType = useNavigationType();
  if (location === locationHistory.currentLocation) return;
  if (navigationType !== NavigationType.Replace)
    locationHistory.prevLocation = locationHistory.currentLocation;
  locationHistory.currentLocation = location;
}
