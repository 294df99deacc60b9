using Lumora.Online;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Meta;

/// <summary>Offers to multiply an order's reward for a video. The order waits for the answer before it pays.</summary>
public sealed class RewardBoostPopup : GetOrNoPopup<RewardBoostPopup.RewardBoostPopupParam>
{
    private const RewardAdsPlacement Video = RewardAdsPlacement.merge_reward_boost;

    public sealed class RewardBoostPopupParam : ViewParam
    {
        private bool _isOver;

        public RewardBoostPopupParam() => Close += () => _isOver = true;

        public TaskData TaskData { get; init; } = null!;
        /// <summary>Called with the multiplier when the player accepts. It is not called when they decline.</summary>
        public Action<int>? RewardApplied { get; init; }

        /// <summary>Whether the popup may open. An offer that another popup has replaced stays away, as its order has been paid by then.</summary>
        public override bool Enabled => !_isOver;
    }

    [Stored] private Text _baseRewardText = null!, _multiplierText = null!, _rewardText = null!;

    public static int Multiplier => TaskRewardBoostDataManager.Config.Multiplier;

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        var pay = ViewParam.TaskData.MainReward!.Currency!;
        _multiplierText.Value = $"x{Multiplier}";
        _baseRewardText.Value = $"<s=1.08><q={pay.Currency}></s>{pay.Amount}";
        _rewardText.Value = $"<s=1.55><q={pay.Currency}></s> {pay.Amount * Multiplier}  <s=1.15><q=Ad></s>";
    }

    protected override void OnOpenComplete() => Analytics.TrackRewardedOffer(Video);

    protected override Task Decline() => TaskRewardBoostDataManager.Config.InterInsteadAdsReward
        ? AdsManager.ShowInterstitial(InterstitialAdsPlacement.merge_reward_boost_cancel_click)
        : Task.CompletedTask;

    // The player has accepted, and gets the multiplied reward even if the video fails.
    protected override async Task Accept()
    {
        var offer = ViewParam;
        await AdsManager.ShowReward(Video);
        offer.RewardApplied.Raise(Multiplier);
    }
}
