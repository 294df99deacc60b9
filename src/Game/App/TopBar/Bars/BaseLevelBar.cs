using System.Globalization;

namespace Lumora;

/// <summary>A counter of points that make levels. It also shows the level and the progress towards the next one.</summary>
public abstract class BaseLevelBar : BaseTopBar
{
    /// <summary>The greatest fill of an unfinished level. Beyond it the round end would make the bar look full.</summary>
    private const float FullestInProgress = 0.94f;

    [Stored] private Text _labelLevel = null!;
    [Stored] private Image _imageProgressFill = null!;

    private int _currentLevel;

    public override bool NeedUpdate => base.NeedUpdate || Level != _currentLevel;

    protected abstract int Level { get; }
    /// <summary>The progress towards the next level. It is 1 or more when the level is complete.</summary>
    protected abstract float LevelProgress { get; }
    protected virtual bool IsPastLastLevel => false;

    // This counter has two sounds of its own, which its animation plays.
    protected override SoundClip? Sound => null;
    protected override SoundClip? MovedOnSound => null;

    private float Fill => LevelProgress < 1 ? Math.Clamp(LevelProgress, 0, FullestInProgress) : 1;

    public override void ApplyInstantlyForce()
    {
        ShowLevel(Level, Fill);
        base.ApplyInstantlyForce();
    }

    protected override string UpdateText(float value) => ((int)MathF.Round(value)).ToFollowersString();

    /// <summary>Counts to the value and fills the bar. A new count replaces the running one.</summary>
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

    // Fills the bar once and empties it, however many levels were gained.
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
