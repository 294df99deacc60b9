namespace Lumora.Events;

/// <summary>One step of the bake-off: a roll in the baker's oven, above a tag with the step's prize.</summary>
public sealed class MergeChallengeCheckPointView : MergeChallengeProgressRewardView
{
    private const float PaleAlpha = 0.4f;

    [Stored] private Image _collectedCheckImage = null!, _roll = null!, _tag = null!;
    [Stored] private Sprite _paleRoll = null!, _risingRoll = null!, _goldenRoll = null!, _plainTag = null!, _currentTag = null!;
    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private ParticleSystem _flour = null!;

    private Tween? _breath;

    public Task DoShow() => _animation.DoShow(0);
    public Task DoHide() => _animation.DoHide(0);
    public void Hide() => _animation.Hide();

    /// <summary>Makes the roll of the step that the player is working on larger than the others, and animates it.</summary>
    public void SetCurrent(bool isCurrent)
    {
        _breath?.Kill();
        _roll.Transform.SetLocalScaleXY(1);
        if (!isCurrent)
            return;
        (_roll.Sprite, _tag.Sprite) = (_risingRoll, _currentTag);
        _roll.Transform.SetLocalScaleXY(1.3f);
        _breath = _roll.Transform.DOScaleXY(1.42f, 0.9f).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo).EndWith(this);
    }

    /// <summary>Plays the animation of a completed step, after which the roll is golden.</summary>
    public async Task Bake()
    {
        _breath?.Kill();
        var roll = _roll.Transform;
        var rest = roll.LocalPosition.Y;
        await roll.DOScaleXY(1.75f, 0.35f).With(Eases.OutCubic).EndWith(this).Ended(Alive);
        _flour.Play();
        _roll.Sprite = _goldenRoll;
        await new Sequence()
            .Append(roll.MoveLocalYTo(rest + 0.9f, 0.18f).With(Eases.OutQuad))
            .Append(roll.MoveLocalYTo(rest, 0.2f).With(Eases.InQuad))
            .Join(roll.DOScaleXY(1, 0.2f))
            .EndWith(this).Ended(Alive);
        UpdateCollectedImages(isCollected: true);
        _tag.Transform.Change(scale: 1.15f, duration: 0.35f);
        DoFade(PaleAlpha);
    }

    protected override void OnSetData(bool isCollected)
    {
        UpdateCollectedImages(isCollected);
        foreach (var element in RewardsElements)
            element.SetAlpha(isCollected ? PaleAlpha : 1);
        SetCurrent(false);
    }

    private void UpdateCollectedImages(bool isCollected)
    {
        _collectedCheckImage.Object.SetActive(isCollected);
        ShowAmounts(!isCollected);
        _roll.Sprite = isCollected ? _goldenRoll : _paleRoll;
        _tag.Sprite = _plainTag;
    }
}
