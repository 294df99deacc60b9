using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>The daily challenge on the order strip. It stays until its full reward is collected, and the next one comes with its day.</summary>
public sealed class DailyChallengeEntry : ColumnEntry<DailyChallengeTaskSlot>
{
    private static readonly Vector3 LinePlace = new(0, 4.77f, -20);

    private bool _isLeaving, _isTickingOff;

    protected override int Row => 0;

    protected override bool IsOn(MergeSettings settings) => settings.IsDailyChallengeEnabled;

    protected override void Start()
    {
        DailyChallengeDataManager.ResetTimerElapsed += OnResetTimerElapsed;
        DailyChallengeDataManager.ResetTimerTick += OnResetTimerTick;
        DailyChallengeDataManager.TaskCollected += OnTaskCollected;
        DailyChallengeDataManager.ChallengeCollected += OnChallengeCollected;
        AtClose(() =>
        {
            DailyChallengeDataManager.ResetTimerElapsed -= OnResetTimerElapsed;
            DailyChallengeDataManager.ResetTimerTick -= OnResetTimerTick;
            DailyChallengeDataManager.TaskCollected -= OnTaskCollected;
            DailyChallengeDataManager.ChallengeCollected -= OnChallengeCollected;
        });
        TryCome(withAnimation: false);

        void OnResetTimerTick(TimeSpan timeLeft) => View?.OnTick(timeLeft);
    }

    private void TryCome(bool withAnimation)
    {
        if (View != null || !DailyChallengeTaskSlot.IsAvailable)
            return;
        var slot = MergePool.Get<DailyChallengeTaskSlot>(DailyChallengeTaskSlot.PoolKey)!;
        slot.Init().Forget();
        slot.CompleteButtonClicked += OnCompleteButtonClicked;
        slot.Alive.Register(() => slot.CompleteButtonClicked -= OnCompleteButtonClicked);
        Come(slot);
        slot.Show(withAnimation, callback: null);
    }

    private void OnResetTimerElapsed()
    {
        if (View is not { } slot)
        {
            TryCome(withAnimation: true);
        }
        else if (!_isLeaving)
        {
            slot.Init().Forget();
            slot.Show(withAnimation: false, callback: null);
        }
    }

    private void OnTaskCollected(string id)
    {
        View?.OnTaskCollected();
        // Behind a popup the task was paid without a flight.
        if (DailyChallengeManager.SlotOnShow != null)
            Orders.HoldStill(opening => TickOff(id, opening)).Forget();
    }

    private async Task TickOff(string id, CancellationToken opening)
    {
        // One order can complete two tasks, whose lines are shown one after the other.
        while (_isTickingOff)
            await Wait.Until(() => !_isTickingOff, opening);
        _isTickingOff = true;
        var line = Recycler.Get<DailyChallengeTaskView>()!;
        try
        {
            line.Object.SetLayer(LayerHelper.Page, withChildren: true);
            line.Position = LinePlace;
            await line.Init(id, animated: true).WaitAsync(opening);
        }
        finally
        {
            if (line != null)
                line.Object.SetLayer(LayerHelper.Popup, withChildren: true);
            Recycler.Release(line);
            _isTickingOff = false;
        }
    }

    private void OnChallengeCollected()
    {
        if (View is not { } slot)
            return;
        slot.OnChallengeCollected();
        Orders.TaskList.ShowNews(Orders.VerticalLayoutTaskListElement!);
    }

    private void OnCompleteButtonClicked()
    {
        if (DailyChallengeDataManager.IsCollected && !DailyChallengeDataManager.IsRewardCollected)
            Orders.HoldStill(CollectReward).Forget();
    }

    private async Task CollectReward(CancellationToken opening)
    {
        var slot = View!;
        // The reward is paid and recorded in one write before it flies, so that a game that is killed during the flight does not pay again.
        DataFolder.WriteTogether();
        var flight = DailyChallengeManager.PlayRewardCollecting(DailyChallengeDataManager.CurrentChallenge!.Reward, slot.RewardPosition);
        DailyChallengeDataManager.CollectChallengeReward();
        _isLeaving = true;
        try
        {
            await Task.WhenAll(slot.Hide().Ended(opening), flight).WaitAsync(opening);
        }
        finally
        {
            _isLeaving = false;
            if (!opening.IsCancellationRequested)
            {
                Go();
                // The next day's challenge may have begun meanwhile.
                TryCome(withAnimation: true);
            }
        }
    }
}
