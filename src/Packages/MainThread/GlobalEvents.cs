using Engine;

namespace Velmoran;

/// <summary>One event for the whole game, whose occasions are told apart by a key.</summary>
public static class GlobalEvents
{
    public static event Action<string, object?>? Event;

    public static void Invoke(string? key, object? param)
    {
        if (!string.IsNullOrWhiteSpace(key))
            Event.Raise(key, param);
    }
}
