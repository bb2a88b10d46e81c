export { untilLoaded } from 'platform/internal/untilLoaded';
