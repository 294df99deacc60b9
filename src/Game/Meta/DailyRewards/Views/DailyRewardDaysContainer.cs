namespace Lumora.Meta;

/// <summary>The seven days of the current week.</summary>
public sealed class DailyRewardDaysContainer : Element
{
    [Stored] private DailyRewardDayView[] _days = [];

    /// <summary>The day whose reward can be taken. Of several it is the last one, and null when this week has none.</summary>
    public DailyRewardDayView? ReadyToCollectDayView { get; private set; }

    /// <summary>The number of a day within its week, from 1 to 7.</summary>
    public static int WeekDayOf(int day) => (day - 1) % DailyRewardDataManager.WeekLength + 1;

    public void SetData(IEnumerable<KeyValuePair<int, DailyRewardConfig>> entries)
    {
        ReadyToCollectDayView = null;
        foreach (var view in _days)
            view.Object.SetActive(false);
        foreach (var (day, config) in entries)
        {
            var view = _days[WeekDayOf(day) - 1];
            view.Object.SetActive(true);
            view.SetData(day, config, DailyRewardDataManager.IsWeekDayCollected(day));
            if (!DailyRewardDataManager.IsWeekDayCanBeCollected(day))
                continue;
            view.SetReadyToCollectState();
            ReadyToCollectDayView = view;
        }
    }

    /// <summary>Shows the current week of a player who has come on so many days.</summary>
    public void UpdateData(int completedDays)
    {
        foreach (var view in _days.Where(static view => view.Object.ActiveSelf))
        {
            view.SetCommonState();
            if (DailyRewardDataManager.IsWeekDayCollected(view.Day) || completedDays < view.Day)
                continue;
            view.SetReadyToCollectState();
            ReadyToCollectDayView = view;
        }
    }

    public void Dispose() => Array.ForEach(_days, static day => day.Dispose());
}
