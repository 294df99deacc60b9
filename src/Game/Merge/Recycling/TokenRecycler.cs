/*
 * Keeps the charges, the charge level and the drawn token in the modifier of the token's saved
 * record, and shows them as bars, a notification mark and animations. A recycled token adds
 * charges, which may raise the level several times at once, and then the mark and the bars catch
 * up. TokenRecyclerMechanics decides what is recycled and drawn, passes the draw to SetToken, and
 * calls OnTokenSpawned once the drawn token is on its way, which starts the cycle again from zero.
 * Views are reused, so Init rebuilds the picture from the record and OnReleased resets what the
 * next token must not inherit.
 */
using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>
/// The cupboard that takes tokens the player does not need. Each of them fills its progress bar a little. When the bar is full, the recycler offers
/// another token in return.
/// </summary>
public sealed partial class TokenRecycler : Token
{
    /// <summary>
    /// Seconds for one bar. Bars fill one after another, so three of them take 0.9 seconds.
    /// </summary>
    private const float FillTime = 0.3f;

    /// <summary>The container of everything visible in the recycler.</summary>
    [Stored] private Transform _body = null!;
    [Stored] private Image _notificationMark = null!;
    [Stored] private Transform _recyclePoint = null!;

    /// <summary>The recycler's progress bars, one for each charge level, each drawn over the one before.</summary>
    [Stored] private List<Image> _progressBars = [];
    [Stored] private Sprite _callToActionSprite = null!;

    /// <summary>
    /// Part of the saved record, so a change here changes the player's progress. The mechanics see
    /// to the saving.
    /// </summary>
    private RecyclerTokenModifier _modifier = null!;
    /// <summary>
    /// The motion shows or hides the mark once, while the bounce repeats for as long as the mark
    /// stays. Both scale the same transform.
    /// </summary>
    private Tween? _progressbarAnimation, _notificationMotion, _notificationBounce;
    /// <summary>
    /// What UpdateIndicator last decided. ShowNotification and HideNotification do not touch it.
    /// </summary>
    private bool _notificationShown;

