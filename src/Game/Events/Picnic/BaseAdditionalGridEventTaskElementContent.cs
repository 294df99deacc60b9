/*
 * Shows the remaining event time as two number-and-unit pairs and refreshes them on each tick of
 * the data manager's timer. The strip entry calls Init once its content is loaded and OnReleased
 * when it is given back.
 */
using Lumora.Localization;

namespace Lumora.Events;

/// <summary>
/// The look of the event's entry on the order strip. It shows the time left as two numbers with their units, such as days and hours.
/// </summary>
public class BaseAdditionalGridEventTaskElementContent : Component
{
    [Stored] private Text _biggerText = null!, _biggerLabel = null!;
    [Stored] private Text _smallerText = null!, _smallerLabel = null!;

    public void Init()
    {
        if (TextLocalization.Language == SystemLanguage.Japanese_ja)
        {
            SwapPlaces(_biggerText, _biggerLabel);
            SwapPlaces(_smallerText, _smallerLabel);
        }
        // Filled by hand once, because the timer event brings a value only at its next tick.
        SetText(AdditionalGridEventDataManager.TimeLeft);
        AdditionalGridEventDataManager.TimerTicked += SetText;
    }

    public void OnReleased() => AdditionalGridEventDataManager.TimerTicked -= SetText;

    public void SetText(TimeSpan timeLeft)
    {
        var (days, hours, minutes, seconds) = (timeLeft.Days, timeLeft.Hours, timeLeft.Minutes, timeLeft.Seconds);
        // The arms are tried from the top: 1 day 5 h 20 min gives 1 and 5, exactly 24 h gives 1
        // and 0, and 59 min 30 s gives 59 and 30.
        var (upper, lower) = timeLeft switch
        {
            { TotalDays: >= 1 } => ((Texts.Common.Days, days), (Texts.Common.Hours, hours)),
            { TotalHours: >= 1 } => ((Texts.Common.Hours, hours), (Texts.Common.MinutesWord, minutes)),
            _ => ((Texts.Common.MinutesWord, minutes), (Texts.Common.SecondsWord, seconds)),
        };
        (_biggerLabel.Value, _biggerText.Value) = (upper.Item1, $"{upper.Item2}");
        (_smallerLabel.Value, _smallerText.Value) = (lower.Item1, $"{lower.Item2}");
    }

    /// <summary>
    /// Covers destruction without a release; removing a handler that is already gone does nothing.
    /// </summary>
    protected override void OnDestroy() => OnReleased();

    private static void SwapPlaces(Text number, Text word) =>
        (number.Transform.LocalPosition, word.Transform.LocalPosition) = (word.Transform.LocalPosition, number.Transform.LocalPosition);
}
