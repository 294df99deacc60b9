using Engine;
using Engine.Desktop;
using Lumora;

return DesktopHost.Run(
    new GameOptions { BeforeFirstScene = Startup.BeforeFirstScene, FirstScene = "Scenes/Welcome", AfterFirstScene = Startup.AfterFirstScene },
    args);
