namespace Lumora.Story;

/// <summary>Only counts: the wallet gets nothing.</summary>
public sealed class BucksReward(int amount) : BaseStoryReward
{
    /// <summary>Since the run began.</summary>
    public static int Amount { get; internal set; }

    public override bool KeepOnRestart => true;

    public override void ApplyReward(bool isStoryCompleted) => Amount += amount;
    public override string ToString() => $"Bucks Reward : {amount}";
}

/// <inheritdoc cref="BucksReward"/>
public sealed class GemsReward(int amount) : BaseStoryReward
{
    public static int Amount { get; internal set; }

    public override bool KeepOnRestart => true;

    public override void ApplyReward(bool isStoryCompleted) => Amount += amount;
    public override string ToString() => $"Gems Reward : {amount}";
}
