namespace Lumora.Events;

/// <summary>
/// A heading on the cup's leaderboard. It says that the players below it will move to a higher league, stay, or move to a lower one.
/// </summary>
public abstract class LeaderboardGroupView : ListElement
{
    [Stored] private AnimationsSet _animationsSet = null!;

    public AnimationsSet AnimationsSet => _animationsSet;
}

public sealed class PromotionLeaderboardGroupView : LeaderboardGroupView;
public sealed class MidTableLeaderboardGroupView : LeaderboardGroupView;
public sealed class DemotionLeaderboardGroupView : LeaderboardGroupView;
