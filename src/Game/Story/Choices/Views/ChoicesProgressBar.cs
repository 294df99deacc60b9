namespace Lumora.Story;

/// <summary>The progress bar of an episode, with a segment for each choice. Choices beyond its last segment are counted, and not shown.</summary>
public sealed class ChoicesProgressBar : Component
{
    private const float Spacing = 1.56f, Ends = 0.82f, Widest = 15;

    [Stored] private ChoicesProgressBarFill[] _fills = [];
    [Stored] private Image _imageBackground = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    /// <summary>The index of the segment that is coloured next.</summary>
    private int _currentIndex;

    public IReadOnlyList<ChoicesProgressBarFill> Fills => _fills;

    /// <param name="startSliceIndex">The number of segments that are green from the start.</param>
    public void Init(int amount, int startSliceIndex)
    {
        amount = Math.Min(amount, _fills.Length);
        foreach (var (i, fill) in _fills.Index())
        {
            fill.Init();
            if (i >= amount)
                fill.Hide();
            else if (i < startSliceIndex)
                fill.MakeGreen();
            fill.Transform.LocalPosition = fill.Transform.LocalPosition with { X = (i - (amount - 1) / 2f) * Spacing };
        }
        var width = amount * Spacing + Ends;
        _imageBackground.Size = _imageBackground.Size with { X = width };
        Transform.SetLocalScaleXY(Math.Min(1, Widest / width));
        _currentIndex = startSliceIndex;
    }

    public void MakeGreen() => _fills.ElementAtOrDefault(_currentIndex++)?.MakeGreen();
    public void MakeRed() => _fills.ElementAtOrDefault(_currentIndex++)?.MakeRed();

    public void UndoLast()
    {
        if (_currentIndex > 0)
            _fills.ElementAtOrDefault(--_currentIndex)?.Init();
    }

    public void Hide() => _animation.Hide();
    public Task DoShow() => _animation.DoShow(0);
    public Task DoHide() => _animation.DoHide(0);
}
