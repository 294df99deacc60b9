using Lumora.Data;

namespace Lumora.Events;

/// <summary>The player's own row on the cup's leaderboard. It shows a new name as soon as the player changes it.</summary>
public sealed class CurrentPlayerLeaderboardItemView : LeaderboardItemView, Velmoran.UI.IReceivable, Velmoran.UI.IReleasable
{
    public void OnReceived() => PlayerDataManager.NameChanged += OnPlayerNameChanged;
    public void OnReleased() => PlayerDataManager.NameChanged -= OnPlayerNameChanged;

    private void OnPlayerNameChanged(string? name) => PlayerNameText.Value = name ?? "";
}
