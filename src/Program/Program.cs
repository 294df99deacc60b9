using Engine;
using Engine.Desktop;
using Lumora;

// The options first: with them all of the game's libraries are loaded, and the warm-up finds their classes.
var options = new GameOptions { BeforeFirstScene = Startup.BeforeFirstScene, FirstScene = SplashScreen.Address, AfterFirstScene = Startup.AfterFirstScene };
WarmUp.Begin(Startup.WarmUps);
return DesktopHost.Run(options, args);
