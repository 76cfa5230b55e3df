namespace Zimoweave;

public enum Scenes { SplashScreen, LevelSelect, GameScene, GameSceneZimodoku, GameSceneZimoClash }

public enum ScreenState { BLOCKED, CLEAR }
