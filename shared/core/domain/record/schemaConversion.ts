export * from './columnConversion';
export * from './recordConversion';
