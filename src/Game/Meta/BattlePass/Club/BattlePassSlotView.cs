using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>
/// The free or the gold card of a level. A card that can be collected is green and has a button; a collected one is pale, with a check mark. A gold
/// card is not greyed out without the ticket.
/// </summary>
public sealed class BattlePassSlotView : Component
{
    private const float LayoutOffsetX = 0.08f;
    private const float SwitchTime = 0.3f, BuildTime = 0.5f, PunchDelay = 3;
    /// <summary>The alpha of the light on a free card while there is nothing to collect.</summary>
    private const float FreeRest = 0.5f;
    /// <summary>The alpha of the light on a gold card while there is nothing to collect.</summary>
    private const float GoldRest = 0.25f;
    /// <summary>The alpha to which the light on a new gold card fades in while there is nothing to collect.</summary>
    private const float GoldRestWhenBuilt = 0.4f;
    /// <summary>The width that the rewards leave free on the card, on both sides together.</summary>
    private const float Margin = 0.5f;
    /// <summary>The width that the collect button takes from the rewards.</summary>
    private const float ButtonRoom = 2.45f;
    private const float GoodsRise = 0.62f, ButtonDrop = 1.02f, Shrinking = 0.25f;

    [Stored] private HorizontalLayout _layout = null!;
    [Stored] private ShinyButton _collectButton = null!;
    [Stored] private SceneObject? _lock;
    [Stored] private Image _fade = null!;
    [Stored] private Transform _checkTransform = null!;
    [Stored] private bool _isPremium;
    [Stored] private ParticleSystem _vfx = null!;
    [Stored] private FadeGroup _vfxFadeGroup = null!;
    [Stored] private ParticleSystem _vfxCollect = null!;
    [Stored] private Image _backgroundNoRays = null!;
    /// <summary>The pictures that grow with the card: its background, its green background and what lies over them.</summary>
    [Stored] private Image[] _cards = [];
    /// <summary>Holds the row of rewards, and makes room for the button.</summary>
    [Stored] private Transform _goods = null!;
    [Stored] private Transform _buttonPlace = null!;
    /// <summary>The size of the card at rest.</summary>
    [Stored] private Vector2 _size;
    /// <summary>The size of the card while its level is the next one to be reached.</summary>
    [Stored] private Vector2 _nextSize;
    /// <summary>The scale of the rewards at rest.</summary>
    [Stored] private float _goodsScale;
    /// <summary>The scale of the rewards while their level is the next one to be reached.</summary>
    [Stored] private float _nextGoodsScale;

    private readonly List<BattlePassRewardView> _rewards = [];
    private bool _isCollected;
    private Tween? _sequence, _backgroundExtraTween, _vfxSequence;
    private BattlePassLevelRewardData _data = new();
    /// <summary>How far the card has grown, from 0 at rest to 1 for the next level to be reached.</summary>
    private float _growth;
    /// <summary>How far the rewards have moved aside for the collect button, from 0 to 1.</summary>
    private float _aside;

    public event Action<BattlePassSlotView>? CollectClicked;

    public bool IsPremium => _isPremium;
    public ShinyButton CollectButton => _collectButton;
    public Image BackgroundNoRays => _backgroundNoRays;
    public Bounds Bounds => _cards[0].BoundsNormalized.Transform(_cards[0].Transform.World);
    public IEnumerable<FadeGroupAnimation> RewardsAnimations => _rewards.Select(static view => view.FadeGroupAnimation);
    public bool IsCollectable => _collectButton.Object.ActiveSelf && !_isCollected;

    private bool HasTicket => !_isPremium || BattlePassDataManager.IsTicketPurchased;
    private float Rest => _isPremium ? GoldRest : FreeRest;

