using Engine;
using Engine.Desktop;
using Trying;

// Pages to try by hand what the tests try by themselves.
using var content = new TrialContent();
return DesktopHost.Run(content.Options() with { AfterFirstScene = [() => new SceneObject("Content").Add<ContentPage>()] }, args);
