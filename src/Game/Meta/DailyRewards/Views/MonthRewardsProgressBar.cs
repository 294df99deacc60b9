namespace Lumora.Meta;

/// <summary>The 30 days of the monthly calendar as a bar, with a marker at each day that has a reward.</summary>
public sealed class MonthRewardsProgressBar : Element
{
    [Stored] private Image _progressImage = null!;
    [Stored] private float _duration = 0.5f;

    private readonly List<MonthRewardStageView> _stages = [];
    private Tween? _fill;

    public int CurrentDay { get; private set; }
    /// <summary>The marker whose reward can be taken. Of several it is the last one.</summary>
    public MonthRewardStageView? ReadyToCollectStage { get; private set; }

    /// <summary>Fills the bar up to the day before the current one. Taking the daily reward moves it on.</summary>
    public void Init(int currentProgress, IEnumerable<KeyValuePair<int, DailyTokenReward>> rewards)
    {
        foreach (var (day, reward) in rewards)
        {
            var stage = UIPool.Get<MonthRewardStageView>(MonthRewardStageView.PoolKey)!;
            stage.SetupToParent(_progressImage);
            stage.LocalPosition = new((ShareOf(day) - 0.5f) * _progressImage.Size.X, 0, -0.05f);
            // Markers stand alternately above and below the bar, because side by side they would overlap.
            stage.SetData(day, reward, hangsBelow: _stages.Count % 2 == 0);
            _stages.Add(stage);
        }
        SetDay(currentProgress - 1, force: true).Forget();
    }

    public async Task SetDay(int day, bool force)
    {
        var before = CurrentDay;
        CurrentDay = day;
        _fill?.Kill();
        if (force)
        {
            _progressImage.FillAmount = ShareOf(day);
            _stages.ForEach(UpdateStage);
            return;
        }
        _fill = _progressImage.DOFillAmount(ShareOf(before), ShareOf(day), _duration);
        if (await _fill.Ended(Alive) && _stages.Find(stage => stage.Day == day) is { } reached)
            UpdateStage(reached);
    }

    public void OnClose() => _stages.ForEach(static stage => stage.StopIconAnimation());

    public void Dispose()
    {
        _stages.ForEach(static stage => UIPool.Release(stage));
        _stages.Clear();
        ReadyToCollectStage = null;
    }

    private static float ShareOf(int day) => Math.Clamp((float)day / DailyRewardsConfig.MonthCycleLength, 0, 1);

    private void UpdateStage(MonthRewardStageView stage)
    {
        if (DailyRewardDataManager.IsMonthDayCollected(stage.Day))
        {
            stage.SetCompletedState();
        }
        else if (CurrentDay >= stage.Day)
        {
            stage.SetReadyToCollectState();
            ReadyToCollectStage = stage;
        }
    }
}
