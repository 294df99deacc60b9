/*
 * Takes the bonus chest through three states: locked with a description, unlocked with a progress
 * bar, and full with a collect button. The points are read live from BattlePassDataManager, while
 * _progress keeps the number last shown, and UpdateView picks its animation by comparing the two.
 * Init has to come first, since it sets the maximum and the lock. Unlock lifts the lock later, and
 * both arriving points and a collected reward lead to UpdateView. OnReleased stops the tweens and
 * puts out the glow.
 */
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>
/// The bonus chest below the last lantern. Once the last level is reached, further points fill it again and again; until then it shows a description.
/// </summary>
public sealed class ExtraRewardView : ListElement, Velmoran.UI.IReleasable
{
    public const string Key = "ExtraRewardView";

    /// <summary>The scale of the token's picture.</summary>
    private const float IconSize = 2.05f;
    private const float CountTime = 0.5f, GlowTime = 0.6f, RestAlpha = 0.5f;

    private static readonly Color32 FloatingOutline = new(0, 48, 171, 255);

    [Stored] private BaseButton _infoButton = null!;
    [Stored] private TokenSpriteElement _icon = null!;
    [Stored] private Image _progressImage = null!;
    [Stored] private Text _progressText = null!;
    [Stored] private ShinyButton _collectButton = null!;
    /// <summary>Holds the progress bar and its text.</summary>
    [Stored] private SceneObject _progressBar = null!;
    [Stored] private SceneObject _description = null!;
    [Stored] private BattlePassProgressBar _progressBarIndicator = null!;
    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private ParticleSystem _vfxOnMaxProgressReached = null!, _vfxOnCollected = null!;
    [Stored] private Image _backgroundNoRays = null!;
    [Stored] private FadeGroup _vfxFadeGroup = null!;

    private int _progress, _maxProgress;
    private bool _isUnlocked;
    /// <summary>
    /// _sequence moves the bar, the button and the text. _backgroundExtraTween fades only the glow,
    /// so a new count does not have to wait for it.
    /// </summary>
    private Tween? _sequence, _backgroundExtraTween;

    public FadeGroup FadeGroup => _fadeGroup;
    public ShinyButton CollectButton => _collectButton;
    public static int CurrentProgress => BattlePassDataManager.PassData.ExtraRewardProgress;
    public bool MaxProgressReached => CurrentProgress >= _maxProgress;

    /// <summary>
    /// Init keeps _maxProgress at 1 or more, so this does not divide by zero. With 25 points of 20
    /// the share stays at 1, although the text reads 25/20.
    /// </summary>
    private float Share => Math.Clamp((float)CurrentProgress / _maxProgress, 0, 1);

    /// <param name="isUnlocked">Whether the last level is reached.</param>
    public async Task Init(BattlePassLevelData data, bool isUnlocked)
    {
        (_progress, _maxProgress, _isUnlocked) = (CurrentProgress, Math.Max(1, data.Likes), isUnlocked);
        _description.SetActive(!isUnlocked);
        ShowBarOrButton();
        _vfxFadeGroup.SetAlpha(1);
        _progressBarIndicator.ApplyInstantlyForce();
        if (isUnlocked)
            ShowProgress();
        ToggleMaxProgressVfx(isUnlocked && MaxProgressReached, withAnimation: false);
        // Only the first premium reward gives the picture. It is loaded last, so the rest of the
        // chest is already set up while Init waits.
        if (data.PremiumReward.Rewards is [var reward, ..])
            await _icon.LoadIcon(reward.TokenType, reward.TokenLevel, IconSize);
    }

    /// <summary>Shows the chest's progress in place of the description, when the last level has just been reached.</summary>
    public void Unlock(bool withAnimation)
    {
        if (_isUnlocked)
            return;
        // Set before the calls below, because ShowBarOrButton keeps both objects hidden while this
        // is false.
        _isUnlocked = true;
        ShowProgress();
        ShowBarOrButton();
        _description.SetActive(false);
        if (withAnimation)
        {
            var target = (MaxProgressReached ? _collectButton.Object : _progressBar).Transform;
            // ShowBarOrButton has just set the scale to 1, so the zero from which the object grows
            // must come after it.
            target.SetLocalScaleXY(0);
            _sequence = SwitchObjects(_description.Transform, target);
        }
        if (MaxProgressReached)
            ToggleMaxProgressVfx(enable: true, withAnimation);
    }

