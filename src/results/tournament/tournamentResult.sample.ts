import sample from './tournamentResultNew.sample';

export default sample;
