using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Events;

/// <summary>The visible part of <see cref="TrophyRoadWidget"/>: a butterfly, a progress bar, and the rewards of the current level.</summary>
public sealed class TrophyRoadWidgetElement : Element, IRecyclable, Velmoran.UI.ICreatable
{
    private const float ShowDuration = 0.3f, FillTime = 0.2f, TwoRewardsOffset = 0.6f, PrizeTime = 0.5f, PrizeSize = 0.85f;
    private const int Particles = 7;

    [Stored] private Image _backgroundImage = null!, _butterflyImage = null!, _progressImage = null!;
    [Stored] private Transform _container = null!, _anchor = null!, _rewardsContainer = null!;
    [Stored] private Text _progressText = null!;
    [Stored] private TokenSpriteElement _freeRewardImage = null!, _paidRewardImage = null!;
    /// <summary>
    /// The x position of the counter while it is hidden beyond the edge of the screen. When it is shown, its x position is the negative of this
    /// value.
    /// </summary>
    [Stored] private float _hiddenPositionX;
    [Stored] private SimpleUiButton _button = null!;
    [Stored] private ParticleSystem _vfxOnComplete = null!;

    private float _initialRewardsX, _initialBackgroundWidth;
    private (int Value, int Total) _shown;
    private Tween? _slide, _fill, _punch;

    public Transform Anchor => _anchor;
    public Transform Container => _container;
    public float HiddenPositionX => _hiddenPositionX;
    public Image ButterflyImage => _butterflyImage;
    public BaseUiButton Button => _button;
    /// <summary>The area that the counter covers when it is shown.</summary>
    public Bounds ShownBounds => new(_anchor.ToWorld(new(-_hiddenPositionX, 0, 0)), new(_backgroundImage.Size, 0));

    public void OnCreate()
    {
        (_initialRewardsX, _initialBackgroundWidth) = (_rewardsContainer.LocalPosition.X, _backgroundImage.Size.X);
        _button.Click += static () => PopupManager.Open<MergeCatchEventTrophyRoadPopup>(new PurchaseViewParam { IsUserCaused = true }, closeLast: false);
    }

    public void Init()
    {
        if (MergeCatchEventManager.CurrentContent is { } content)
            _butterflyImage.Sprite = content.WidgetIcon;
        _container.SetLocalPositionX(_hiddenPositionX);
    }

    /// <summary>Slides the counter in from its present position.</summary>
    public Tween PlayShowAnimation()
    {
        var way = MathF.Abs(_container.LocalPosition.X + _hiddenPositionX) / MathF.Abs(2 * _hiddenPositionX);
        return Slide(-_hiddenPositionX, ShowDuration * way, Eases.OutCubic);
    }

    public Tween PlayHideAnimation() => Slide(_hiddenPositionX, ShowDuration, Eases.InCubic);

    public void UpdateProgress(int value, int totalValue)
    {
        _fill?.Kill();
        _shown = (value, totalValue);
        _progressImage.FillAmount = (float)value / totalValue;
        _progressText.Value = $"{value}/{totalValue}";
    }

    public void PlayUpdateProgressAnimation(int value, int totalValue)
    {
        if (_shown == (value, totalValue))
            return;
        _shown = (value, totalValue);
        _fill?.Kill();
        _fill = _progressImage.DOFillAmount((float)value / totalValue, FillTime);
        _progressText.Value = $"{value}/{totalValue}";
    }

    /// <summary>Shows the rewards of a level: one, or two if the player has the golden ticket.</summary>
    public async Task UpdateTokenSprites(MergeCatchEventConfig.TrophyRoadLevelConfig levelConfig)
    {
        var hasTwo = MergeCatchEventManager.HasGoldenTicket;
        _freeRewardImage.Transform.SetLocalPositionX(hasTwo ? -TwoRewardsOffset : 0);
        _paidRewardImage.Transform.SetLocalPositionX(TwoRewardsOffset);
        _paidRewardImage.Object.SetActive(hasTwo);
        _rewardsContainer.SetLocalPositionX(_initialRewardsX + (hasTwo ? TwoRewardsOffset : 0));
        _backgroundImage.Size = _backgroundImage.Size with { X = _initialBackgroundWidth * (hasTwo ? 1.2f : 1) };
        _vfxOnComplete.Transform.SetLocalScaleX(hasTwo ? 1.2f : 1);
        await Task.WhenAll(
            levelConfig.FreeReward.ShowOn(_freeRewardImage, PrizeSize),
            hasTwo ? levelConfig.PaidReward.ShowOn(_paidRewardImage, PrizeSize) : Task.CompletedTask);
    }

    /// <summary>
    /// Lets the rewards of a completed level fly to where they belong: currencies to their counters, tokens to the board's order strip.
    /// </summary>
    public async Task ShowPrizes(MergeCatchEventConfig.TrophyRoadLevelConfig level, CancellationToken token)
    {
        Sounds.Merge.m_obj_collect_rich.PlaySound();
        _vfxOnComplete.Play();
        Fly(level.FreeReward, _freeRewardImage);
        if (MergeCatchEventManager.HasGoldenTicket)
            Fly(level.PaidReward, _paidRewardImage);
        await Wait.Seconds(PrizeTime, token);
    }

    /// <summary>Animates the counter's picture of a butterfly, and shows how much the caught one counts.</summary>
    public void ShowGain(int score)
    {
        Sounds.Merge.m_obj_collect_true.PlaySound();
        _punch?.Kill(complete: true);
        _punch = _butterflyImage.Transform.PunchScale(new(0.15f, 0.15f, 0), 0.25f);
        var place = _butterflyImage.Transform.Position + new Vector3(0.5f, 0.2f, 0);
        FloatingMessage.Show<FloatingMessageElement>($"+{score}", place with { Z = -26 }, LayerHelper.Page, newInstance: true, moveY: 1, duration: 1, fade: true);
    }

    private static void Fly(MergeCatchEventConfig.Prize prize, TokenSpriteElement icon)
    {
        var (things, money, from) = (prize.TokenReward, prize.CurrencyReward, icon.Transform.Position);
        icon.HideIcon();
        if (prize.HasTokenReward)
        {
            var container = GameService.MainGameContainer;
            if (container.GameController?.GetMechanics<TasksMechanics>() is { RewardsBlock: { } tray } orders)
                orders.TaskList.ScrollTo(tray).Forget();
            container.MergeRewardManager.FlyKept(new(things.TokenType, things.TokenLevel), things.TokenAmount, new(from, 0.4f, Scaled: true, new(PrizeSize, PrizeSize, 0), SortsTaskList: false)).Forget();
        }
        else if (prize.HasCurrencyReward)
            MainTopBar.Get(money.Currency)?.ApplyWithEffects(from, LayerHelper.Page, Particles).Forget();
    }

    private Tween Slide(float x, float seconds, Ease ease)
    {
        _slide?.Kill();
        return _slide = _container.MoveLocalXTo(x, seconds).With(ease);
    }
}
