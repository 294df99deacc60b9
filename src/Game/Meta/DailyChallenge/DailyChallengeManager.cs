using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>Pays the rewards of the daily challenge.</summary>
public static class DailyChallengeManager
{
    /// <summary>The full reward of the current challenge, without a flight.</summary>
    public static void CollectAndApplyChallengeReward()
    {
        DataFolder.WriteTogether();
        var reward = DailyChallengeDataManager.CurrentChallenge?.Reward;
        if (reward is { IsToken: true, TokenReward: var token })
            GameService.MainGameContainer.MergeRewardManager.AddRewards(new(token.Type, token.Level, token.CustomData), token.Amount);
        else if (reward is { IsCurrency: true, CurrencyReward: var currency })
            PlayerDataManager.Receive(currency, GamePlacement.Merge_TasksMechanics, CurrencyBarUpdateType.Apply);
        DailyChallengeDataManager.CollectChallengeReward();
    }
}
