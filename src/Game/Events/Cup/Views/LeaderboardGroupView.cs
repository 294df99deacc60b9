namespace Lumora.Events;

/// <summary>A heading on the cup's leaderboard, above the places that move up, stay or move down.</summary>
public abstract class LeaderboardGroupView : ListElement
{
    [Stored] private AnimationsSet _animationsSet = null!;

    public AnimationsSet AnimationsSet => _animationsSet;
}

public sealed class PromotionLeaderboardGroupView : LeaderboardGroupView;
public sealed class MidTableLeaderboardGroupView : LeaderboardGroupView;
public sealed class DemotionLeaderboardGroupView : LeaderboardGroupView;
