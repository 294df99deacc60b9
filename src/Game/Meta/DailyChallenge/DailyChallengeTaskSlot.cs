namespace Lumora.Meta;

/// <summary>The day's challenge in the order strip's column: its time left, and the button for the full reward.</summary>
public sealed class DailyChallengeTaskSlot : ListElement
{
    public const string PoolKey = "DailyChallengeTaskSlot";

    [Stored] private Text _progressText = null!;
    [Stored] private Text _timerText = null!;
    [Stored] private TaskListElementGreenButton _completeButton = null!;

    public event Action? CompleteButtonClicked;

    public Task Init()
    {
        _completeButton.Hide();
        _completeButton.Object.SetActive(false);
        if (DailyChallengeDataManager.IsCollected)
            OnChallengeCollected();
        ShowProgress();
        OnTick(DailyChallengeDataManager.NextRewardTimer?.TimeLeft ?? default);
        return Task.CompletedTask;
    }

    /// <param name="callback">When the animation has ended; without one, never.</param>
    public void Show(bool withAnimation, Action? callback)
    {
        Transform.KillTweens();
        Transform.SetLocalScaleXY(withAnimation ? 0.3f : 1);
        if (withAnimation)
            Transform.DOScaleXY(1, 0.3f).With(Eases.OutBack).OnlyOnCompleted(callback);
    }

    public Tween Hide() => Transform.DOScaleXY(0, 0.3f).With(Eases.InBack);
    public void OnTick(TimeSpan timeLeft) => _timerText.Value = timeLeft.ToTimerText();
    public void OnTaskCollected(string taskId) => ShowProgress();

    public void OnChallengeCollected()
    {
        _completeButton.Object.SetActive(true);
        _completeButton.DoShow(enableCollider: true).Forget();
    }

    protected override void OnWake() => _completeButton.Click += () => CompleteButtonClicked.Raise();

    private void ShowProgress()
    {
        var tasks = DailyChallengeDataManager.CurrentChallenge?.Tasks ?? [];
        _progressText.Value = $"{tasks.Count(static task => task.Value.Amount == DailyChallengeDataManager.GetTaskCompletedAmount(task.Key))}/{tasks.Count}";
    }
}
