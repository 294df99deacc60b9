using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Events;

public class BaseAdditionalGridEventLevelUpPopupContent : Component
{
    private const string RewardKey = "EventLevelUpRewardView";
    private const int Particles = 7;
    /// <summary>The time before the first reward appears, in seconds. The shell behind the rewards is open by then.</summary>
    private const float RewardsDelay = 0.9f;
    /// <summary>The time between the appearance of two rewards, in seconds.</summary>
    private const float RewardStep = 0.14f;
    /// <summary>The time before the claim button begins to draw attention to itself, in seconds.</summary>
    private const float PunchDelay = 3;
    /// <summary>The longest time to wait for a reward's flight to its counter, so that the popup closes even if the flight never ends.</summary>
    private static readonly TimeSpan LongestFlight = TimeSpan.FromSeconds(6);

    [Stored] private AnimationsSet _uiAnimation = null!;
    [Stored] private Text _level = null!;
    [Stored] private ShinyButton _claimButton = null!;
    [Stored] private HorizontalLayout _layout = null!;
    [Stored] private ParticleSystem? _fireworks;
    /// <summary>The animated shell behind the rewards. It must have the animations "Open" and "Idle".</summary>
    [Stored] private SkeletonAnimation? _scene;

    private readonly List<LevelUpRewardView> _rewardElements = [];
    private readonly Dictionary<EventCurrencyReward, Transform> _currencyRewardsTransforms = [];
    private AdditionalGridEventLevelUpPopup.LevelUpPopupParam _viewParam = null!;
    private bool _isOpen;

    /// <summary>Raised when the player has claimed the rewards and all of them have reached their counters.</summary>
    public event Action? ClaimClicked;

    public AnimationsSet Animation => _uiAnimation;
    public ShinyButton ClaimButton => _claimButton;
    public Currency[] Paid => [.. _currencyRewardsTransforms.Keys.Select(static reward => reward.Currency).Distinct()];

    public void OnOpenStart(AdditionalGridEventLevelUpPopup.LevelUpPopupParam param)
    {
        _viewParam = param;
        _claimButton.Click += OnClaimButtonClick;
        _claimButton.StopPunch();
        _level.Value = $"{param.Level}";
        foreach (var reward in param.Currencies.Where(static reward => reward.Currency != Currency.Unknown))
            if (Show(view => view.Set(new LevelCurrencyReward { Type = reward.Currency, Amount = reward.Amount })) is { } view)
                _currencyRewardsTransforms[reward] = view.Transform;
        foreach (var reward in param.Tokens)
            Show(view => view.Set(new LevelTokenReward { Type = reward.TokenType, Level = reward.TokenLevel, CustomData = reward.LootId, Amount = reward.TokenAmount }));
    }

    public Task DoShow()
    {
        _scene?.SetAnimation(0, "Open", loop: false).SetMix(0);
        _scene?.State.AddAnimation(0, "Idle", loop: true);
        DelayedCall.Run(this, RewardsDelay - 0.3f, () => _fireworks?.Play());
        return Task.WhenAll(_rewardElements.Select(static (view, i) => view.AnimationsSet.DoShow(RewardsDelay + RewardStep * i)));
    }

    public void OnOpenComplete()
    {
        _isOpen = true;
        _claimButton.StartPunch(PunchDelay);
    }

    public void OnCloseStart()
    {
        _isOpen = false;
        _claimButton.StopPunch();
        TooltipManager.DoHide();
    }

    public void OnCloseComplete()
    {
        _claimButton.Click -= OnClaimButtonClick;
        _layout.Clear(release: false);
        _rewardElements.ForEach(UIPool.Release);
        _rewardElements.Clear();
        _currencyRewardsTransforms.Clear();
    }

    private LevelUpRewardView? Show(Func<LevelUpRewardView, bool> set)
    {
        var view = UIPool.Get<LevelUpRewardView>(RewardKey)!;
        if (!set(view))
        {
            UIPool.Release(view);
            return null;
        }
        view.Object.SetLayer(Object.Layer, withChildren: true);
        _layout.Add(view);
        _rewardElements.Add(view);
        return view;
    }

    private void OnClaimButtonClick()
    {
        if (_isOpen)
            Claim().Forget();
        _isOpen = false;
    }

    private async Task Claim()
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        _claimButton.StopPunch();
        await Task.WhenAll(_currencyRewardsTransforms.Select(static reward => Fly(reward.Key.Currency, reward.Value.Position)));
        ClaimClicked.Raise();
    }

    /// <summary>Lets a reward fly to its counter. The player has the reward already, so an error is only logged.</summary>
    private static async Task Fly(Currency currency, Vector3 start)
    {
        if (MainTopBar.Get(currency) is not { } counter)
            return;
        try
        {
            await Task.WhenAny(counter.ApplyWithEffects(start, LayerHelper.MessageBox, Particles), Wait.Seconds(LongestFlight.TotalSeconds, Game.Running));
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Error($"[AdditionalGridEventLevelUpPopup] {currency} does not fly. {e}");
        }
    }
}
