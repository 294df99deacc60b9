using Lumora.Data;
using Lumora.Meta;
using Lumora.Online;
using Lumora.Tutorials;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Merge;

// From the press of a card's button to the next order. Lessons and events rely on the order of these steps.
public sealed partial class TasksMechanics
{
    /// <summary>Seconds that a card stays for each reward that has to jump off it first.</summary>
    private const double TokenRewardTime = 0.25;
    /// <summary>Energy that has gone into an order's things, such as a frappé and a cake.</summary>
    private const int GoodPay = 32;
    /// <summary>A token sets off as small as its picture on the card.</summary>
    private static readonly Vector3 IconScale = new(0.5f, 0.5f, 1);

    // Not read from the card, which the pool may have lent to the next order before the collect is over.
    private TaskData? _collectedTask;
    /// <summary>Pressed while another was being handed over.</summary>
    private readonly Queue<(TaskListElement Card, CancellationToken InUse)> _pressedCards = [];

    /// <summary>The press was accepted and the boost offer is over; the tokens are about to fly.</summary>
    public event Action<TaskData>? TaskCollectClicked;
    /// <summary>For each currency that was paid, with the card's place in the world.</summary>
    public event Action<Currency, int, Vector3>? TaskRewardApplied;
    /// <summary>It is paid, and the generator still has it.</summary>
    public event Action<TaskData>? TaskCompletedBeforeRefresh;
    /// <summary>The next orders are on the strip. This board's listeners hear first.</summary>
    public event Action<TaskData>? TaskCompleted;
    public static event Action<TaskData>? TaskCompletedStatic;

    /// <summary>From the accepted press to the end of the collect.</summary>
    public TaskListElement? CurrentCollectingTask { get; private set; }

    private void OnTaskCollectButtonClicked(TaskListElement card)
    {
        if (CurrentCollectingTask != null)
            _pressedCards.Enqueue((card, card.Alive));
        else if (Game.TaskCanBeClaimed(card))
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
            // The board has lived on behind the offer.
            if (!Game.TaskCanBeClaimed(card))
                return;
            await HandOver(card);

            // She plays on while the strip sees to itself, unless a lesson waits for the end.
            using var input = TutorialController.IsRunning ? new BlockerScope(LayerHelper.MessageBox, true) : default;
            // The tokens are gone. From here on it goes to its end, whatever becomes of the page.
            await PayAndDismiss(card, boost.Multiplier);
            await Wait.Seconds(0.2, Engine.Game.Running);
            _isFree |= !opening.IsCancellationRequested;
            await Complete(task, paysWell: boost.Multiplier > 1 || PaysWell(task));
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
            while (CurrentCollectingTask == null && _pressedCards.TryDequeue(out var next))
                if (!next.InUse.IsCancellationRequested)
                    CollectNext(next.Card);
        }
    }

    // A lesson that has begun with the last one has the screen now.
    private void CollectNext(TaskListElement card)
    {
        if (TutorialController.IsRunning)
            card.ClearCollectClickedState();
        else
            OnTaskCollectButtonClicked(card);
    }

    private async Task HandOver(TaskListElement card)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        TaskCollectClicked.Raise(card.Data);
        _isFree = false;
        InputManager.Down += PressThroughBlocker;
        try
        {
            await Game.OnTaskClaimClick(card);
        }
        finally
        {
            InputManager.Down -= PressThroughBlocker;
        }
    }

    /// <summary>While tokens fly only the other orders answer: who has several ready presses one after the other.</summary>
    private void PressThroughBlocker(RawInputData press)
    {
        if (press.Controls is [] && !TutorialHighLight.IsTutorialCameraEnabled && TaskList.TaskListElements.Find(IsPressed) is { } card)
            card.CollectButton.Button.OnClick();

        bool IsPressed(TaskListElement card) =>
            card is { IsCompleted: true, CollectClicked: false } && card.CollectButton.Button.Collider!.Contains(card.PlaceOf(press.Point));
    }

    // All is paid and queued before the first wait, so that a game that is killed does not lose the reward with the tokens.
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
                Game.RewardManager.AddRewardWithoutSortTaskList(reward.Token.TokenConfig, icon, baseScale: IconScale, amount: reward.Token.Amount).Forget();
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

    // A chest or a token is more than any usual order pays, and that follows from the energy that its things take.
    private static bool PaysWell(TaskData task) => task.HasTokenRewards || task.Targets.Sum(static target => 1 << (target.Level - 1)) >= GoodPay;

    private async Task Complete(TaskData task, bool paysWell)
    {
        (paysWell ? Sounds.Merge.m_obj_collect_rich : Sounds.Merge.m_obj_collect).PlaySound();
        TaskCompletedBeforeRefresh.Raise(task);
        Generator.CompleteTask(task);
        await RefreshTasksList();
        TaskCompleted.Raise(task);
        TaskCompletedStatic.Raise(task);
    }
}
