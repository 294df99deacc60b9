using Engine;
using Engine.Desktop;

return DesktopHost.Run(new GameOptions { BeforeFirstScene = Startup.BeforeFirstScene, AfterFirstScene = Startup.AfterFirstScene }, args);
