namespace Lumora.Meta;

/// <summary>A card of the album: a title, and a bar with what the whole collection pays.</summary>
public abstract class BaseCollectionView : ListElement, Velmoran.ObjectPool.IReceivable
{
    private const float FadeTime = 0.3f;
    /// <summary>Of the tape beyond the words.</summary>
    private const float TitleMargin = 1.4f;

    [Stored] private Text _label = null!;
    [Stored] private Image _labelBackground = null!;
    [Stored] private ProgressBarWithReward _progressBar = null!;
    [Stored] private FadeGroup _fadeGroup = null!;
    /// <summary>One colour after the other.</summary>
    [Stored] private Sprite[] _tapes = [];

    public ProgressBarWithReward ProgressBar => _progressBar;

    /// <summary>With the album it comes in slowly, and under a scrolling finger at once.</summary>
    public void Fade()
    {
        _fadeGroup.SetAlpha(BasePopup.OpenInProgress ? 0 : 1);
        if (BasePopup.OpenInProgress)
            _fadeGroup.Fade(1, FadeTime, FadeElements.All);
    }

    public virtual void OnReceived() => Transform.LocalScale = Vector3.One;

    /// <param name="number">Chooses the tape.</param>
    protected void SetTitle(string title, int number)
    {
        _label.Value = title;
        _labelBackground.Sprite = _tapes[number % _tapes.Length];
        _labelBackground.Size = _labelBackground.Size with { X = _label.TextSize.X + TitleMargin };
    }
}
