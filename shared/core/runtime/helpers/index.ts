export * from './attachments';
export * from './conditional';
export * from './dates';
export * from './email';
export * from './fileNames';
export * from './geolocation';
export * from './identifiers';
export * from './texts';
