namespace Lumora.Meta;

/// <summary>What the player gets for coming back day after day. Days count from 1.</summary>
public sealed class DailyRewardsConfig
{
    public const int MonthCycleLength = 30;

    public DailySettingsData SettingsData = new();
    /// <summary>Only some days have one. The month starts over when its last reward is taken, so day 30 needs one.</summary>
    public SerializedDictionary<int, DailyTokenReward> MonthlyRewards = [];
    /// <summary>Whole weeks, counted through: day 8 begins the second.</summary>
    public SerializedDictionary<int, DailyRewardConfig> DailyRewards = [];
}

public sealed class DailyRewardConfig
{
    public List<DailyCurrencyReward> CurrencyRewards = [];
    public List<DailyTokenReward> Tokens = [];
}

public sealed class DailySettingsData
{
    /// <summary>Has no effect: a missed day costs the unfinished week, never more.</summary>
    public bool IsProgressResetAfterDay;
    /// <summary>For testers: a day lasts a minute.</summary>
    public bool IsDebugTimer;
}
