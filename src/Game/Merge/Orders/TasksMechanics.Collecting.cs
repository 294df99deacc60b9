using Lumora.Data;
using Lumora.Meta;
using Lumora.Online;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Merge;

// The collect of an order, from the press of its card's button to the next order. Lessons and events rely on the order of these steps.
public sealed partial class TasksMechanics
{
    /// <summary>How long a completed order's card stays for each reward token that first has to jump off it, in seconds.</summary>
    private const double TokenRewardTime = 0.25;

    // The order that is being collected. The card cannot tell, because the pool may have lent it to the next order before the collect is over.
    private TaskData? _collectedTask;

    /// <summary>Raised when the player collects an order, just before the tokens fly to it. An offer to boost the reward comes before this.</summary>
    public event Action<TaskData>? TaskCollectClicked;
    /// <summary>Raised for each currency that an order has paid, with the card's place in the world.</summary>
    public event Action<Currency, int, Vector3>? TaskRewardApplied;
    /// <summary>Raised when an order has been paid, but has not been removed from its slot yet.</summary>
    public event Action<TaskData>? TaskCompletedBeforeRefresh;
    /// <summary>
    /// Raised when an order is completed and the orders that follow are on the order strip. <see cref="TaskCompletedStatic"/> is raised next.
    /// </summary>
    public event Action<TaskData>? TaskCompleted;
    public static event Action<TaskData>? TaskCompletedStatic;

    /// <summary>
    /// The card of the order that the player is collecting, from the press of its button until everything has been paid and shown. Otherwise null.
    /// </summary>
    public TaskListElement? CurrentCollectingTask { get; private set; }

    private void OnTaskCollectButtonClicked(TaskListElement card)
    {
        if (CurrentCollectingTask == null && Game.TaskCanBeClaimed(card))
            Collect(card).Forget();
        else
            card.ClearCollectClickedState();
    }

    private async Task Collect(TaskListElement card)
    {
        var (task, opening, cardInUse) = (card.Data, Game.WhileOpen, card.Alive);
        (CurrentCollectingTask, _collectedTask) = (card, task);
        try
        {
            var boost = await TaskRewardBoostDataManager.TryShowRewardBoostPopup(task).WaitAsync(opening);
            // The board has gone on behind the offer, so the tokens may no longer be there.
            if (!Game.TaskCanBeClaimed(card))
                return;

            using var input = new BlockerScope(LayerHelper.MessageBox, true);
            TaskCollectClicked.Raise(task);
            _isFree = false;
            await Game.OnTaskClaimClick(card);
            // The tokens are gone. From here on the collect goes to its end, whatever becomes of the page.
            await PayAndDismiss(card, boost.Multiplier);
            await Wait.Seconds(0.2, Engine.Game.Running);
            _isFree |= !opening.IsCancellationRequested;
            await Complete(task);
            if (!boost.IsShown)
                AdsManager.ShowInterstitial(InterstitialAdsPlacement.merge_task_collect).Forget();
        }
        finally
        {
            (CurrentCollectingTask, _collectedTask) = (null, null);
            _isFree |= !opening.IsCancellationRequested;
            if (!cardInUse.IsCancellationRequested && !opening.IsCancellationRequested && !_removingTasks.Contains(card))
            {
                card.ClearCollectClickedState();
                RequestRefresh();
            }
        }
    }

    // Everything is paid and queued before the first wait, so that a game that is killed does not lose the reward together with the tokens.
    private Task PayAndDismiss(TaskListElement card, int multiplier)
    {
        var task = card.Data;
        Generator.NotePaid(task);
        (RewardConfig? Reward, Transform Icon)[] rewards = [(task.MainReward, card.MainRewardTransform), (task.ExtraReward, card.AdditionalRewardTransform)];
        foreach (var (reward, icon) in rewards)
            if (reward is { HasCurrencyReward: true })
                Pay(reward.Currency, multiplier, icon.Position, card.Position);
        Game.Grid.PlayEffect("OrderDeliveredVfx", card.Position - Vector3.UnitZ);

        var removal = RemoveTask(card, TokenRewardTime * task.TokenRewardsAmount);
        if (!task.HasTokenRewards)
            return removal;
        removal.Forget();
        foreach (var (reward, icon) in rewards)
            if (reward is { HasTokenReward: true })
                Game.RewardManager.AddRewardWithoutSortTaskList(reward.Token.TokenConfig, icon, amount: reward.Token.Amount).Forget();
        return Task.CompletedTask;
    }

    private void Pay(RewardConfig.CurrencyRewardConfig reward, int multiplier, Vector3 from, Vector3 cardPosition)
    {
        var amount = reward.Amount * multiplier;
        var placement = multiplier == 1 ? GamePlacement.Merge_TasksMechanics : GamePlacement.Merge_TaskRewardBoost;
        PlayerDataManager.Receive(amount, reward.Currency, placement, CurrencyBarUpdateType.None);
        MainTopBar.Get(reward.Currency)?.ApplyWithEffects(from, LayerHelper.Page, amount, isRandomPosition: amount != 1).Forget();
        TaskRewardApplied.Raise(reward.Currency, amount, cardPosition);
    }

    private async Task Complete(TaskData task)
    {
        Sounds.Merge.m_obj_collect.PlaySound();
        TaskCompletedBeforeRefresh.Raise(task);
        Generator.CompleteTask(task);
        await RefreshTasksList();
        TaskCompleted.Raise(task);
        TaskCompletedStatic.Raise(task);
    }
}
