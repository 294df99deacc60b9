namespace Velmoran.Services;

public interface INonSkippableVideoProvider
{
    bool IsAvailable { get; }
    /// <summary>Shows a video and then calls one of the two callbacks, once.</summary>
    void Show(Action? completed, Action? skipped);
}

/// <summary>A video that runs to its end and pays no reward.</summary>
public sealed class NonSkippableVideo
{
    public enum State { Unknown = 0, NotAvailable = 1, Skipped = 2, Complete = 3, MissingProvider = 4 }

    public Providers<INonSkippableVideoProvider> Providers { get; } = new();

    public Task<State> Show() => Show(Providers.First);
    public Task<State> Show<T>() where T : INonSkippableVideoProvider => Show(Providers.Get<T>());

    public async Task<State> Show(INonSkippableVideoProvider? provider) =>
        provider is null ? State.MissingProvider
        : !provider.IsAvailable ? State.NotAvailable
        : await Advertisements.Outcome<State>(record => provider.Show(() => record(State.Complete), () => record(State.Skipped)));
}
