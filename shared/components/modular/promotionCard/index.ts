export { ConnectedPromotionCard, PromotionCard, usePromotionCardPropsFromVariant } from './PromotionCard';
export { useCanShowPromotionCard } from './useCanShowPromotionCard';
