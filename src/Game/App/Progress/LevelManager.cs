using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora;

/// <summary>Pays the rewards of the levels that the player's likes have reached, and announces a new level when they are claimed.</summary>
public static class LevelManager
{
    /// <summary>Raised when a new level has been paid and stored, and before its popup opens.</summary>
    public static event Action? LevelRewardAdded;
    /// <summary>Raised when the player has claimed the rewards of a new level.</summary>
    public static event Action? LevelChanged;

    public static bool IsUpdateRequired => !ConstantsConfig.IsMergelessFlow && PlayerDataManager.Level < PlayerDataManager.CalculateCurrentLevel();

    /// <summary>Pays all levels that have been reached, shows the popup, and returns when it has closed.</summary>
    public static Task ShowLevelUp()
    {
        DataFolder.WriteTogether();
        var reached = PlayerDataManager.CalculateCurrentLevel();
        LevelReward? reward = null;
        foreach (var level in GameConfig.LevelsConfig.Levels.Take(PlayerDataManager.Level..reached))
            Pay(reward = level.Reward);
        PlayerDataManager.SetLevel(reached);
        LevelRewardAdded.Raise();

        // Features, looks and badges wait for the claim. If the popup cannot open, there is no button for it, and the level counts as claimed.
        var param = new LevelUpPopup.LevelUpPopupParam { Level = reached, Reward = reward };
        param.Rejected += OnClaimRewards;
        param.Dropped += OnClaimRewards;
        return PopupAsyncManager.OpenAndWaitClose<LevelUpPopup>(param);
    }

    /// <summary>Lets the counter catch up and announces the new level. The popup's button calls it.</summary>
    public static void OnClaimRewards()
    {
        MainTopBar.CatchUp(Currency.Likes);
        LevelChanged.Raise();
    }

    private static void Pay(LevelReward reward)
    {
        PlayerDataManager.Adjust(reward.CurrencyReward, GamePlacement.LevelManager, CurrencyBarUpdateType.Apply);
        foreach (var token in reward.Tokens)
            GameService.MainGameContainer.MergeRewardManager.AddRewards(new(token.Type, token.Level, token.CustomData), token.Amount);
    }
}