    /// <summary>Brings the chest to the present points. Returns when that is shown, or when a newer update has taken over.</summary>
    public async Task UpdateView(bool withAnimation)
    {
        if (!_isUnlocked)
            return;
        _sequence?.Kill();
        if (!withAnimation)
        {
            ShowBarOrButton();
            ShowProgress();
        }
        else
        {
            var sequence = new Sequence();
            // _progress still holds the old number here. With a maximum of 20, going from 5 to 12
            // only counts the bar up. Going from 25 to 5, as after a collection, shrinks the
            // button and brings back the bar, already set to 5.
            if (_progress < _maxProgress)
            {
                _progressBar.SetActive(true);
                sequence.Append(UpdateProgressBar(Share, _progress, CurrentProgress, CountTime));
            }
            else if (!MaxProgressReached)
            {
                Grow(_progressBar);
                ShowProgress();
                sequence.Append(SwitchObjects(_collectButton.Transform, _progressBar.Transform, _collectButton.Hide));
            }
            // Follows the count when the bar has just become full, so going from 15 to 22 fills
            // the bar first and then swaps it for the button. If the chest was full and still is,
            // this is the only step, and the button grows anew.
            if (MaxProgressReached)
            {
                Grow(_collectButton.Object);
                sequence.Append(SwitchObjects(_progressBar.Transform, _collectButton.Transform, () => _progressBar.SetActive(false)));
            }
            _sequence = sequence.EndWith(this);
        }
        // Stored only now, because the branches above compare with the old number and count from
        // it.
        _progress = CurrentProgress;
        ToggleMaxProgressVfx(MaxProgressReached, withAnimation);
        if (withAnimation)
            await _sequence!.Ended(Alive);
    }

    /// <summary>Lets points fly to the chest, and updates its progress when they arrive.</summary>
    public Task ApplyWithEffects(Vector3 startPosition, int startLayer, int particlesCount)
    {
        var flight = _progressBarIndicator.ApplyWithEffects(startPosition, startLayer, particlesCount);
        // The update starts after FxDuration and is not awaited, so the returned task covers the
        // flight but not the count.
        DelayedCall.Run(this, _progressBarIndicator.FxDuration, () => UpdateView(withAnimation: true).Forget());
        return flight;
    }

    /// <summary>
    /// Shrinks one object in 0.2 seconds, then grows the other in 0.3, and calls onComplete after
    /// both. It activates nothing: the caller has to make toShow active at scale 0 beforehand, as
    /// Grow does.
    /// </summary>
    public static Sequence SwitchObjects(Transform toHide, Transform toShow, Action? onComplete = null)
    {
        var sequence = new Sequence()
            .Append(toHide.DOScaleXY(0, 0.2f).With(Eases.InBack))
            .Append(toShow.DOScaleXY(1, 0.3f).With(Eases.OutBack));
        if (onComplete is not null)
            sequence.Call(onComplete);
        return sequence;
    }

    /// <summary>
    /// The fill and the number run side by side. The cast cuts off fractions, so 9.9 still shows 9
    /// on the way to 10. Each step also writes _progress through ShowProgress, so a later update
    /// counts on from the number on screen.
    /// </summary>
    public Sequence UpdateProgressBar(float endFillAmount, int startTextValue, int endTextValue, float duration) => new Sequence()
        .Append(_progressImage.DOFillAmount(endFillAmount, duration))
        .Join(Tween.Float(() => startTextValue, value => ShowProgress((int)value), endTextValue, duration));

