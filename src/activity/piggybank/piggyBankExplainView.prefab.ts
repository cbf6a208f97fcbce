import { rulesView } from '../rulesView';

export default rulesView('piggyBankExplainView', '存钱罐说明', [
  '每打完一局牌，存钱罐都会自动为您存入金币。',
  '存满目标金币后，即可付费开启存钱罐，罐内金币全部归您。',
  '开启价格是6元或18元，以开启按钮上显示的为准。',
  '存满后不再继续存入，请及时开启。',
  '存入的金币在开启之前不能使用。',
]);
