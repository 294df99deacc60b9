using Engine;
using Engine.Desktop;
using Lumora;

return DesktopHost.Run(
    new GameOptions { BeforeFirstScene = Startup.BeforeFirstScene, FirstScene = SplashScreen.Address, AfterFirstScene = Startup.AfterFirstScene },
    args);
