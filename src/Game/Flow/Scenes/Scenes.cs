namespace Zimoweave;

public enum Scenes { SplashScreen, LevelSelect, GameScene, GameSceneZimodoku, GameSceneZimoClash }

/// <summary>Tells whether a transition covers the screen.</summary>
public enum ScreenState { BLOCKED, CLEAR }
