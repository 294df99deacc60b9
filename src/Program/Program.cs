using Engine;
using Engine.Desktop;
using Velmoran;
using SoundManager = Lumora.SoundManager;

return DesktopHost.Run(new GameOptions
{
    BeforeFirstScene = [MainThreadHelper.BeforeSceneLoad],
    AfterFirstScene = [SoundResources.AutoInit, SoundManager.Init],
}, args);
