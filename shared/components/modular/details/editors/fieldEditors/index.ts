export { CurrencyEditor, NumberEditor } from './amountEditors';
export { LongTextEditor, ShortTextEditor } from './textEditors';
export { openUrlInNewTab, urlMatcher, useUrlMatcherForTextInput } from './urlMatcher';
