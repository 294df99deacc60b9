using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Playthrough;

/// <summary>The offer of more bucks for a video. The player declines it.</summary>
public sealed class BoostScreen : KnownScreen<RewardBoostPopup>
{
    public override async Task Show(Tour tour)
    {
        TaskRewardBoostDataManager.ShowPopup(new() { MainReward = new RewardConfig { Currency = new() { Currency = Currency.Bucks, Amount = 145 } } }).Forget();
        await tour.She.Hand.See("No");
        await tour.Picture<RewardBoostPopup>();
    }
}
