global using System.Numerics;
global using Engine;
global using SkiaSharp;
global using Color = SkiaSharp.SKColor;
global using Rect = SkiaSharp.SKRect;
global using static Zimoweave.Outlines;
global using static Zimoweave.Shortcuts;
global using Steps = System.Collections.Generic.IEnumerator<Engine.Wait?>;
global using Variables = (string Name, object? Value)[];
