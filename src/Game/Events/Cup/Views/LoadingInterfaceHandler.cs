using Lumora.Online;

namespace Lumora.Events;

/// <summary>Shows in a popup that the cup's leaderboard is being loaded, and then either the leaderboard or a message that this has failed.</summary>
public sealed class LoadingInterfaceHandler : Component
{
    [Stored] private SceneObject _loadingContent = null!, _loadingFailedContent = null!, _loadingCompletedContent = null!;
    [Stored] private Transform _spinner = null!;

    private Tween? _spinnerTween;

    /// <summary>Loads the cup's leaderboard while the popup shows that. Null when it cannot be loaded.</summary>
    public async Task<LeaderboardRecordList?> Load()
    {
        _spinnerTween?.Kill();
        _spinnerTween = Spin(_spinner);
        Show(_loadingContent);
        LeaderboardRecordList? records = null;
        try
        {
            records = await ChampionsCupEventManager.GetLeaderboardRecords();
        }
        catch (Exception e) when (Game.IsRunning)
        {
            Log.Warning($"Loading leaderboard records error: {e.Message}");
        }
        OnPopupClosed();
        Show(records is null ? _loadingFailedContent : _loadingCompletedContent);
        return records;
    }

    public void OnPopupClosed()
    {
        _spinnerTween?.Kill();
        _spinnerTween = null;
    }

    /// <summary>Lets an object rotate without end, to show that something is being loaded.</summary>
    internal static Tween Spin(Transform spinner) => spinner.TurnBy(-360, 1.7).Loop(-1, LoopKind.Incremental);

    private void Show(SceneObject shown)
    {
        foreach (var content in (ReadOnlySpan<SceneObject>)[_loadingContent, _loadingFailedContent, _loadingCompletedContent])
            content.SetActive(content == shown);
    }
}
