/** What was given can't be stored or asked for: a path, a value or a query that makes no sense. */
export class InvalidInput extends Error {
  override name = 'InvalidInput';
}
