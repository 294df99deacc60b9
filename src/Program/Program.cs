using Engine;
using Engine.Desktop;

return DesktopHost.Run(new GameOptions(), args);
