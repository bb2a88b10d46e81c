/** `ZSchemaConversion`: between the app's columns and values and those of the back end. */
export * from './columns';
export * from './records';
