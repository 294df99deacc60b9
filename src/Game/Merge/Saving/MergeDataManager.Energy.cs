using Lumora.Data;
using Lumora.Tutorials;

namespace Lumora.Merge;

// The saved part of the energy. Refills and the video offer go by the player's own clock and calendar.
public sealed partial class MergeDataManager
{
    private const int Unlimited = int.MaxValue;

    /// <summary>Raised when a change of the board's energy has been saved, with the difference.</summary>
    public event Action<int>? EnergyChanged;

    public EnergyController EnergyController { get; }
    public EnergyData EnergyData => Data.EnergyData;
    public int EnergyAmount => EnergyData.EnergyAmount;
    public DateTime RecoverDateTime => EnergyData.RecoverDateTime;
    public int EnergyScaleBonus => EnergyData.ScaleBonus;
    public float EnergyRechargeBonus => EnergyData.RechargeBonus;
    public long EnergyFreeRecharges => EnergyData.FreeRecharges;
    public int EnergyPurchaseStep => Math.Clamp(EnergyData.EnergyPurchaseStep, 0, LastPurchaseStep);
    public DateTime EnergyPurchasePriceResetTime => SavedMoments.Believed($"{ContainerId} energy price", EnergyData.EnergyPurchasePriceResetTime, LatestPriceReset);

    public int SpentEnergyCount
    {
        get => EnergyData.SpentEnergyCount;
        set
        {
            EnergyData.SpentEnergyCount = value;
            Save();
        }
    }

    /// <summary>Whether the player can get energy for a video now. The first call on a new day resets the number of videos, and saves that.</summary>
    public bool IsEnergyAdsRewardAvailable
    {
        get
        {
            if (!ConstantsConfig.IsAdsEnergyRefillEnabled || !TutorialController.IsStepCompleted(TutorialId.MergeEnergy))
                return false;
            var isFresh = EnergyData.AdsRewardsClaimed == 0 && EnergyData.NextAdsRewardsTime == DateTime.MinValue;
            var next = SavedMoments.Believed($"{ContainerId} energy videos", EnergyData.NextAdsRewardsTime, Clock.Now.AddSeconds(ConstantsConfig.AdsEnergyRefillCooldown));
            if (!isFresh && Clock.Now.Date >= next)
                RenewAdsOffer();
            return EnergyData.AdsRewardsClaimed < ConstantsConfig.DailyAdsEnergyRefillsAmount && Clock.Now >= EnergyData.NextAdsRewardsTime;
        }
    }

    private DateTime LatestPriceReset => Clock.Now.TrimMilliseconds().AddSeconds(_gameContainer.EnergyConfig.EnergyPurchasePriceResetTime);
    private static int LastPurchaseStep => Math.Max(0, ConstantsConfig.EnergyPurchasePrices.Length - 1);

    public void SetEnergy(int amount, DateTime recoverDateTime)
    {
        var change = amount - EnergyAmount;
        EnergyData.EnergyAmount = amount;
        EnergyData.RecoverDateTime = recoverDateTime;
        Save();
        EnergyChanged.Raise(change);
    }

    /// <summary>Sets the energy without a save or an event.</summary>
    public void SetEnergy(int amount) => EnergyData.EnergyAmount = amount;

    /// <summary>Sets the bonus that is added to the maximum, in place of an earlier one.</summary>
    public void ApplyEnergyScaleBonus(int scaleBonus)
    {
        EnergyData.ScaleBonus = scaleBonus;
        Save();
    }

    public void ResetEnergyBonuses()
    {
        EnergyData.RechargeBonus = 0;
        ApplyEnergyScaleBonus(0);
    }

    /// <summary>
    /// Raises the price of energy after a purchase. If the purchase was free, call this before the free one is used up, so that the price does not
    /// rise.
    /// </summary>
    public void EnergyPurchased()
    {
        if (EnergyFreeRecharges == 0)
            EnergyData.EnergyPurchaseStep = Math.Min(EnergyPurchaseStep + 1, LastPurchaseStep);
        EnergyData.EnergyPurchasePriceResetTime = LatestPriceReset;
        Save();
    }

    public void ResetEnergyPurchaseData()
    {
        EnergyData.EnergyPurchaseStep = 0;
        EnergyData.EnergyPurchasePriceResetTime = DateTime.MaxValue;
        RenewAdsOffer();
    }

    /// <param name="amount">The number of free refills. The largest int gives refills without limit, and any other amount ends that.</param>
    public void AddFreeEnergyRecharges(int amount) => SetFreeRecharges(amount == Unlimited || EnergyFreeRecharges == Unlimited ? amount : EnergyFreeRecharges + amount);
    public void SpendFreeEnergyCharge() => SetFreeRecharges(EnergyFreeRecharges == Unlimited ? Unlimited : Math.Max(0, EnergyFreeRecharges - 1));
    public void ResetFreeEnergyRecharges() => SetFreeRecharges(0);

    public void EnergyAdsRewardClaimed()
    {
        EnergyData.AdsRewardsClaimed++;
        EnergyData.NextAdsRewardsTime = Clock.Now.AddSeconds(ConstantsConfig.AdsEnergyRefillCooldown);
        Save();
    }

    private void SetFreeRecharges(long count)
    {
        EnergyData.FreeRecharges = count;
        Save();
    }

    private void RenewAdsOffer()
    {
        EnergyData.AdsRewardsClaimed = 0;
        EnergyData.NextAdsRewardsTime = DateTime.MinValue;
        Save();
    }
}
