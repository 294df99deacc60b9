using System.Globalization;

namespace Lumora;

/// <summary>A bar with its percentage as text, which counts along.</summary>
public class ProgressBarWithText : ProgressBar
{
    [Stored] private Text? _text;
    /// <summary>The format of the text. If it is empty, only the number shows.</summary>
    [Stored] private string _format = "{0}%";

    private Tween? _count;

    public override void SetValue(float value, bool animated)
    {
        base.SetValue(value, animated);
        _count?.Kill();
        var (from, to) = ((int)(PreviousValue * 100), (int)(Value * 100));
        if (animated)
            _count = Tween.Int(() => from, SetText, to, Duration).EndWith(this);
        else
            SetText(to);
    }

    public void SetText(int value)
    {
        if (_text != null)
            _text.Value = string.Format(CultureInfo.InvariantCulture, _format.Length == 0 ? "{0}" : _format, value);
    }
}
