namespace Lumora.Events;

/// <summary>A heading of the cup's table. What stands below it moves up, stays or moves down.</summary>
public abstract class LeaderboardGroupView : ListElement
{
    [Stored] private AnimationsSet _animationsSet = null!;

    public AnimationsSet AnimationsSet => _animationsSet;
}

public sealed class PromotionLeaderboardGroupView : LeaderboardGroupView;
public sealed class MidTableLeaderboardGroupView : LeaderboardGroupView;
public sealed class DemotionLeaderboardGroupView : LeaderboardGroupView;
