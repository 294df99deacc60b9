/*
 * Shows how a room's download stands: Show sets the look for a state, Report moves the bars, and
 * Hide or HideAsync takes the view away. RoomBasis registers it as the handler's progress tracker
 * while it waits for a room. Clicks on the retry buttons all come out as RetryButtonClicked, to
 * which RoomBasis ties the handler's Download.
 */
using Velmoran.AssetManagement;

namespace Lumora.House;

/// <summary>Stands in a room that is being downloaded, with a progress bar and a retry button in each part.</summary>
public sealed class RoomDownloadInfoView : Component, IProgress<float>
{
    private const float HideDelay = 0.3f, HideTime = 0.3f;

    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private ProgressBar[] _progressBars = [];
    [Stored] private BaseButton[] _retryButtons = [];

    public event Action? RetryButtonClicked;

    public void Show(DownloadingHandlerState state)
    {
        Object.SetActive(true);
        // A fade begun by HideAsync may still be running, and would go on lowering the alpha after
        // it is set to 1.
        _fadeGroup.KillAllAnimations();
        _fadeGroup.SetAlpha(1);
        foreach (var button in _retryButtons)
            button.Object.SetActive(state == DownloadingHandlerState.Failed);
    }

    public void Hide() => Object.SetActive(false);

    public async Task HideAsync()
    {
        await Wait.Seconds(HideDelay, Alive);
        if (await _fadeGroup.Fade(0, HideTime, FadeElements.All).Ended(Alive))
            Hide();
    }

    public void Report(float value)
    {
        foreach (var bar in _progressBars)
            bar.Value = value;
    }

    protected override void OnWake()
    {
        foreach (var button in _retryButtons)
            button.Click += () => RetryButtonClicked.Raise();
    }
}
