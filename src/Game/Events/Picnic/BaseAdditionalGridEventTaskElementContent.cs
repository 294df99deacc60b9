using Lumora.Localization;

namespace Lumora.Events;

/// <summary>The look of the event's entry in the order strip: the time left in two numbers, each with its word.</summary>
public class BaseAdditionalGridEventTaskElementContent : Component
{
    [Stored] private Text _biggerText = null!, _biggerLabel = null!;
    [Stored] private Text _smallerText = null!, _smallerLabel = null!;

    private Vector3 _upperTextSize, _upperLabelSize, _lowerTextSize, _lowerLabelSize;

    /// <summary>There the word stands before the number.</summary>
    private static bool IsWordFirst => TextLocalization.Language == SystemLanguage.Japanese_ja;

    public void Init()
    {
        SetText(AdditionalGridEventDataManager.TimeLeft);
        SetTextSizes();
        AdditionalGridEventDataManager.TimerTicked += SetText;
    }

    public void OnReleased() => AdditionalGridEventDataManager.TimerTicked -= SetText;

    public void SetText(TimeSpan timeLeft)
    {
        var (days, hours, minutes, seconds) = (timeLeft.Days, timeLeft.Hours, timeLeft.Minutes, timeLeft.Seconds);
        var (upper, lower) = timeLeft switch
        {
            { TotalDays: >= 1 } => ((Texts.Common.Days, days), (Texts.Common.Hours, hours)),
            { TotalHours: >= 1 } => ((Texts.Common.Hours, hours), (Texts.Common.MinutesWord, minutes)),
            _ => ((Texts.Common.MinutesWord, minutes), (Texts.Common.SecondsWord, seconds)),
        };
        SetLabel(_biggerLabel, _biggerText, upper.Item1, upper.Item2);
        SetLabel(_smallerLabel, _smallerText, lower.Item1, lower.Item2);
    }

    protected override void OnWake()
    {
        (_upperTextSize, _upperLabelSize) = (_biggerText.Transform.LocalScale, _biggerLabel.Transform.LocalScale);
        (_lowerTextSize, _lowerLabelSize) = (_smallerText.Transform.LocalScale, _smallerLabel.Transform.LocalScale);
    }

    protected override void OnDestroy() => OnReleased();

    private static void SetLabel(Text label, Text text, string word, int number) =>
        (label.Value, text.Value) = IsWordFirst ? ($"{number}", word) : (word, $"{number}");

    /// <summary>Numbers keep their size, wherever they stand.</summary>
    private void SetTextSizes()
    {
        (_biggerText.Transform.LocalScale, _biggerLabel.Transform.LocalScale) = IsWordFirst ? (_upperLabelSize, _upperTextSize) : (_upperTextSize, _upperLabelSize);
        (_smallerText.Transform.LocalScale, _smallerLabel.Transform.LocalScale) = IsWordFirst ? (_lowerLabelSize, _lowerTextSize) : (_lowerTextSize, _lowerLabelSize);
    }
}
