namespace Lumora.Meta;

/// <summary>A card of the album, with a title and a bar that shows the progress of a collection and its reward.</summary>
public abstract class BaseCollectionView : ListElement, Velmoran.ObjectPool.IReceivable
{
    private const float FadeTime = 0.3f;
    /// <summary>How much wider the tape behind the title is than the text, in units of the world.</summary>
    private const float TitleMargin = 1.4f;

    [Stored] private Text _label = null!;
    [Stored] private Image _labelBackground = null!;
    [Stored] private ProgressBarWithReward _progressBar = null!;
    [Stored] private FadeGroup _fadeGroup = null!;
    /// <summary>The tapes behind titles in their colours, which cards use in turn.</summary>
    [Stored] private Sprite[] _tapes = [];

    public ProgressBarWithReward ProgressBar => _progressBar;

    /// <summary>Makes the card visible: slowly while the album opens, and at once while it scrolls.</summary>
    public void Fade()
    {
        _fadeGroup.SetAlpha(BasePopup.OpenInProgress ? 0 : 1);
        if (BasePopup.OpenInProgress)
            _fadeGroup.Fade(1, FadeTime, FadeElements.All);
    }

    public virtual void OnReceived() => Transform.LocalScale = Vector3.One;

    /// <param name="number">Chooses the colour of the tape behind the title.</param>
    protected void SetTitle(string title, int number)
    {
        _label.Value = title;
        _labelBackground.Sprite = _tapes[number % _tapes.Length];
        _labelBackground.Size = _labelBackground.Size with { X = _label.TextSize.X + TitleMargin };
    }
}