    public RecyclerTokenConfig Config => (RecyclerTokenConfig)TokenConfig!;
    public Transform RecyclePoint => _recyclePoint;
    public Sprite CallToActionSprite => _callToActionSprite;
    public TokenData? RolledToken => _modifier.Token;
    public bool HasClimbed => _modifier.Level > 0;
    /// <summary>
    /// A saved token may be missing from the catalogue. It then counts as no token, and the next
    /// tap tries to draw another.
    /// </summary>
    public bool CanSpawnToken => HasClimbed && RolledToken is { } token && TokensConfig.GetConfig(token.Type, token.Level) is not null;
    /// <summary>
    /// The mechanics turn further tokens away from here on. An offer is already possible from level
    /// 1.
    /// </summary>
    public bool MaxLevelReached => _modifier.Level >= Config.MaxLevel;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        // Set before anything else because the level and the charges are read through it, both
        // here and in the properties.
        _modifier = (RecyclerTokenModifier)tokenData.Modifier!;
        base.Init(tokenData, gameController);
        DisableMaxLevelIndicator();
        ShowBars();
        UpdateIndicator(withAnimation: false);
        if (HasClimbed)
            PlayLoopAnimation();
        else
            PlayIdleAnimation();
    }

    public (int min, int max) GetTokenRollLevels() => Config.GetTokenRollLevels(_modifier.Level);
    public int GetWeight(bool isInTask) => Config.GetWeight(_modifier.Level, isInTask);
    public int GetRerollPrice() => Config.GetRerollPrice(_modifier.Level);

    /// <summary>
    /// Replaces any token drawn before, which is how a reroll works. The level and the charges stay
    /// as they are.
    /// </summary>
    public void SetToken(TokenConfig config)
    {
        _modifier.Token = config.CreateData();
        UpdateInfo();
    }

    /// <summary>Adds the charges for a recycled token. True when the recycler has reached a new charge level.</summary>
    public bool OnTokenRecycled(int tokenLevel)
    {
        var oldLevel = _modifier.Level;
        _modifier.Charges += Config.GetCharges(tokenLevel);
        // Each pass pays the capacity of the level just filled and then moves up. With capacities
        // of 10 and 20, 35 charges at level 0 leave 25 at level 1 and 5 at level 2. At the highest
        // level the loop stops and the surplus stays in Charges.
        while (!MaxLevelReached && _modifier.Charges >= Config.GetCapacity(_modifier.Level))
            _modifier.Charges -= Config.GetCapacity(_modifier.Level++);
        UpdateIndicator(withAnimation: true);
        UpdateProgressbar(oldLevel);
        return _modifier.Level > oldLevel;
    }

    /// <summary>Empties the recycler after its token has left it.</summary>
    public void OnTokenSpawned()
    {
        (_modifier.Token, _modifier.Level, _modifier.Charges) = (null, 0, 0);
        ClearProgressbars();
        // Needs the level to be 0 already, since it hides the mark only when HasClimbed is false.
        UpdateIndicator(withAnimation: true);
        PlayIdleAnimation();
    }

    public void ClearProgressbars()
    {
        // A fill that is still running would raise the bars again after they are emptied.
        _progressbarAnimation?.Kill();
        foreach (var (index, bar) in _progressBars.Index())
        {
            bar.FillAmount = 0;
            bar.Object.SetActive(index == 0);
        }
    }

    /// <summary>
    /// Moves a bar on the screen only and leaves the charges alone. The index must be that of an
    /// existing bar, and a value of 1 is a full one.
    /// </summary>
    public void FillProgressbar(int index, float value)
    {
        _progressbarAnimation?.Kill();
        _progressbarAnimation = Fill(index, value);
    }

    public void ShowNotification(bool withAnimation)
    {
        // A hide that is still running would go on shrinking the mark and switch it off at its
        // end.
        _notificationMotion?.Kill();
        _notificationMark.Transform.SetLocalScaleXY(withAnimation ? 0 : 1).Object.SetActive(true);
        if (withAnimation)
            _notificationMotion = ScaleMark(1, 0.3f, Eases.OutBack);
    }

    public void HideNotification(bool withAnimation)
    {
        _notificationMotion?.Kill();
        // The mark stays active until it has shrunk, or the motion would not be seen.
        if (withAnimation)
            _notificationMotion = ScaleMark(0, 0.2f, Eases.InBack).OnCompleted(() => _notificationMark.Object.SetActive(false));
        else
            _notificationMark.Transform.SetLocalScaleXY(0).Object.SetActive(false);
    }

    public override ButtonsFlowParams? GetInfoPanelParams() => CanSpawnToken ? new() { MainButtonParams = UseButton() } : null;

    public override string ToolTip() => $"{Texts.MessageBox.TutorialTokenRecycler.Title}\n{Texts.MessageBox.TutorialTokenRecycler.Description}";

    protected override Transform FadingPart => _body;

    public override void OnPlacedIntoStorage()
    {
        base.OnPlacedIntoStorage();
        StopAnimations();
    }

    /// <summary>
    /// The shown flag must return to false together with the mark. Left true, it would make
    /// UpdateIndicator return early for the next recycler with a level, whose mark would then stay
    /// hidden.
    /// </summary>
    public override void OnReleased()
    {
        base.OnReleased();
        _animation.ClearState();
        HideNotification(withAnimation: false);
        (_body.Opacity, _notificationShown, _isDoorOpened, OpenInProgress) = (1, false, false, false);
    }

    /// <summary>
    /// Levels below the current one are full and those above are empty. At the current level, 5
    /// charges of a capacity of 20 give 0.25. The lower bound of 1 prevents a division by zero.
    /// </summary>
    private float ShareOf(int level) =>
        level < _modifier.Level ? 1 : level > _modifier.Level ? 0 : ((float)_modifier.Charges / Math.Max(1, Config.GetCapacity(level))).Clamp01();

    private void ShowBars()
    {
        foreach (var (index, bar) in _progressBars.Index())
        {
            bar.FillAmount = ShareOf(index);
            bar.Object.SetActive(index <= _modifier.Level);
        }
    }

    /// <summary>
    /// Chains the fills from the old level up to the new one. A rise from level 0 to 2 fills bars 0
    /// and 1 completely and then bar 2 to its share. The highest level has no capacity left to
    /// show, so the loop ends before it, or at the last bar if there are fewer.
    /// </summary>
    private void UpdateProgressbar(int oldLevel)
    {
        _progressbarAnimation?.Kill();
        var filling = new Sequence();
        // A bar that an earlier token left half filled is finished first.
        for (var level = 0; level <= _modifier.Level && level < Math.Min(Config.MaxLevel, _progressBars.Count); level++)
            if (level >= oldLevel || _progressBars[level].FillAmount < 1)
                filling.Append(Fill(level, ShareOf(level)));
        _progressbarAnimation = filling.BindTo(this);
    }

    private Tween Fill(int index, float value)
    {
        _progressBars[index].Object.SetActive(true);
        return _progressBars[index].DOFillAmount(value, FillTime);
    }

    private void UpdateIndicator(bool withAnimation)
    {
        // Without a change the mark is left alone, so that each further recycled token does not
        // restart its entrance and bounce.
        if (HasClimbed == _notificationShown)
            return;
        _notificationShown = HasClimbed;
        _notificationBounce?.Kill();
        if (!HasClimbed)
        {
            HideNotification(withAnimation);
            return;
        }
        ShowNotification(withAnimation);
        // The pause of 3 seconds lets the entrance of 0.3 seconds end first, as both change the
        // same scale. It also separates the bounces, which repeat every 3.8 seconds.
        _notificationBounce = new Sequence().Interval(3)
            .Append(ScaleMark(1.3f, 0.3f, Eases.OutCubic))
            .Append(ScaleMark(0.95f, 0.3f, Eases.InOutCubic))
            .Append(ScaleMark(1, 0.2f, Eases.InOutCubic))
            .Loop(-1).BindTo(this);
    }

    private Tween ScaleMark(float scale, float seconds, Ease ease) => _notificationMark.Transform.DOScaleXY(scale, seconds).With(ease);
}
