const canvas = document.getElementById('screen').transferControlToOffscreen();
const game = new Worker('worker.js');
game.onmessage = ({ data }) => (window.surroundings = data);
game.onerror = event => console.error(`${event.message} (${event.filename}:${event.lineno})`);
game.postMessage({ canvas, width: 1280, height: 720 }, [canvas]);
