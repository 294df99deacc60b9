using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>Pays the rewards of the daily challenge. Each is credited in the write that marks it as collected; only its flight may come later.</summary>
public static class DailyChallengeManager
{
    private const float FlightTime = 0.8f;

    /// <summary>The challenge's entry on the strip while the player can see it: on the main board, with nothing open above. Otherwise null.</summary>
    public static DailyChallengeTaskSlot? SlotOnShow => BasePopup.IsStackEmpty && BaseMessageBox.Top == null
        ? GameService.MainGameContainer.GameController?.GetMechanics<TasksMechanics>()?.DailyChallengeTaskSlot
        : null;

    private static MergeRewardManager Queue => GameService.MainGameContainer.MergeRewardManager;

    /// <summary>Pays a reward at once, and returns when it has landed. The caller records it as collected.</summary>
    public static Task PlayRewardCollecting(ChallengeReward reward, Vector3 fromPosition, bool scaled = true, Vector3 baseScale = default)
    {
        Credit(reward, fliesLater: true);
        return Fly(reward, fromPosition, scaled, baseScale);
    }

    /// <summary>Pays and records the full reward of the current challenge. It flies off from its entry on the strip, if that can be seen.</summary>
    public static void CollectAndApplyChallengeReward()
    {
        DataFolder.WriteTogether();
        var reward = DailyChallengeDataManager.CurrentChallenge?.Reward ?? new();
        if (SlotOnShow is { } slot)
            PlayRewardCollecting(reward, slot.RewardPosition).Forget();
        else
            Credit(reward, fliesLater: false);
        DailyChallengeDataManager.CollectChallengeReward();
    }

    /// <param name="fliesLater">Whether the reward stays hidden from its counter and the strip until <see cref="Fly"/> is called.</param>
    public static void Credit(ChallengeReward reward, bool fliesLater)
    {
        if (reward is { IsToken: true, TokenReward: var token })
        {
            if (fliesLater)
                Queue.Keep(token.ToConfig(), token.Amount);
            else
                Queue.AddRewards(token.ToConfig(), token.Amount);
        }
        else if (reward is { IsCurrency: true, CurrencyReward: var currency })
        {
            PlayerDataManager.Receive(currency, GamePlacement.Merge_TasksMechanics, fliesLater ? CurrencyBarUpdateType.None : CurrencyBarUpdateType.Apply);
        }
    }

    /// <summary>Lets a reward fly that has been credited before.</summary>
    public static async Task Fly(ChallengeReward reward, Vector3 fromPosition, bool scaled, Vector3 baseScale)
    {
        if (reward is { IsToken: true, TokenReward: var token })
        {
            await Task.WhenAll(Enumerable.Range(0, token.Amount).Select(_ => Queue.FlyKept(token.ToConfig(), 1, new(fromPosition, FlightTime, scaled, baseScale, SortsTaskList: true))));
        }
        else if (reward is { IsCurrency: true, CurrencyReward: var currency })
        {
            if (MainTopBar.Get(currency.Type) is { } bar)
                await bar.ApplyWithEffects(fromPosition, LayerHelper.Page, currency.Amount);
            Sounds.Merge.m_obj_collect.PlaySound();
        }
    }
}
