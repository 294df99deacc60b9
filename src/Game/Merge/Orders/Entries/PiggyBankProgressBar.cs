namespace Lumora.Merge;

/// <summary>The small bar on the piggy bank's button. It shows the amount and the next goal, and counts up to a new amount.</summary>
public sealed class PiggyBankProgressBar : ProgressBar
{
    [Stored] private Text _text = null!;

    private int _lastValue, _maxValue;
    private Tween? _count;

    public void Init(int currentValue, int targetValue)
    {
        _maxValue = targetValue;
        SetValue(currentValue, animated: false);
    }

    /// <param name="value">The amount itself, not its share of the goal.</param>
    public void SetValue(int value, bool animated)
    {
        _count?.Kill();
        base.SetValue(_maxValue > 0 ? Math.Min(1, (float)value / _maxValue) : 1, animated);
        if (animated)
            _count = Tween.Int(() => _lastValue, Print, value, Duration).EndWith(this);
        else
            Print(value);
    }

    private void Print(int value)
    {
        _lastValue = value;
        _text.Value = $"{value}/{_maxValue}";
    }
}
