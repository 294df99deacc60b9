namespace Lumora.Meta;

/// <summary>The lantern of the next level, which fills with light as points come in. When it is full, the lantern below takes its place.</summary>
public sealed class LevelProgressBar : Component
{
    private const float StepTime = 0.5f;

    [Stored] private Text _levelText = null!, _progressText = null!;
    /// <summary>The light in the lantern, filled from below.</summary>
    [Stored] private Image _progressImage = null!;
    [Stored] private Image _background = null!;
    [Stored] private Sprite _defaultBackgroundSprite = null!, _completedBackgroundSprite = null!, _light = null!;
    [Stored] private Sprite _defaultStar = null!, _completedStar = null!, _starLight = null!;
    [Stored] private ParticleSystem _flare = null!;

    private int _level, _progress;
    private (int Min, int Max) _bounds;
    private Tween? _sequence;

    /// <summary>Raised when the bar begins to show another level.</summary>
    public event Action? LevelShown;

    public int Level => _level;
    private int Span => _bounds.Max - _bounds.Min;
    private Sprite LitLantern => BattlePassLevelView.IsStar(_level) ? _completedStar : _completedBackgroundSprite;

    /// <param name="level">The level's number, which begins at 0. Players see one more.</param>
    /// <param name="currentProgress">The season's points.</param>
    /// <param name="bounds">The season's points at which the level begins and ends.</param>
    /// <param name="isMax">Whether it is the last level, and already reached.</param>
    public void SetProgress(int level, int currentProgress, (int Min, int Max) bounds, bool withAnimation, bool isMax) =>
        Show(level, currentProgress - bounds.Min, bounds, withAnimation, isMax).Forget();

    public Sequence UpdateProgressBar(float endFillAmount, int startTextValue, int endTextValue, float duration)
    {
        var sequence = new Sequence()
            .Append(_progressImage.DOFillAmount(endFillAmount, duration))
            .Join(Tween.Float(() => startTextValue, value => ShowProgress((int)value), endTextValue, duration));
        sequence.EndWith(this);
        return sequence;
    }

    private async Task Show(int level, int progress, (int Min, int Max) bounds, bool withAnimation, bool isMax)
    {
        var fill = isMax ? 1 : Math.Clamp((float)progress / Math.Max(1, bounds.Max - bounds.Min), 0, 1);
        _sequence?.Kill();
        if (!withAnimation)
        {
            ShowLevel(level, bounds);
            ShowProgress(progress);
            _progressImage.FillAmount = fill;
            if (isMax)
                _background.Sprite = LitLantern;
            return;
        }

        var sequence = new Sequence();
        var start = _progress;
        if (_level != level)
        {
            start = 0;
            sequence.Append(UpdateProgressBar(1, _progress, Span, StepTime)).Call(() =>
            {
                _flare.Play();
                ShowLevel(level, bounds);
                ShowProgress(0);
                _progressImage.FillAmount = 0;
            });
        }
        if (start < progress)
            sequence.Append(UpdateProgressBar(fill, start, progress, StepTime));
        _sequence = sequence.EndWith(this);
        if (!await sequence.Ended(Alive))
            return;
        ShowProgress(progress);
        if (isMax)
            _background.CrossFade(LitLantern, StepTime);
    }

    private void ShowLevel(int level, (int, int) bounds)
    {
        (_level, _bounds) = (level, bounds);
        _levelText.Value = $"{level + 1}";
        (_background.Sprite, _progressImage.Sprite) = BattlePassLevelView.IsStar(level) ? (_defaultStar, _starLight) : (_defaultBackgroundSprite, _light);
        LevelShown.Raise();
    }

    private void ShowProgress(int progress)
    {
        _progress = progress;
        _progressText.Value = $"{progress}/{Span}";
    }
}
