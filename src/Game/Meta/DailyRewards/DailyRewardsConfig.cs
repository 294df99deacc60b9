namespace Lumora.Meta;

/// <summary>The rewards for coming back day after day. Days count from 1.</summary>
public sealed class DailyRewardsConfig
{
    public const int MonthCycleLength = 30;

    public DailySettingsData SettingsData = new();
    /// <summary>The rewards of the monthly calendar, by day. Day 30 needs one, because the month starts over when its last reward is taken.</summary>
    public SerializedDictionary<int, DailyTokenReward> MonthlyRewards = [];
    /// <summary>The rewards of the weekly calendar, by day, for whole weeks. Days are counted through: day 8 begins the second week.</summary>
    public SerializedDictionary<int, DailyRewardConfig> DailyRewards = [];
}

public sealed class DailyRewardConfig
{
    public List<DailyCurrencyReward> CurrencyRewards = [];
    public List<DailyTokenReward> Tokens = [];
}

public sealed class DailySettingsData
{
    /// <summary>Has no effect. A missed day costs the unfinished week and never more.</summary>
    public bool IsProgressResetAfterDay;
    /// <summary>Whether a day lasts only a minute, for testers.</summary>
    public bool IsDebugTimer;
}
