using Engine;

namespace Velmoran;

/// <summary>An event that any part of the game can raise or hear. A key tells its occasions apart.</summary>
public static class GlobalEvents
{
    public static event Action<string, object?>? Event;

    public static void Invoke(string? key, object? param)
    {
        if (!string.IsNullOrWhiteSpace(key))
            Event.Raise(key, param);
    }
}
