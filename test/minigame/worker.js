/*
 * A mini-game platform for tests: a worker without a page, with the platform's object and nothing else of a browser that the
 * game could lean on. The test hands over the screen's canvas, then the package's own game.js runs.
 */
/* global importScripts */
const { OffscreenCanvas, WebGLRenderingContext, WebGL2RenderingContext, fetch, WebSocket, createImageBitmap } = self;
const listeners = {};
const listen = name => listener => (listeners[name] ??= []).push(listener);
const tell = (name, event) => (listeners[name] ?? []).forEach(listener => listener(event));
let stored;

/** Each of the package's scripts is a module of its own; the server wraps them in `define`. */
const modules = {};
let defined;
self.define = factory => (defined = factory);
function run(path) {
  if (!modules[path]) {
    importScripts(path);
    const module = (modules[path] = { exports: {} });
    defined(name => run(new URL(name, `http://package/${path}`).pathname.slice(1)), module, module.exports);
  }
  return modules[path].exports;
}

function isCodeForbidden() {
  try {
    // oxlint-disable-next-line no-new-func -- whether it is forbidden is the question
    return !new Function('return true')();
  } catch {
    return true;
  }
}

/**
 * Its language is some years old. Its canvases draw no ellipses, tell no events and only the width of texts, and its frames are told
 * no time. They offer WebGL 2, which shows nothing, and WebGL 1 without large indices.
 */
function impoverish() {
  for (const name of ['at', 'findLast', 'findLastIndex']) delete Array.prototype[name];
  delete Object.hasOwn;
  for (const name of ['at', 'replaceAll']) delete String.prototype[name];
  const [canvas, context] = [OffscreenCanvas.prototype, OffscreenCanvasRenderingContext2D.prototype];
  const graphics = WebGLRenderingContext.prototype;
  const { getExtension } = graphics;
  const { measureText } = context;
  const { requestAnimationFrame } = self;
  canvas.addEventListener = undefined;
  WebGL2RenderingContext.prototype.drawElements = () => {};
  graphics.getExtension = function (name) {
    return name === 'OES_element_index_uint' ? null : getExtension.call(this, name);
  };
  context.ellipse = undefined;
  context.measureText = function (text) {
    return { width: measureText.call(this, text).width };
  };
  self.requestAnimationFrame = draw => requestAnimationFrame(() => draw());
}

/** The platform's picture: something with `src` and `onload` that WebGL takes. */
class PlatformImage extends OffscreenCanvas {
  constructor() {
    super(1, 1);
    this.onload = this.onerror = null;
  }
  set src(address) {
    fetch(address)
      .then(answer => (answer.ok ? answer.blob() : Promise.reject(new Error(`status ${answer.status}`))))
      .then(createImageBitmap)
      .then(picture => {
        this.width = picture.width;
        this.height = picture.height;
        this.getContext('2d').drawImage(picture, 0, 0);
        this.onload?.();
      })
      .catch(error => this.onerror?.(error));
  }
}

function readFile({ filePath, encoding, success, fail }) {
  fetch(filePath)
    .then(answer => {
      if (!answer.ok) throw new Error(`${filePath}: no such file`);
      return encoding ? answer.text() : answer.arrayBuffer();
    })
    .then(
      data => success({ data }),
      error => fail({ errMsg: error.message }),
    );
}

function connectSocket({ url }) {
  const socket = new WebSocket(url);
  socket.binaryType = 'arraybuffer';
  return {
    send: ({ data }) => socket.send(data),
    close: ({ code, reason }) => socket.close(code, reason),
    onOpen: listener => (socket.onopen = listener),
    onMessage: listener => (socket.onmessage = listener),
    onClose: listener => (socket.onclose = listener),
    onError: listener => (socket.onerror = () => listener({ errMsg: 'connection failed' })),
  };
}

function createInnerAudioContext() {
  const nothing = () => {};
  return { play: nothing, pause: nothing, stop: nothing, destroy: nothing, onEnded: nothing, onError: nothing, onCanplay: nothing };
}

self.onmessage = async ({ data: { canvas, width, height, ...kept } }) => {
  stored = new Map(kept.stored);
  const { subpackages } = await fetch('game.json').then(answer => answer.json());
  const screen = [canvas];
  // a phone tells its size as it is held until it has turned the picture
  const [lying, upright] = [
    { windowWidth: width, windowHeight: height },
    { windowWidth: height, windowHeight: width },
  ];
  let isUpright = true;
  setTimeout(() => (isUpright = false), 50);
  self.wx = {
    createCanvas: () => screen.pop() ?? new OffscreenCanvas(1, 1),
    createImage: () => new PlatformImage(),
    getSystemInfoSync: () => ({ platform: 'android', system: 'test', pixelRatio: 1, ...(isUpright ? upright : lying) }),
    getLaunchOptionsSync: () => ({ query: {}, scene: 1001 }),
    onShow: listen('show'),
    onHide: listen('hide'),
    onTouchStart: listen('start'),
    onTouchMove: listen('move'),
    onTouchEnd: listen('end'),
    onTouchCancel: listen('cancel'),
    getStorageSync: key => stored.get(key) ?? '',
    setStorageSync: (key, value) => stored.set(key, value),
    removeStorageSync: key => stored.delete(key),
    clearStorageSync: () => stored.clear(),
    getStorageInfoSync: () => ({ keys: [...stored.keys()] }),
    getFileSystemManager: () => ({ readFile }),
    loadSubpackage: ({ name, success }) => {
      const { root } = subpackages.find(each => each.name === name);
      run(`${root}game.js`);
      success();
    },
    connectSocket,
    createInnerAudioContext,
    login: ({ success }) => success({ code: 'player-1' }),
    showModal: ({ success }) => success({ confirm: true }),
  };
  self.onmessage = ({ data }) => tell(data.phase, { changedTouches: [data.touch] });
  for (const name of [
    'OffscreenCanvas',
    'fetch',
    'WebSocket',
    'createImageBitmap',
    'XMLHttpRequest',
    'FontFace',
    'location',
    'navigator',
    'performance',
    'structuredClone',
    'queueMicrotask',
    'WebGLRenderingContext',
    'WebGL2RenderingContext',
    'Intl',
    'TextEncoder',
    'TextDecoder',
    'btoa',
    'atob',
    'crypto',
  ]) {
    for (let owner = self; owner; owner = Object.getPrototypeOf(owner)) delete owner[name];
  }
  impoverish();
  self.postMessage({ isCodeForbidden: isCodeForbidden(), hasPage: 'document' in self || 'window' in self });
  run('game.js');
};
