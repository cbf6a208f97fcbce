export { default } from './thrown';
