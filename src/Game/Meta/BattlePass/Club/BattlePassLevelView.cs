namespace Lumora.Meta;

/// <summary>A level in the club's list: a lantern, lit once the level is reached, with a free card on its left and a gold one on its right.</summary>
public sealed class BattlePassLevelView : ListElement, Velmoran.UI.IReleasable
{
    public const string Key = "BattlePassLevelView";

    private const float SwitchTime = 0.2f;
    /// <summary>How far a lantern swings to each side, in degrees.</summary>
    private const float Swing = 3;
    /// <summary>The time of one full swing, in seconds.</summary>
    private const float SwingTime = 3.6f;
    /// <summary>How much later than one lantern the lantern below it begins to swing, in seconds.</summary>
    private const float SwingStep = 0.3f;
    /// <summary>The number of levels from one star to the next. Stars hang in place of lanterns.</summary>
    private const int StarStep = 5;

    [Stored] private Text _levelText = null!;
    [Stored] private BattlePassSlotView _defaultReward = null!, _premiumReward = null!;
    [Stored] private AnimationsSet _animations = null!;
    [Stored] private AnimationsSet _rewardsAnimations = null!;
    [Stored] private FadeGroup _fadeGroup = null!;
    /// <summary>The picture of the lantern or the star.</summary>
    [Stored] private Image _background = null!;
    [Stored] private Sprite _defaultBackgroundSprite = null!, _completedBackgroundSprite = null!;
    [Stored] private Sprite _defaultStar = null!, _completedStar = null!;
    [Stored] private Color32 _defaultOutlineColor, _completedOutlineColor;
    [Stored] private Image _bgNoRaysDefault = null!, _bgNoRaysPremium = null!;
    [Stored] private Image _halo = null!;
    [Stored] private Transform _lantern = null!, _ring = null!;
    /// <summary>The height of the row at rest.</summary>
    [Stored] private float _height;
    /// <summary>The height of the row while its level is the next one to be reached.</summary>
    [Stored] private float _nextHeight;
    /// <summary>The scale of the lantern while its level is the next one to be reached.</summary>
    [Stored] private float _nextLanternScale;

    private Tween? _stateChangingTween, _swinging;
    private BattlePassLevelData _data = new();

    /// <summary>Raised when the player collects one of the cards, with its level.</summary>
    public event Action<int, BattlePassSlotView>? CollectClicked;

    public int Level => _data.Level;
    public AnimationsSet Animations => _animations;
    public BattlePassSlotView FreeRewardSlot => _defaultReward;
    public BattlePassSlotView PremiumRewardSlot => _premiumReward;
    /// <summary>How far the row has grown, from 0 at rest to 1 for the next level to be reached.</summary>
    public float Growth { get; private set; }
    public float LanternScale => _lantern.LocalScale.X;

    public static bool IsStar(int level) => (level + 1) % StarStep == 0;

    public async Task Init(BattlePassLevelData data, int currentProgress, BattlePassLevelProgressData progressData)
    {
        _data = data;
        var isReached = IsReached(currentProgress);
        await _defaultReward.Init(data.FreeReward, isReached, progressData.IsFreeCollected);
        await _premiumReward.Init(data.PremiumReward, isReached, progressData.IsPremiumCollected);
        Grow(0);
        SwitchState(isReached, isAnimated: false);
        _rewardsAnimations.AddRange(_defaultReward.RewardsAnimations);
        _rewardsAnimations.AddRange(_premiumReward.RewardsAnimations);
        _levelText.Value = $"{Level + 1}";
        _levelText.SetOutline(isReached ? _completedOutlineColor : _defaultOutlineColor);
        // The next level's lantern stands still behind the bar that fills it.
        _swinging = Tween.Progress(way => _ring.SetLocalRotationZ(Swing * (1 - Growth) * MathF.Sin(way * MathF.Tau)), SwingTime).Loop(-1).After(SwingStep * (Level % 12)).EndWith(this);
    }

    public void UpdateProgress(int currentProgress, BattlePassLevelProgressData progressData, bool isAnimated)
    {
        var isReached = IsReached(currentProgress);
        SwitchState(isReached, isAnimated);
        _defaultReward.UpdateState(isReached, progressData.IsFreeCollected, isAnimated);
        _premiumReward.UpdateState(isReached, progressData.IsPremiumCollected, isAnimated);
    }

    public void SwitchState(bool isCompleted, bool isAnimated)
    {
        _stateChangingTween?.Kill();
        var lantern = (isCompleted, IsStar(Level)) switch
        {
            (false, false) => _defaultBackgroundSprite,
            (false, true) => _defaultStar,
            (true, false) => _completedBackgroundSprite,
            (true, true) => _completedStar,
        };
        if (isAnimated && _background.CrossFade(lantern, SwitchTime) is { } fades)
        {
            var sequence = new Sequence().Append(_halo.DOFade(isCompleted ? 1 : 0, SwitchTime));
            foreach (var fade in fades)
                sequence.Join(fade);
            _stateChangingTween = sequence.EndWith(this);
            return;
        }
        _background.Sprite = lantern;
        _background.SetAlpha(1);
        _halo.SetAlpha(isCompleted ? 1 : 0);
    }

    /// <summary>Unlocks the gold card, after the ticket was bought.</summary>
    public void UnlockPremium(int currentProgress) => _premiumReward.UnlockPremium(IsReached(currentProgress));

    /// <summary>Sets the row's size to a growth from 0 to 1. The caller then lets the list put its rows in their places again.</summary>
    public void Grow(float growth)
    {
        Growth = growth;
        Size = Size with { Y = float.Lerp(_height, _nextHeight, growth) };
        _lantern.SetLocalScaleXY(float.Lerp(1, _nextLanternScale, growth));
        _defaultReward.Grow(growth);
        _premiumReward.Grow(growth);
    }

    /// <summary>Lets the lights behind the cards fade together with the row. It is called when the popup has opened, because the fade of the opening
    /// would overwrite the alpha that shows the cards' state.</summary>
    public void OnPopupOpenComplete() => _fadeGroup.Images.AddRange([_bgNoRaysDefault, _bgNoRaysPremium]);

    public void OnReleased()
    {
        _stateChangingTween?.Kill();
        _swinging?.Kill();
        _fadeGroup.Images.Remove(_bgNoRaysDefault);
        _fadeGroup.Images.Remove(_bgNoRaysPremium);
        _defaultReward.Clear();
        _premiumReward.Clear();
        _rewardsAnimations.Clear();
    }

    protected override void OnWake()
    {
        _defaultReward.CollectClicked += slot => CollectClicked.Raise(Level, slot);
        _premiumReward.CollectClicked += slot => CollectClicked.Raise(Level, slot);
    }

    private bool IsReached(int progress) => progress >= BattlePassConfig.GetLikes(Level);
}