    public async Task Init(BattlePassLevelRewardData data, bool isCompleted, bool isCollected)
    {
        _data = data;
        if (_lock != null)
            _lock.SetActive(!HasTicket);
        foreach (var reward in _data.Rewards)
        {
            if (reward.Currency != Currency.Unknown)
                (await CreateRewardView(reward.CurrencyAmount)).LoadCurrencyIcon(reward.Currency);
            if (reward.TokenType != TokenType.Empty)
                (await CreateRewardView(reward.TokensAmount)).LoadTokenIcon(reward.TokenType, reward.TokenLevel);
        }
        UpdateState(isCompleted, isCollected, isAnimated: false);
        _layout.Transform.SetLocalPositionX(_isPremium ? LayoutOffsetX : -LayoutOffsetX);
        _backgroundNoRays.SetAlpha(0);
        _backgroundExtraTween = _backgroundNoRays.DOFade(isCompleted && !isCollected && HasTicket ? 1 : _isPremium ? GoldRestWhenBuilt : FreeRest, BuildTime).EndWith(this);
    }

    public void UpdateState(bool isCompleted, bool isCollected, bool isAnimated)
    {
        if (isCollected)
            SetCollectedView(isAnimated);
        else
            SetCommonView(isCompleted, isAnimated);
        _isCollected = isCollected;
    }

    /// <summary>Unlocks a gold card, after the ticket was bought.</summary>
    public void UnlockPremium(bool isCompleted)
    {
        if (!_isPremium)
            return;
        if (_lock != null)
            _lock.SetActive(false);
        if (isCompleted)
            SetCommonView(isCompleted, isAnimated: true);
    }

    /// <summary>The places of the rewards in the world, in the order of the row.</summary>
    public List<Vector3> GetViewsPositions() => _rewards.ConvertAll(static view => view.Position);

    /// <param name="growth">0 for an ordinary card, 1 for that of the next level.</param>
    public void Grow(float growth)
    {
        _growth = growth;
        var size = Vector2.Lerp(_size, _nextSize, growth);
        foreach (var card in _cards)
            card.Size = size;
        Arrange();
    }

    public void Clear()
    {
        _sequence?.Kill();
        _backgroundExtraTween?.Kill();
        _vfxSequence?.Kill();
        _rewards.ForEach(AddressableRecycler.Release);
        _layout.Clear(release: false);
        _rewards.Clear();
        _isCollected = false;
    }

    protected override void OnWake()
    {
        _collectButton.Click += () => CollectClicked.Raise(this);
        _collectButton.Hide();
    }

    private async Task<BattlePassRewardView> CreateRewardView(int amount)
    {
        var view = (await AddressableRecycler.Get<BattlePassRewardView>(BattlePassRewardView.Key))!;
        view.Init(amount, _isPremium);
        _layout.Add(view);
        _rewards.Add(view);
        return view;
    }

    private void SetCommonView(bool isCompleted, bool isAnimated)
    {
        _vfxSequence?.Kill();
        if (isCompleted && HasTicket)
            ShowReady(isAnimated);
        else
            ShowRest(isAnimated);
        _rewards.ForEach(static view => view.SetCommonView());
        _fade.SetAlpha(0);
        _fade.Object.SetActive(false);
    }

    private void ShowReady(bool isAnimated)
    {
        _backgroundExtraTween?.Kill();
        _vfx.Play();
        ShowButton(isAnimated).Forget();
        _backgroundNoRays.SetAlpha(isAnimated ? 0 : 1);
        _vfxFadeGroup.SetAlpha(isAnimated ? 0 : 1);
        if (isAnimated)
            _vfxSequence = new Sequence()
                .Append(_backgroundNoRays.DOFade(1, SwitchTime))
                .Join(_vfxFadeGroup.Fade(1, SwitchTime, FadeElements.All))
                .EndWith(this);
    }

    private void ShowRest(bool isAnimated)
    {
        HideButton(isAnimated).Forget();
        _vfx.Stop();
        if (isAnimated)
        {
            _vfxSequence = new Sequence()
                .Append(_backgroundNoRays.DOFade(Rest, SwitchTime))
                .Join(_vfxFadeGroup.Fade(0, SwitchTime, FadeElements.All))
                .OnCompleted(() => _vfx.Clear())
                .EndWith(this);
            return;
        }
        _vfx.Clear();
        _backgroundNoRays.SetAlpha(Rest);
        _vfxFadeGroup.SetAlpha(0);
    }

