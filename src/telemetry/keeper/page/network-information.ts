/** What browsers tell of the connection, where they tell it. */
interface NetworkInformation extends EventTarget {
  effectiveType?: string;
  saveData?: boolean;
  downlink?: number;
  downlinkMax?: number;
  rtt?: number;
}

interface DeviceInformation {
  connection?: NetworkInformation;
  /** Gigabytes. */
  deviceMemory?: number;
  hardwareConcurrency?: number;
}

/** The browser's types know little of this, and older browsers lack most of it. */
export function getDeviceInformation(): DeviceInformation {
  return navigator;
}
