export { dimmedWhilePressed, Pressable, type PressableProps } from './Pressable';
