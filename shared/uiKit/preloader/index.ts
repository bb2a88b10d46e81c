export { Preloader, type PreloaderProps } from './Preloader';
