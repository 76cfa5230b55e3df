using Engine;

var app = new App(Files.FindAssets());
Window.Run(app, "Zimoweave");
