/*
 * Runs the game behind a launch picture, whose Shown handler is attached before the host gets it,
 * while warm-up runs alongside.
 */
using Engine;
using Engine.Desktop;
using Lumora;

var launch = new LaunchPicture(Path.Combine(AppContext.BaseDirectory, "launch.jpg"));
launch.Shown += Startup.RunAhead;
Task.Run(Startup.WarmUp).Forget();
return DesktopHost.Run(
    new GameOptions { BeforeFirstScene = Startup.BeforeFirstScene, FirstScene = SplashScreen.Address, AfterFirstScene = Startup.AfterFirstScene },
    args,
    launch);
