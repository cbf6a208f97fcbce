const canvas = document.getElementById('screen').transferControlToOffscreen();
const game = new Worker('worker.js');
game.onmessage = ({ data }) => (window.surroundings = data);
game.onerror = event => console.error(`${event.message} (${event.filename}:${event.lineno})`);
game.postMessage({ canvas, width: 1280, height: 720, stored: Object.entries(localStorage) }, [canvas]);

const touch = (phase, { clientX, clientY }) => game.postMessage({ phase, touch: { identifier: 0, clientX, clientY } });
addEventListener('mousedown', event => touch('start', event));
addEventListener('mouseup', event => touch('end', event));