    public void ToggleMaxProgressVfx(bool enable, bool withAnimation)
    {
        _backgroundExtraTween?.Kill();
        // When the glow goes out with an animation, the living particles stay and fade with their
        // group; otherwise they are cleared at once.
        if (enable)
            _vfxOnMaxProgressReached.Play();
        else
            _vfxOnMaxProgressReached.Stop(clear: !withAnimation);
        var (from, to) = enable ? (RestAlpha, 1f) : (1f, RestAlpha);
        _backgroundNoRays.SetAlpha(withAnimation ? from : to);
        // With an animation this is the start of the fade: 0 when enabling, 1 when disabling.
        // Without one it is the final state: 1 when enabled, 0 when disabled.
        _vfxFadeGroup.SetAlpha(enable == withAnimation ? 0 : 1);
        if (withAnimation)
            _backgroundExtraTween = new Sequence()
                .Append(_backgroundNoRays.DOFade(to, GlowTime))
                .Join(_vfxFadeGroup.Fade(enable ? 1 : 0, GlowTime, FadeElements.All))
                .EndWith(this);
    }

    /// <summary>Lets the light behind the chest fade together with the rest. It is called when the popup has opened, because the fade of the opening
    /// would overwrite the alpha that shows the chest's state.</summary>
    public void OnPopupOpenComplete() => _fadeGroup.Images.Add(_backgroundNoRays);

    public void OnReleased()
    {
        _sequence?.Kill();
        // This also kills the glow's tween, which _sequence does not contain.
        ToggleMaxProgressVfx(enable: false, withAnimation: false);
        // Undoes OnPopupOpenComplete, so that the next opening's fade leaves the light's alpha
        // alone again.
        _fadeGroup.Images.Remove(_backgroundNoRays);
    }

    protected override void OnWake()
    {
        _infoButton.Click += InfoButtonOnClick;
        _collectButton.Click += () => CollectButtonOnClick().Forget();
    }

    private void InfoButtonOnClick() => BaseMessageBox.Open<ExtraRewardMessageBox>(new ExtraRewardMessageBox.Param { Sprite = _icon.IconSprite });

    private async Task CollectButtonOnClick()
    {
        // Checks the live points, not the button, which may still be on screen while its animation
        // runs.
        if (!MaxProgressReached || BattlePassDataManager.PassData.IsOnCooldown)
            return;
        // Held until the method returns, so input stays blocked through the loading and the
        // closing animation of the button.
        using var input = new BlockerScope(LayerHelper.Popup, true);
        // Has to come before UpdateView, which finds its animation from the difference between the
        // shown and the stored points.
        BattlePassDataManager.OnExtraRewardCollected();
        _progressBarIndicator.Apply(CountTime, 0, undo: false).Forget();
        // Taken before the wait, so that a release of the chest during loading is noticed. The
        // loaded reward is then given back instead of being attached.
        var use = Alive;
        var reward = await AddressableRecycler.Get<FloatingReward>(FloatingReward.Key);
        if (reward == null || use.IsCancellationRequested)
        {
            AddressableRecycler.Release(reward);
            return;
        }
        reward.SetupToParent(_icon);
        reward.Transform.SetLocalPositionZ(-5);
        reward.Play(_icon.IconSprite, 1, FloatingOutline, IconSize);
        _vfxOnCollected.Play();
        await UpdateView(withAnimation: true);
    }

    private void ShowBarOrButton()
    {
        _progressBar.SetActive(_isUnlocked && !MaxProgressReached);
        _collectButton.Object.SetActive(_isUnlocked && MaxProgressReached);
        // SwitchObjects leaves the hidden object at scale 0, and a killed sequence can stop
        // halfway, so both are restored.
        _progressBar.Transform.SetLocalScaleXY(1);
        _collectButton.Transform.SetLocalScaleXY(1);
    }

    private void ShowProgress()
    {
        ShowProgress(CurrentProgress);
        _progressImage.FillAmount = Share;
    }

    private void ShowProgress(int progress)
    {
        _progress = progress;
        _progressText.Value = $"{progress}/{_maxProgress}";
    }

    private static void Grow(SceneObject shown)
    {
        // Scaled to 0 before it becomes active, so it does not flash at full size before its turn
        // in the sequence.
        shown.Transform.SetLocalScaleXY(0);
        shown.SetActive(true);
    }
}
