/*
 * Draws one marker of the month bar and keeps its state. The bar takes it from a pool and calls
 * SetData first, then SetReadyToCollectState or SetCompletedState as the day requires.
 * PlayCollectAnimation leads from ready to collected. StopIconAnimation has to run before the
 * marker is reused, because SetData does not clear the ready flag.
 */
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>A reward on the monthly calendar's bar: waiting, ready or ticked off. A tap shows its tooltip and never takes it.</summary>
public sealed class MonthRewardStageView : Element, IClickable, IPressable
{
    public const string PoolKey = "MonthRewardStageView";
    private const float MarkerDistance = 1.5f, IconScale = 0.66f, PressTime = 0.15f;

    [Stored] private Text _goalText = null!;
    /// <summary>The number of the day with its background.</summary>
    [Stored] private FadeGroup _goal = null!;
    [Stored] private Transform _marker = null!, _collectedContainer = null!;
    [Stored] private Image _pin = null!;
    [Stored] private Sprite _waitingPin = null!, _readyPin = null!, _lastPin = null!;
    [Stored] private TokenSpriteElement _tokenSpriteElement = null!;
    [Stored] private ParticleSystem _glowVfx = null!, _claimVfx = null!, _ringVfx = null!;
    [Stored] private PunchScaleContainer _punchScale = null!;
    [Stored] private ShinyImageAnimation _shineAnimation = null!;

    private bool _isReadyToCollect;
    private Tween? _press;

    public int Day { get; private set; }
    public DailyTokenReward RewardConfig { get; private set; } = new();
    public bool IsCollected { get; private set; }

    private Transform Icon => _tokenSpriteElement.Transform;

    public void SetData(int stageDay, DailyTokenReward reward, bool hangsBelow)
    {
        (Day, RewardConfig) = (stageDay, reward);
        // One sign mirrors the whole marker, including its collider, so taps land where the icon
        // is drawn.
        var side = hangsBelow ? -1 : 1;
        _marker.SetLocalPositionY(side * MarkerDistance);
        Collider!.Offset = new(0, side * MarkerDistance);
        _pin.Transform.SetLocalRotationZ(hangsBelow ? 180 : 0).SetLocalPositionY(side * -0.12f);
        // The final day of the cycle has its own pin, until SetReadyToCollectState replaces it
        // with the ready one.
        _pin.Sprite = stageDay == DailyRewardsConfig.MonthCycleLength ? _lastPin : _waitingPin;
        _goalText.Value = $"{stageDay}";
        _goalText.SetOutline(reward.OutlineColor);
        _tokenSpriteElement.LoadIcon(reward.Type, reward.Level, IconScale).Forget();
        _claimVfx.Stop(clear: true);
        ToggleCheckmark(false);
    }

    public void SetReadyToCollectState()
    {
        _isReadyToCollect = true;
        _pin.Sprite = _readyPin;
        _glowVfx.Play();
        _punchScale.StartPunch(1);
        _shineAnimation.StartShine(1);
    }

    public void SetCompletedState()
    {
        StopIconAnimation();
        ToggleCheckmark(true);
    }

    /// <summary>
    /// Ends in the same look as ToggleCheckmark(true), but step by step: the icon shrinks away, the
    /// tick pops up and the day number fades.
    /// </summary>
    public async Task PlayCollectAnimation()
    {
        StopIconAnimation();
        // Set before the animation, so that a tap while it plays opens no tooltip.
        IsCollected = true;
        await new Sequence()
            .Append(Icon.Change(scale: 0.75f, duration: 0.5f))
            .Append(Icon.DOScaleXY(0, 0.2f).With(Eases.InBack))
            .Call(Celebrate)
            .Append(_collectedContainer.DOScaleXY(1, 0.17f).With(Eases.OutBack))
            .Append(_goal.Fade(0, 0.5f, FadeElements.All))
            .BindTo(this)
            .Ended(Alive);
    }

    public void StopIconAnimation()
    {
        _isReadyToCollect = false;
        // The press tween is killed first, since it drives the icon's scale and would work against
        // the animations that follow.
        _press?.Kill();
        _punchScale.StopPunch(scale: true);
        _shineAnimation.StopShine();
        _shineAnimation.Reset();
        _glowVfx.Stop(clear: true);
        _ringVfx.Stop(clear: true);
    }

    public void OnClick()
    {
        if (!IsCollected)
            RewardConfig.ShowTooltip(TooltipParams.BoundsOf(_marker, Collider!.Size));
    }

    public void OnDown(InputPoint point)
    {
        if (!_isReadyToCollect)
            return;
        // The punch stops without a scale reset, so the press shrinks the icon from its present
        // size.
        _punchScale.StopPunch(scale: false);
        Press(0.9f);
    }

    public void OnUp(InputPoint point)
    {
        // The punch resumes only when the icon is back at full size. A marker that stopped being
        // ready during the press is left alone.
        if (_isReadyToCollect)
            Press(1).OnCompleted(() => _punchScale.StartPunch(3));
    }

    protected override void OnWake() => _punchScale.Scaled += () => _ringVfx.Play();

    private Tween Press(float scale)
    {
        // A quick tap may release before the press has finished; killing the older tween leaves
        // one in charge of the scale.
        _press?.Kill();
        return _press = Icon.DOScaleXY(scale, PressTime);
    }

    private void Celebrate()
    {
        _claimVfx.Play();
        Sounds.Home.green_check_done.PlaySound();
    }

    /// <summary>
    /// Sets the icon, tick and day number together without animation, so a reused marker keeps
    /// nothing of its former look.
    /// </summary>
    private void ToggleCheckmark(bool isCollected)
    {
        IsCollected = isCollected;
        Icon.SetLocalScaleXY(isCollected ? 0 : 1);
        _collectedContainer.SetLocalScaleXY(isCollected ? 1 : 0);
        _goal.SetAlpha(isCollected ? 0 : 1);
    }
}
