namespace Lumora.Story;

/// <summary>All rewards that one run of a story has earned. A list that is made while another one is open is granted as a part of that one.</summary>
public sealed class LevelRewards : BaseStoryReward
{
    private static LevelRewards? _main;

    public LevelRewards(string storyId)
    {
        StoryId = storyId;
        _main?.Add(this);
        _main ??= this;
        MarkAsCurrent();
    }

    /// <summary>Raised just before the main list of a run's rewards is granted.</summary>
    public static event Action<LevelRewards>? RewardApplied;
    public static event Action? Cleared;

    /// <summary>The list that takes new rewards while a story runs. After the run it is still that run's list.</summary>
    public static LevelRewards? Current { get; private set; }

    public string StoryId { get; }
    public List<BaseStoryReward> Rewards { get; private set; } = [];

    public static void Clear()
    {
        _main = null;
        BucksReward.Amount = GemsReward.Amount = 0;
        Cleared.Raise();
    }

    public static void Apply(bool isStoryCompleted)
    {
        if (_main is not { } main)
            return;
        _main = null;
        RewardApplied.Raise(main);
        main.ApplyReward(isStoryCompleted);
    }

    public void Add(BaseStoryReward reward) => Rewards.Add(reward);
    public void MarkAsCurrent() => Current = this;
    public void Reset() => Rewards.RemoveAll(static reward => !reward.KeepOnRestart);
    public void ResetForExit() => Rewards.RemoveAll(static reward => !reward.KeepOnExit);

    public override void ApplyReward(bool isStoryCompleted)
    {
        var due = Rewards;
        Rewards = [];
        due.ForEach(reward => reward.ApplyReward(isStoryCompleted));
    }
}
