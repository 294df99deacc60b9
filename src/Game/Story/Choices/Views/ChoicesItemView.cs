/*
 * Shows one option of a choice and turns a tap on it into the `Select` event, either at once or
 * after a rewarded video. `SetUp` binds the option and has to run before showing, locking or
 * tapping, since all of these read `Data`. `DoShow`, `UpdateData` and `UnlockAnimated` end in
 * `Appear`, which lets the button take taps only once its animations are over. Hiding and locking
 * shut the button at once through `Disarm`, and the raised order number keeps an `Appear` that is
 * still waiting from opening it again.
 */
using Lumora.Online;

namespace Lumora.Story;

/// <summary>The button of one option: a still or moving picture on a plain card, or on the golden one that asks for a video.</summary>
public sealed class ChoicesItemView : Element
{
    private const float Dimmed = 0.5f, Quick = 0.25f, SecondsPerTurn = 10;

    [Stored] private Transform _iconContainer = null!;
    /// <summary>The shade that dims the option's card while the option is locked.</summary>
    [Stored] private Image _fade = null!;
    /// <summary>The shade that dims the video's badge while the option is locked.</summary>
    [Stored] private Image _adsFade = null!;
    [Stored] private SpriteRenderer _spriteIcon = null!;
    [Stored] private SkeletonAnimation _skeletonIcon = null!;
    [Stored] private Image _confirmMark = null!;
    [Stored] private NiceUiButton _button = null!;
    [Stored] private Sprite _markOk = null!, _markFail = null!;
    [Stored] private BaseUiAnimation _animation = null!, _regularAnimator = null!, _adsAnimator = null!;
    [Stored] private ParticleSystem _vfx = null!;

    private Tween? _fxTween;
    /// <summary>
    /// Counts the calls that show or hide the button. An animation that finds a higher number at its end leaves the rest to the newer call.
    /// </summary>
    private int _orders;

    public event Action<ChoiceStageItemViewModel>? Select;

    public ChoiceStageItemViewModel Data { get; private set; } = null!;
    public BaseButton Button => _button;

    /// <summary>
    /// Both looks are worked out on each read, so a change of `IsAds` between two calls swaps the
    /// card that the next call shows.
    /// </summary>
    private BaseUiAnimation OwnLook => Data.IsAds ? _adsAnimator : _regularAnimator;
    private BaseUiAnimation OtherLook => Data.IsAds ? _regularAnimator : _adsAnimator;

    public void SetUp(ChoiceStageItemViewModel data)
    {
        Data = data;
        // This can only clear the flag: a free option stays free even when a video is available.
        // It has to come before any use of `OwnLook` or `OtherLook`.
        data.IsAds &= data.AdPlacement.IsAvailable();

        var moves = data.SkeletonAsset != null;
        _skeletonIcon.Object.SetActive(moves);
        _spriteIcon.Object.SetActive(!moves);
        if (moves)
            _skeletonIcon.Data = data.SkeletonAsset;
        else
            _spriteIcon.Sprite = data.Sprite;
        PlayPicture();

        _confirmMark.Sprite = data.IsCorrect ? _markOk : _markFail;
        _confirmMark.SetNativeSize();
        ClearMark();
    }

    public Task DoShow()
    {
        if (Data.IsAds)
            Analytics.TrackRewardedOffer(Data.AdPlacement);
        // The option may have turned from a video one into a free one since the button was last
        // shown, and the old card would otherwise stay visible.
        OtherLook.Hide();
        return Appear(0.5f, Task.CompletedTask);
    }

    /// <summary>Shows another option on a button that stays where it is.</summary>
    public Task UpdateData(ChoiceStageItemViewModel data)
    {
        SetUp(data);
        return Appear(0.2f, Task.WhenAll(OtherLook.DoHide(0), _iconContainer.Change().Ended(Alive)));
    }

    public async Task DoHide()
    {
        var order = Disarm();
        await Task.WhenAll(
            _animation.DoHide(0), _adsAnimator.DoHide(0), _regularAnimator.DoHide(0),
            FadeTo(_confirmMark, 0, Quick), FadeTo(_fade, 0, Quick), FadeTo(_adsFade, 0, Quick));
        // If the button was shown again during the fade, the sparkles belong to that newer call
        // and must stay.
        if (order == _orders)
            StopSparkles(clear: true);
    }

