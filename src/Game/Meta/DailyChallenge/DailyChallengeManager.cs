using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>Pays the rewards of the daily challenge.</summary>
public static class DailyChallengeManager
{
    private const float FlightTime = 0.8f;

    /// <summary>Pays at once, and is done when the reward has landed. The caller keeps the record of what is collected.</summary>
    public static async Task PlayRewardCollecting(ChallengeReward reward, Vector3 fromPosition, bool scaled = true, Vector3 baseScale = default)
    {
        if (reward is { IsToken: true, TokenReward: var token })
        {
            var queue = GameService.MainGameContainer.MergeRewardManager;
            await Task.WhenAll(Enumerable.Range(0, token.Amount).Select(_ => queue.AddReward(new(token.Type, token.Level, token.CustomData), fromPosition, FlightTime, scaled, baseScale)));
        }
        else if (reward is { IsCurrency: true, CurrencyReward: var currency })
        {
            PlayerDataManager.Receive(currency, GamePlacement.Merge_TasksMechanics, CurrencyBarUpdateType.None);
            if (MainTopBar.Get(currency.Type) is { } bar)
                await bar.ApplyWithEffects(fromPosition, LayerHelper.Page, currency.Amount);
            Sounds.Merge.m_obj_collect.PlaySound();
        }
    }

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
