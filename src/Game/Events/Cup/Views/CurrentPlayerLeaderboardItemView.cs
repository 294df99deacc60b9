using Lumora.Data;
using Lumora.Localization;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

/// <summary>Her own row. It follows her name.</summary>
public sealed class CurrentPlayerLeaderboardItemView : LeaderboardItemView, Velmoran.UI.IReceivable, Velmoran.UI.IReleasable
{
    public void OnReceived() => PlayerDataManager.NameChanged += OnPlayerNameChanged;
    public void OnReleased() => PlayerDataManager.NameChanged -= OnPlayerNameChanged;

    public override void Init(LeagueType leagueType, int place, string? displayName, int score)
    {
        base.Init(leagueType, place, displayName, score);
        OnPlayerNameChanged(displayName);
    }

    public override void SetEmpty(string? playerName)
    {
        base.SetEmpty(playerName);
        OnPlayerNameChanged(playerName);
    }

    private void OnPlayerNameChanged(string? name) =>
        PlayerNameText.Value = name is { Length: > 0 } ? name : Texts.Common.You;
}
