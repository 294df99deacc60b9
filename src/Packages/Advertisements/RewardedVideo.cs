namespace Velmoran.Services;

public interface IRewardedVideoProvider
{
    bool IsAvailable { get; }
    bool IsAvailablePlacement(string placement);
    /// <summary>Shows a video and then calls one of the three callbacks, once.</summary>
    void Show(Action? completed, Action? skipped, Action? failed, string? placement);
}

/// <summary>A video that the player chooses to watch. Only <see cref="State.Complete"/> earns its reward.</summary>
public sealed class RewardedVideo
{
    public enum State { Unknown = 0, NotAvailable = 1, Failed = 2, Skipped = 3, Complete = 4, MissingProvider = 5 }

    public Providers<IRewardedVideoProvider> Providers { get; } = new();

    public Task<State> Show(string? placement) => Show(Providers.First, placement);
    public Task<State> Show<T>(string? placement) where T : IRewardedVideoProvider => Show(Providers.Get<T>(), placement);

    /// <summary>Shows a video. Availability is checked for the placement, even for an empty one, unless it is null.</summary>
    public async Task<State> Show(IRewardedVideoProvider? provider, string? placement)
    {
        if (provider is null)
            return State.MissingProvider;
        if (!(placement is null ? provider.IsAvailable : provider.IsAvailablePlacement(placement)))
            return State.NotAvailable;
        return await Advertisements.Outcome<State>(record =>
            provider.Show(() => record(State.Complete), () => record(State.Skipped), () => record(State.Failed), placement));
    }
}
