/*
 * Draws one day of the weekly calendar and plays its opening; paying is left to others. SetData
 * comes first: it places the rewards and either shows the day as collected or covers it with a
 * sticker frozen on its first frame. SetReadyToCollectState adds the lights on top of that,
 * PlayOpenAnimation lets the prepared sticker clip run, and PlayRewardApplyingAnimation sends off
 * the uncovered rewards.
 */
using Lumora.Localization;

namespace Lumora.Meta;

/// <summary>A day of the weekly calendar. A sticker covers its rewards until the day has come.</summary>
public sealed class DailyRewardDayView : Element
{
    /// <summary>
    /// The pitch is the distance between neighbouring rewards at scale 1 and grows with the scale:
    /// large rewards stand 1.45 * 1.45, about 2.1, apart.
    /// </summary>
    private const float GoodsPitch = 1.45f, LargeGoods = 1.45f;

    [Stored] private Image _leaf = null!;
    [Stored] private Sprite _waitingLeaf = null!, _readyLeaf = null!, _collectedLeaf = null!;
    [Stored] private Text _dayText = null!;
    /// <summary>The ornament that takes the place of the day's label once the sticker is gone.</summary>
    [Stored] private FadeGroup _ornament = null!;
    [Stored] private DailyRewardResourceView[] _rewards = [];
    /// <summary>
    /// ShowGoods divides by this, so it must be at least 1.
    /// </summary>
    [Stored] private int _goodsInARow = 2;
    [Stored] private SkeletonAnimation _sticker = null!;
    [Stored] private Image _rays = null!, _collectRays = null!, _frame = null!, _patternImage = null!;
    [Stored] private ParticleSystem _sparksVfx = null!, _patternVfx = null!, _openVfx = null!;
    /// <summary>
    /// Seconds from the start of the opening until the label fades. Uncover comes 0.2 s sooner,
    /// after a 0.8 s fade and a pause of this value minus 1: by default 0.8 + 0.6 = 1.4 s. Keep it
    /// at 1 or more, or the pause would be negative.
    /// </summary>
    [Stored] private float _hideTextDelay = 1.6f;

    private TrackEntry _stickerClip = null!;

    public DailyRewardConfig Config { get; private set; } = new();
    /// <summary>The number of the day, counted through all weeks.</summary>
    public int Day { get; private set; }
    /// <summary>The rewards on show, currencies before tokens. Those for which there is no room are not drawn.</summary>
    public IReadOnlyList<DailyRewardResourceView> RewardViews { get; private set; } = [];

    public void SetData(int day, DailyRewardConfig config, bool isCollected)
    {
        (Day, Config) = (day, config);
        // Days count through all weeks, but the label and the sticker's clip go by the day within
        // its week.
        var weekDay = DailyRewardDaysContainer.WeekDayOf(day);
        _leaf.Sprite = isCollected ? _collectedLeaf : _waitingLeaf;
        _dayText.Value = Texts.DayRewardView.Day(weekDay);
        _dayText.SetAlpha(isCollected ? 0 : 1);
        _ornament.SetAlpha(isCollected ? 1 : 0);
        _patternImage.SetAlpha(isCollected ? 0 : 1);
        foreach (var light in (Image[])[_rays, _collectRays, _frame])
            light.Object.SetActive(false);
        ShowGoods(isCollected);

        _sticker.Object.SetActive(!isCollected);
        // Time stands still until PlayOpenAnimation. The old state must be cleared before the new
        // clip is set, or the clip would go with it; the update by zero then poses the first frame
        // at once.
        _sticker.TimeScale = 0;
        _sticker.ClearState();
        _stickerClip = _sticker.SetAnimation(0, $"active_day_{weekDay}", false);
        _sticker.Update(0);
    }

    /// <summary>Shows the day as one that has yet to come.</summary>
    public void SetCommonState()
    {
        // SetData leaves the particles alone, so those of the ready state are cleared here.
        Dispose();
        SetData(Day, Config, isCollected: false);
    }

    public void SetReadyToCollectState()
    {
        _leaf.Sprite = _readyLeaf;
        Light(_frame);
        Light(_rays);
        _sparksVfx.Play();
        _patternVfx.Play();
    }

    /// <summary>Removes the sticker, and returns when it is gone.</summary>
    public Task PlayOpenAnimation()
    {
        // Stops without clearing, so sparks already in the air die out naturally.
        _sparksVfx.Stop();
        _openVfx.Play();
        _sticker.TimeScale = 1;
        Sounds.UI.prize_box_open.PlaySound();
        // The animation ends when the popup closes, so that no late step finds the day filled anew.
        new Sequence()
            .Append(_rays.DOFade(0, 0.8f).With(Eases.InCubic))
            .Join(_frame.DOFade(0, 0.8f).With(Eases.InCubic))
            .Interval(_hideTextDelay - 1)
            .Call(Uncover)
            .Insert(_hideTextDelay, _dayText.DOFade(0, 0.2f))
            .Insert(_hideTextDelay + 0.1, _ornament.Fade(1, 0.2f, FadeElements.All))
            .BindTo(this);
        // Follows the sticker's clip, not the sequence above, which runs beside it on its own
        // timing.
        return _stickerClip.Ended(Alive);
    }

    public Task PlayRewardApplyingAnimation()
    {
        // These rays are lit by Uncover, so the opening has to come first.
        _collectRays.DOFade(0, 0.8f);
        return Task.WhenAll(RewardViews.Select(static goods => goods.PlayCollectAnimation()));
    }

    public void Dispose()
    {
        _sparksVfx.Stop(clear: true);
        _patternVfx.Stop(clear: true);
    }

    private static void Light(Image image)
    {
        image.Object.SetActive(true);
        // Earlier fades leave the image at alpha 0, where activating it alone would show nothing.
        image.SetAlpha(1);
    }

    private void Uncover()
    {
        _patternVfx.Stop();
        _patternImage.DOFade(0, 0.4f);
        Light(_collectRays);
        Sounds.UI.prize_flies_out.PlaySound();
        foreach (var goods in RewardViews)
            goods.DoShow();
    }

    private void ShowGoods(bool isCollected)
    {
        // Currencies take the first views and tokens the rest; whatever exceeds the number of
        // views is dropped from the end.
        var (money, count) = (Config.CurrencyRewards.Count, Math.Min(_rewards.Length, Config.CurrencyRewards.Count + Config.Tokens.Count));
        // Rows round up: 3 rewards at 2 a row give (3 + 1) / 2 = 2. Rewards are large when they do
        // not fill one row, or when a single row holds all views.
        var (rows, scale) = ((count + _goodsInARow - 1) / _goodsInARow, count < _goodsInARow || _goodsInARow >= _rewards.Length ? LargeGoods : 1);
        RewardViews = _rewards[..count];
        foreach (var (i, goods) in _rewards.Index())
        {
            goods.Object.SetActive(i < count);
            if (i >= count)
                continue;
            if (i < money)
                goods.SetData(Config.CurrencyRewards[i], isCollected);
            else
                goods.SetData(Config.Tokens[i - money], isCollected);
            // Centres each row by its own count. With 3 rewards at 2 a row and scale 1, the first
            // lies at (-0.725, 0.725), and the third, alone in its row, at (0, -0.725).
            var (row, column) = Math.DivRem(i, _goodsInARow);
            var inRow = Math.Min(_goodsInARow, count - row * _goodsInARow);
            goods.Transform.SetLocalScaleXY(scale).SetLocalPositionXY(GoodsPitch * scale * new Vector2(column - (inRow - 1) / 2f, (rows - 1) / 2f - row));
        }
    }
}
