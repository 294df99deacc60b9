using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Messages beside the desktop's clock. They come while the program runs, minimised too, and not after its end.</summary>
internal sealed partial class DesktopNotifications : LocalNotifications
{
    private readonly Dictionary<int, uint> _systemIds = [];
    private bool? _isSupported;

    public override bool IsSupported => _isSupported ??= SDL_RequestNotificationPermission() != 0;

    protected override bool Show(int id, LocalNotification notification)
    {
        Hide(id);
        var properties = SDL_CreateProperties();
        SDL_SetStringProperty(properties, "SDL.notification.title", notification.Title);
        SDL_SetStringProperty(properties, "SDL.notification.message", notification.Text);
        var shown = IsSupported ? SDL_ShowNotificationWithProperties(properties) : 0;
        SDL_DestroyProperties(properties);
        if (shown == 0)
        {
            Log.Warning($"The system shows no notifications: {notification.Title}");
            return false;
        }
        _systemIds[id] = shown;
        return true;
    }

    protected override void Hide(int id)
    {
        if (_systemIds.Remove(id, out var shown))
            SDL_RemoveNotification(shown);
    }

    // The library has these; its C# face does not name them yet.
    [LibraryImport("SDL3")]
    private static partial byte SDL_RequestNotificationPermission();
    [LibraryImport("SDL3")]
    private static partial uint SDL_ShowNotificationWithProperties(SDL_PropertiesID properties);
    [LibraryImport("SDL3")]
    private static partial byte SDL_RemoveNotification(uint notification);
}
