namespace Lumora.Story;

/// <summary>Counts the bucks that one run of a story has earned. It does not pay them into the player's wallet.</summary>
public sealed class BucksReward(int amount) : BaseStoryReward
{
    /// <summary>The bucks earned since the story's run began.</summary>
    public static int Amount { get; internal set; }

    public override bool KeepOnRestart => true;

    public override void ApplyReward(bool isStoryCompleted) => Amount += amount;
    public override string ToString() => $"Bucks Reward : {amount}";
}

/// <summary>Counts the gems that one run of a story has earned. It does not pay them into the player's wallet.</summary>
public sealed class GemsReward(int amount) : BaseStoryReward
{
    public static int Amount { get; internal set; }

    public override bool KeepOnRestart => true;

    public override void ApplyReward(bool isStoryCompleted) => Amount += amount;
    public override string ToString() => $"Gems Reward : {amount}";
}