    private void SetCollectedView(bool isAnimated)
    {
        if (_isCollected)
            return;
        if (isAnimated)
            foreach (var view in _rewards.Where(static view => view.IsToken))
                LetRise(view).Forget();
        HideButton(isAnimated).Forget();
        _fade.Object.SetActive(true);
        _rewards.ForEach(view => view.SetCollectedView(isAnimated));
        _vfx.Stop();
        _vfxSequence?.Kill();
        if (!isAnimated)
        {
            _fade.SetAlpha(1);
            _checkTransform.SetLocalScaleXY(1);
            _backgroundNoRays.SetAlpha(Rest);
            _vfxFadeGroup.SetAlpha(0);
            _vfx.Clear();
            return;
        }
        _vfxCollect.Play();
        _fade.SetAlpha(0);
        _backgroundNoRays.SetAlpha(1);
        _checkTransform.SetLocalScaleXY(0);
        _vfxSequence = new Sequence()
            .Append(_vfxFadeGroup.Fade(0, SwitchTime, FadeElements.All))
            .Join(_backgroundNoRays.DOFade(Rest, SwitchTime))
            .Join(_fade.DOFade(1, SwitchTime))
            .Join(_checkTransform.DOScaleXY(1, SwitchTime).With(Eases.OutBack))
            .EndWith(this);
    }

    private static async Task LetRise(BattlePassRewardView view)
    {
        var use = view.Alive;
        var reward = await AddressableRecycler.Get<FloatingReward>(FloatingReward.Key);
        if (reward == null || use.IsCancellationRequested)
        {
            AddressableRecycler.Release(reward);
            return;
        }
        reward.SetupToParent(view);
        reward.Transform.SetLocalPositionZ(-5);
        reward.Play(view.IconSprite, view.Amount, view.OutlineColor, BattlePassRewardView.TokenSize);
    }

    private async Task ShowButton(bool isAnimated)
    {
        _sequence?.Kill();
        _collectButton.Show();
        if (isAnimated)
        {
            _collectButton.Transform.SetLocalScaleXY(0);
            _sequence = Step(aside: 1, Eases.OutBack);
            if (!await _sequence.Ended(Alive))
                return;
        }
        else
        {
            _collectButton.Transform.SetLocalScaleXY(1);
            StepAside(1);
        }
        _collectButton.StartPunch(PunchDelay);
    }

    private async Task HideButton(bool isAnimated)
    {
        _sequence?.Kill();
        _collectButton.StopPunch();
        if (isAnimated && _collectButton.Object.ActiveSelf)
        {
            _sequence = Step(aside: 0, Eases.InBack);
            if (!await _sequence.Ended(Alive))
                return;
        }
        StepAside(0);
        _collectButton.Hide();
    }

    /// <summary>Shows or hides the button, while the rewards make room for it or take it back.</summary>
    private Tween Step(float aside, Ease ease) => new Sequence()
        .Append(_collectButton.Transform.DOScaleXY(aside, SwitchTime).With(ease))
        .Join(Tween.Float(() => _aside, StepAside, aside, SwitchTime).With(Eases.InOutSine))
        .EndWith(this);

    private void StepAside(float aside)
    {
        _aside = aside;
        Arrange();
    }

    private void Arrange()
    {
        var (card, button) = (float.Lerp(_size.X, _nextSize.X, _growth), ButtonRoom * _aside * (1 - _growth));
        var row = _rewards.Sum(static view => view.Width);
        var scale = float.Lerp(_goodsScale, _nextGoodsScale, _growth);
        if (row > 0)
            scale = MathF.Min(scale, (card - Margin - button) / row);
        // On a large card the button lies below the rewards.
        scale *= 1 - Shrinking * _growth * _aside;
        _goods.SetLocalScaleXY(scale).SetLocalPositionXY(new(-button / 2, GoodsRise * _growth * _aside));
        _buttonPlace.SetLocalPositionXY(new(float.Lerp((card - Margin - ButtonRoom) / 2, 0, _growth), -ButtonDrop * _growth));
    }
}
