export { default } from '../../activity/vip/vipConfigView.sample';
