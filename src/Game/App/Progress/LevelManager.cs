using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora;

/// <summary>Pays the levels that the player's likes have reached, and tells the game when she has taken them.</summary>
public static class LevelManager
{
    /// <summary>The new level is paid and stored; its popup is about to open.</summary>
    public static event Action? LevelRewardAdded;
    /// <summary>When the new level is stored and its rewards have been claimed.</summary>
    public static event Action? LevelChanged;

    public static bool IsUpdateRequired => !ConstantsConfig.IsMergelessFlow && PlayerDataManager.Level < PlayerDataManager.CalculateCurrentLevel();

    /// <summary>Done when the popup is gone.</summary>
    public static Task ShowLevelUp()
    {
        DataFolder.WriteTogether();
        var reached = PlayerDataManager.CalculateCurrentLevel();
        LevelReward? reward = null;
        foreach (var level in GameConfig.LevelsConfig.Levels.Take(PlayerDataManager.Level..reached))
            Pay(reward = level.Reward);
        PlayerDataManager.SetLevel(reached);
        LevelRewardAdded.Raise();

        // Features, looks and badges wait for the claim, also when there is no button to make it with.
        var param = new LevelUpPopup.LevelUpPopupParam { Level = reached, Reward = reward };
        param.Rejected += OnClaimRewards;
        param.Dropped += OnClaimRewards;
        return PopupAsyncManager.OpenAndWaitClose<LevelUpPopup>(param);
    }

    /// <summary>For the popup's button.</summary>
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
