using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>Celebrates a new level and shows its rewards, paid already. The claim button only moves the counters, and is the only way out.</summary>
public sealed class LevelUpPopup : Popup<LevelUpPopup.LevelUpPopupParam>
{
    /// <summary>The time until the first reward appears, in seconds. The heart has landed by then.</summary>
    private const float RewardsDelay = 0.7f;
    /// <summary>The delay from one reward to the next, in seconds.</summary>
    private const float RewardStep = 0.14f;

    public sealed class LevelUpPopupParam : ViewParam
    {
        public int Level { get; init; }
        /// <summary>The reward of the last level that was passed. It has been paid already.</summary>
        public LevelReward? Reward { get; init; }
    }

    [Stored] private Text _level = null!;
    /// <summary>The animations of heart, ribbon, tray and button, which come in one by one.</summary>
    [Stored] private AnimationsSet _entrance = null!;
    [Stored] private ParticleSystem _fireworks = null!;
    [Stored] private SceneObject _tray = null!;
    [Stored] private ShinyButton _claimButton = null!;
    /// <summary>The layouts by number of rewards, from 1 without a gap.</summary>
    [Stored] private SerializedDictionary<int, StaticLayout> _layouts = [];

    private readonly List<LevelUpRewardView> _rewardElements = [];

    public ShinyButton ClaimButton => _claimButton;
    public LevelReward? Reward => ViewParam.Reward;

    protected override void OnCreate()
    {
        base.OnCreate();
        _claimButton.Click += OnClaimClick;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _claimButton.StopPunch();
        _level.Value = $"{ViewParam.Level}";
        _entrance.Hide();
        if (Reward is { } reward)
            Fill(reward);
        _tray.SetActive(_rewardElements.Count > 0);
    }

    protected override Task DoShow()
    {
        DelayedCall.Run(this, 0.3f, () => _fireworks.Play());
        return Task.WhenAll([base.DoShow(), _entrance.DoShow(0), .. _rewardElements.Select(static (view, i) => view.AnimationsSet.DoShow(RewardsDelay + RewardStep * i))]);
    }

    protected override void OnOpenComplete() => _claimButton.StartPunch(3);

    protected override Task DoHide()
    {
        TooltipManager.DoHide();
        return base.DoHide();
    }

    protected override void OnCloseComplete()
    {
        _fireworks.Stop(clear: true);
        _rewardElements.ForEach(UIPool.Release);
        _rewardElements.Clear();
    }

    private void Fill(LevelReward reward)
    {
        foreach (var money in reward.CurrencyReward)
            Keep(view => view.Set(money));
        foreach (var token in reward.Tokens)
            Keep(view => view.Set(token));
        if (_rewardElements.Count == 0)
            return;

        var layout = _layouts[_rewardElements.Count];
        layout.Clear();
        _rewardElements.ForEach(view => layout.Add(view.Object));

        void Keep(Func<LevelUpRewardView, bool> set)
        {
            if (_rewardElements.Count == _layouts.Count)
            {
                Log.Warning($"[LevelUpPopup] Level {ViewParam.Level} has {reward.ItemsCount} rewards, and the largest layout shows {_layouts.Count}");
                return;
            }

            var view = UIPool.Get<LevelUpRewardView>(LevelUpRewardView.Key)!;
            if (set(view))
                _rewardElements.Add(view);
            else
                UIPool.Release(view);
        }
    }

    private void OnClaimClick()
    {
        if (ViewState != ViewState.Opened)
            return;
        _claimButton.StopPunch();
        Close();
        foreach (var currency in Reward?.Currencies ?? [])
            MainTopBar.CatchUp(currency);
        LevelManager.OnClaimRewards();
    }
}
