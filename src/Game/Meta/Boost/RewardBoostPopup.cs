using Lumora.Online;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Meta;

/// <summary>Offers to multiply an order's pay for a video. The order waits for the answer, and pays.</summary>
public sealed class RewardBoostPopup : Popup<RewardBoostPopup.RewardBoostPopupParam>
{
    private const RewardAdsPlacement Video = RewardAdsPlacement.merge_reward_boost;

    public sealed class RewardBoostPopupParam : ViewParam
    {
        private bool _isOver;

        public RewardBoostPopupParam() => Close += () => _isOver = true;

        public TaskData TaskData { get; init; } = null!;
        /// <summary>With the multiplier. Not called when the offer is declined.</summary>
        public Action<int>? RewardApplied { get; init; }

        /// <summary>An offer that another popup has replaced does not return: its order has been paid by then.</summary>
        public override bool Enabled => !_isOver;
    }

    [Stored] private Text _baseRewardText = null!, _multiplierText = null!, _rewardText = null!;
    [Stored] private GetOrNoButtonsElement _getOrNoButtons = null!;

    private bool _isAnswered;

    public static int Multiplier => TaskRewardBoostDataManager.Config.Multiplier;
    public GetOrNoButtonsElement GetOrNoButtonsElement => _getOrNoButtons;

    public override void BackPressed() => Answer(Decline).Forget();

    protected override void OnCreate()
    {
        base.OnCreate();
        _getOrNoButtons.Confirm += () => Answer(Accept).Forget();
        _getOrNoButtons.Deny += BackPressed;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _isAnswered = false;
        _getOrNoButtons.Hide();
        var pay = ViewParam.TaskData.MainReward!.Currency!;
        _multiplierText.Value = $"x{Multiplier}";
        _baseRewardText.Value = $"<s=1.08><q={pay.Currency}></s>{pay.Amount}";
        _rewardText.Value = $"<s=1.55><q={pay.Currency}></s> {pay.Amount * Multiplier}  <s=1.15><q=Ad></s>";
    }

    protected override Task DoShow() => Task.WhenAll(base.DoShow(), _getOrNoButtons.DoShow(0));
    protected override void OnOpenComplete() => Analytics.TrackRewardedOffer(Video);
    protected override Task DoHide() => Task.WhenAll(base.DoHide(), _getOrNoButtons.DoHide(0));

    private static Task Decline() => TaskRewardBoostDataManager.Config.InterInsteadAdsReward
        ? AdsManager.ShowInterstitial(InterstitialAdsPlacement.merge_reward_boost_cancel_click)
        : Task.CompletedTask;

    // She has said yes: a video that fails is not her fault.
    private async Task Accept()
    {
        var offer = ViewParam;
        await AdsManager.ShowReward(Video);
        offer.RewardApplied.Raise(Multiplier);
    }

    private async Task Answer(Func<Task> choice)
    {
        if (_isAnswered || ViewState != ViewState.Opened)
            return;
        _isAnswered = true;
        _getOrNoButtons.Pause();
        await choice().WaitAsync(Alive);
        Close();
    }
}
