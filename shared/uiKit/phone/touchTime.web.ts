/** A busy browser tells of touches late. Taken for their time, the delay would make a flick look like a finger at rest. */
export const getTouchTime = (): number => window.event?.timeStamp ?? performance.now();