    public void Hide()
    {
        Disarm();
        StopSparkles(clear: true);
        _animation.Hide();
        _regularAnimator.Hide();
        _adsAnimator.Hide();
        ClearMark();
        Clear(_fade);
        Clear(_adsFade);
    }

    public void LockAnimated()
    {
        Disarm();
        FadeTo(_fade, Dimmed, Quick).Forget();
        if (Data.SkeletonAsset != null)
            _skeletonIcon.State.ClearTracks();
        if (!Data.IsAds)
            return;
        FadeTo(_adsFade, Dimmed, Quick).Forget();
        // Particles already in the air may live out their time; only new ones stop.
        StopSparkles(clear: false);
    }

    public Task UnlockAnimated()
    {
        // Locking cleared the skeleton's tracks, so the animation has to be started again.
        PlayPicture();
        MoveMarkTo(0);
        return DoShow();
    }

    public void ShowMark()
    {
        MoveMarkTo(1);
        (Data.IsCorrect ? Sounds.Choices.answer_true : Sounds.Choices.answer_false).PlaySound();
    }

    public void OnClick()
    {
        if (Data.IsAds)
            WatchVideo(Data).Forget();
        else
            Select.Raise(Data);
    }

    protected override void OnWake()
    {
        Disarm();
        _button.Click += OnClick;
    }

    private static void Clear(Image image)
    {
        image.KillTweens();
        image.SetAlpha(0);
    }

    private static Task<bool> FadeTo(Image image, float alpha, float duration)
    {
        image.KillTweens();
        return image.DOFade(alpha, duration).Ended(Game.Running);
    }

    private async Task Appear(float brighteningTime, Task alongside)
    {
        // If this call gets order 5 and a lock then makes it 6, the comparison at the end fails
        // and the collider stays off.
        var order = Disarm();
        FadeTo(_fade, 0, brighteningTime).Forget();
        FadeTo(_adsFade, 0, brighteningTime).Forget();
        // The old turn has to end before a new one starts, because `_fxTween` holds only the
        // latest tween and an earlier one would go on turning the same wheel.
        StopSparkles(clear: !Data.IsAds);
        if (Data.IsAds)
            StartSparkles();
        await Task.WhenAll(_animation.DoShow(0), OwnLook.DoShow(0), alongside);
        if (order == _orders && this != null)
            _button.Collider!.Enabled = true;
    }

    private int Disarm()
    {
        _button.Collider!.Enabled = false;
        return ++_orders;
    }

    private async Task WatchVideo(ChoiceStageItemViewModel option)
    {
        // The button may have been given another option while the video ran; the pick is then
        // dropped.
        if (await AdsManager.ShowRewardWithMessage(option.AdPlacement, Transform) && option == Data)
            Select.Raise(option);
    }

    private void PlayPicture()
    {
        if (Data.SkeletonAsset != null && !string.IsNullOrWhiteSpace(Data.Animation))
            _skeletonIcon.SetAnimation(0, Data.Animation, loop: true);
    }

    private void ClearMark()
    {
        Clear(_confirmMark);
        _confirmMark.Transform.KillTweens();
        // X and Y are 0 and Z is 1, so the mark later grows from a point.
        _confirmMark.Transform.LocalScale = Vector3.UnitZ;
    }

    private void MoveMarkTo(float presence)
    {
        var mark = _confirmMark.Transform;
        FadeTo(_confirmMark, presence, Quick).Forget();
        mark.KillTweens();
        // `presence` serves as both opacity and scale. The tween reads the current scale, so a
        // mark interrupted halfway goes on from there.
        Tween.Float(() => mark.LocalScale.X, scale => mark.SetLocalScaleXY(scale), presence, Quick).With(Eases.OutBack).BindTo(mark);
    }

    private void StartSparkles()
    {
        var wheel = _vfx.Transform;
        var from = wheel.LocalAngles.Z;
        // A share of 0.25 adds 90 degrees to the starting angle, and a full turn ends where it
        // began, so the endless loop has no visible jump.
        _fxTween = Tween.Progress(share => wheel.LocalAngles = new(0, 0, from + 360 * share), SecondsPerTurn).Loop(-1).EndWith(this);
        _vfx.Play();
    }

    private void StopSparkles(bool clear)
    {
        _fxTween?.Kill();
        _vfx.Stop();
        if (clear)
            _vfx.Clear();
    }
}
