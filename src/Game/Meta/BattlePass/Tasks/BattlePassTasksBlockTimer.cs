namespace Lumora.Meta;

/// <summary>Counts down to the end of one block of quests.</summary>
public sealed class BattlePassTasksBlockTimer
{
    public event Action<BattlePassTaskType>? TimerElapsed;

    public BattlePassTaskType TaskType { get; private set; }
    /// <summary>The countdown. It stays the same object for all blocks of the type, so that views can go on listening.</summary>
    public Timer Timer { get; } = new();

    /// <param name="duration">The time until the block ends. <see cref="TimeSpan.MaxValue"/> means never, and starts no countdown.</param>
    public void Init(BattlePassTaskType type, TimeSpan duration)
    {
        TaskType = type;
        StartTimer(duration);
    }

    public void StartTimer(TimeSpan duration)
    {
        StopTimer();
        if (duration == TimeSpan.MaxValue)
            return;
        Timer.Elapsed += OnElapsed;
        Timer.StartTimer(duration);
    }

    public void StopTimer()
    {
        Timer.StopTimer();
        Timer.Elapsed -= OnElapsed;
    }

    private void OnElapsed() => TimerElapsed.Raise(TaskType);
}
