using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

/// <summary>The row of a neighbour or another player, with a crest that she keeps.</summary>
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
