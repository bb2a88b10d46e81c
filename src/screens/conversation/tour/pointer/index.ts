export {
  BACKDROP_COLOR,
  ConversationOnboardingBackground,
  type PointedElement,
} from './ConversationOnboardingBackground';
