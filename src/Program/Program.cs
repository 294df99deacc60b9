using Engine;
using Engine.Desktop;

DesktopHost.Run(new GameOptions());
