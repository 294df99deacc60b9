namespace Lumora.Tutorials;

/// <summary>Keeps what a lesson shows at its things when the window changes its shape.</summary>
internal static class Reshaping
{
    /// <summary>How long things may glide to their new places, in seconds.</summary>
    private const float Glide = 1;

    /// <summary>Calls back in each frame until the things have come to rest. They begin to move only after the event that announces the change.</summary>
    public static async Task Follow(Action goAlong, CancellationToken alive)
    {
        for (var end = Clock.Time + Glide; Clock.Time < end;)
        {
            await Wait.NextFrame(alive);
            goAlong();
        }
    }
}
