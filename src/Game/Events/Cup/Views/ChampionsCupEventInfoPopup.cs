namespace Lumora.Events;

/// <summary>
/// Lists what the player still has to do before the cup is unlocked. While the present season is being loaded, the popup says so, and is then
/// replaced by the leaderboard.
/// </summary>
public sealed class ChampionsCupEventInfoPopup : Popup
{
    [Stored] private Text _descriptionText = null!;
    [Stored] private Transform _spinner = null!;
    [Stored] private BaseUiButton _retryButton = null!;
    [Stored] private SceneObject _infoContent = null!, _loadingContent = null!, _loadingFailedContent = null!;

    private Tween? _spinnerTween;

    protected override void OnCreate()
    {
        base.OnCreate();
        _retryButton.Click += OnRetryButtonClicked;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        // If the cup is open but nothing is being fetched, the loading state finds that out at once.
        if (ChampionsCupEventManager.IsLoading || ChampionsCupEventManager.IsUnlocked)
            SetLoadingContent().Forget();
        else
            SetInfoContent();
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        StopSpinner();
    }

    private void SetInfoContent()
    {
        StopSpinner();
        var hints = ChampionsCupEventConfig.Infos.Select(static info => InfoActionsFactory.GetAction(info.Id).Generate(info)).Where(static hint => !string.IsNullOrEmpty(hint));
        _descriptionText.Value = string.Join("<br>", hints.Select(static hint => $"● {hint}"));
        Show(_infoContent);
    }

    private async Task SetLoadingContent()
    {
        Show(_loadingContent);
        StopSpinner();
        _spinnerTween = LoadingInterfaceHandler.Spin(_spinner);
        var alive = Alive;
        do
        {
            await Wait.Until(static () => !ChampionsCupEventManager.IsLoading, alive);
            // Another fetch may follow the first one at once, so this looks again a frame later.
            await Wait.NextFrame(alive);
        }
        while (ChampionsCupEventManager.IsLoading);
        // A popup that is opened while this one is still opening would wait behind it.
        await Wait.Until(() => ViewState == ViewState.Opened, alive);
        if (ChampionsCupEventManager.IsRunning)
            PopupManager.Open<ChampionsCupEventLeaderboardPopup>(null, closeLast: true);
        else
            SetLoadingFailedContent();
    }

    private void SetLoadingFailedContent()
    {
        StopSpinner();
        Show(_loadingFailedContent);
    }

    private void OnRetryButtonClicked()
    {
        ChampionsCupEventManager.FetchEventData().Forget();
        SetLoadingContent().Forget();
    }

    private void StopSpinner()
    {
        _spinnerTween?.Kill();
        _spinnerTween = null;
    }

    private void Show(SceneObject shown)
    {
        foreach (var content in (ReadOnlySpan<SceneObject>)[_infoContent, _loadingContent, _loadingFailedContent])
            content.SetActive(content == shown);
    }
}
