using Engine;

namespace Velmoran.Services;

/// <summary>The four kinds of ads, without any ad network: the game registers its providers at the start.</summary>
public static class Advertisements
{
    public static Banner Banner => field ??= new();
    public static Interstitial Interstitial => field ??= new();
    public static RewardedVideo RewardedVideo => field ??= new();
    public static NonSkippableVideo NonSkippableVideo => field ??= new();

    /// <summary>
    /// Starts a show and returns the outcome that its callbacks record. It is looked for once a frame, beginning with the next one, and the last
    /// outcome recorded by then counts.
    /// </summary>
    internal static async Task<TState> Outcome<TState>(Action<Action<TState>> show) where TState : struct
    {
        TState? outcome = null;
        show(state => outcome = state);
        await Wait.Until(() => outcome is not null, Game.Running);
        return outcome!.Value;
    }
}
