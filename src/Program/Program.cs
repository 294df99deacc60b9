using Engine;
using Engine.Desktop;

return DesktopHost.Run(
    new GameOptions { BeforeFirstScene = Startup.BeforeFirstScene, FirstScene = "Scenes/Welcome", AfterFirstScene = Startup.AfterFirstScene },
    args);
