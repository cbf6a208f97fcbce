import { rulesView } from '../rulesView';

export default rulesView('piggyBankExplainView', '存钱罐说明', [
  '每完成一局对局，存钱罐自动存入一些金币。',
  '存满目标金币后，即可付费开启存钱罐，罐内金币全部归你。',
  '首个存钱罐6元开启，之后的存钱罐容量更大，18元开启。',
  '存满后不再继续存入，请及时开启。',
  '存入的金币在开启之前不能使用。',
]);
