using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

/// <summary>
/// The row of a neighbour or another player on the cup's leaderboard. The crest beside the name is chosen by the name, so it is always the same.
/// </summary>
public sealed class OtherPlayerLeaderboardItemView : LeaderboardItemView
{
    [Stored] private Sprite[] _crests = [];
    [Stored] private Image _crest = null!;

    public override void Init(LeagueType leagueType, int place, string? displayName, int score)
    {
        base.Init(leagueType, place, displayName, score);
        _crest.Sprite = _crests[(displayName ?? "").Sum(static letter => letter) % _crests.Length];
    }
}
