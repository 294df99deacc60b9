using System.Globalization;

namespace Lumora;

/// <summary>A counter of points that make levels: beside the points it shows the level and how far the next one is.</summary>
public abstract class BaseLevelBar : BaseTopBar
{
    /// <summary>The round end of the fill would look full from here on.</summary>
    private const float FullestInProgress = 0.94f;

    [Stored] private Text _labelLevel = null!;
    [Stored] private Image _imageProgressFill = null!;

    private int _currentLevel;

    public override bool NeedUpdate => base.NeedUpdate || Level != _currentLevel;

    protected abstract int Level { get; }
    /// <summary>1 or more when the level is done.</summary>
    protected abstract float LevelProgress { get; }
    protected virtual bool IsPastLastLevel => false;

    // Its counts have two sounds of their own.
    protected override SoundClip? Sound => null;
    protected override SoundClip? MovedOnSound => null;

    private float Fill => LevelProgress < 1 ? Math.Clamp(LevelProgress, 0, FullestInProgress) : 1;

    public override void ApplyInstantlyForce()
    {
        ShowLevel(Level, Fill);
        base.ApplyInstantlyForce();
    }

    protected override string UpdateText(float value) => ((int)MathF.Round(value)).ToFollowersString();

    /// <summary>One count at a time: a new one takes the place of the running one.</summary>
    protected override Task Animation(int value, float duration, float delay)
    {
        StopCounts();
        Sounds.UI.followers_blasts.PlaySound();
        PlayWithFlight(Sounds.UI.followers_counter_on_top, delay, CurrencyFx);
        var (level, fill) = (Level, Fill);
        return StartCount(value, duration, delay, () => ShowLevel(level, fill))
            .Join(level == _currentLevel ? _imageProgressFill.DOFillAmount(fill, duration) : LevelUp(level, fill, duration * 0.5f))
            .Ended(Game.Running);
    }

    // However many levels were gained, the bar fills up once.
    private Sequence LevelUp(int level, float fill, float halfTime) => new Sequence()
        .Append(_imageProgressFill.DOFillAmount(1, halfTime))
        .Call(() =>
        {
            ShowLevel(level, 0);
            _labelLevel.Transform.Change();
        })
        .Append(_imageProgressFill.DOFillAmount(0, fill, IsPastLastLevel ? 0 : halfTime));

    private void ShowLevel(int level, float fill)
    {
        _currentLevel = level;
        _labelLevel.Value = level.ToString(CultureInfo.InvariantCulture);
        _imageProgressFill.FillAmount = fill;
    }
}
