using Lumora.House;
using Lumora.Meta;
using Lumora.Shop;
using Lumora.Tutorials;

namespace Lumora.Data;

/// <summary>Groups the settings of several features. They must be read at the moment of use, because the remote configuration overwrites
/// them.</summary>
public sealed class GameConfig : JsonSingletonConfigAsset<GameConfig>
{
    [Stored] private LevelsConfig _levelsConfig = new();
    [Stored] private GameSettings _gameSettings = new();
    [Stored] private TokenReplacementConfig _tokenReplacementConfig = new();
    [Stored] private TokenParentRechargeRewardConfig _tokenParentRechargeRewardConfig = new();
    [Stored] private TaskRewardBoostConfig _taskRewardBoostConfig = new();
    [Stored] private NoAdsConfig _noAdsConfig = new();
    [Stored] private RewardScaleConfig _rewardScaleConfig = new();
    [Stored] private DailyRewardsConfig _dailyRewardsConfig = new();

    /// <summary>All lessons in their order. One that depends on another stands directly behind it, and the others are sorted by importance.</summary>
    [Stored] private List<TutorialRunner> _tutorialRunners = [];

    public static LevelsConfig LevelsConfig => Instance._levelsConfig;
    public static GameSettings GameSettings => Instance._gameSettings;
    public static TokenReplacementConfig TokenReplacementConfig => Instance._tokenReplacementConfig;
    public static TokenParentRechargeRewardConfig TokenParentRechargeRewardConfig => Instance._tokenParentRechargeRewardConfig;
    public static TaskRewardBoostConfig TaskRewardBoostConfig => Instance._taskRewardBoostConfig;
    public static NoAdsConfig NoAdsConfig => Instance._noAdsConfig;
    public static RewardScaleConfig RewardScaleConfig => Instance._rewardScaleConfig;
    public static DailyRewardsConfig DailyRewardsConfig => Instance._dailyRewardsConfig;

    public static IReadOnlyList<TutorialRunner> GetTutorialRunners() => Instance._tutorialRunners;

    /// <summary>Prepares the settings. It is called at the start and after every remote configuration.</summary>
    public static void Init() => TokenReplacementConfig.Init();
}
