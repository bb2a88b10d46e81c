export { withFocusableAttribute as highlightOnFocus } from '../theme';
export { BaseActionCard, LabelledActionCard, SummarizedActionCard } from './ActionCard';
export { DetailedActionCard } from './DetailedActionCard';
export { LabelWithIcon } from './LabelWithIcon';
