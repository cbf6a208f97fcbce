declare module '../sdkconst' {
  interface Services {
    sceneManager: SceneManager;
  }
}

export interface CurSceneData {
  /** The scene's prefab. */
  getName(): string;
  /** True while the current scene is a table. */
  readonly isGameScene: boolean;
}

/** Knows which scene is the current one. */
export class SceneManager {
  private static _instance: SceneManager | null = null;
  private current: CurSceneData | null = null;

  static get instance(): SceneManager {
    return (this._instance ??= new SceneManager());
  }

  /** Null before the first scene is shown. */
  getCurSceneData(): CurSceneData | null {
    return this.current;
  }

  /** The view manager tells of a new scene before the old one closes. */
  setCurScene(name: string, isGameScene: boolean): void {
    this.current = { getName: () => name, isGameScene };
  }
}
