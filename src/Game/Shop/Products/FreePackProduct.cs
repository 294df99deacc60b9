namespace Lumora.Shop;

/// <summary>A pack that is free once a day, and then a few times for a video.</summary>
public sealed class FreePackProduct : CurrencyPackProduct, IRewardSlotsParams
{
    [Stored] private int _freeRewardAmount;
    [Stored] private int _adRewardAmount;
    [Stored] private int _dailyAdRewardsCount;
    [Stored] private string _adTimer = "00:00:00";

    public int DailyAdRewardsCount => _dailyAdRewardsCount;
    public TimeSpan AdTimer => IRewardSlotsParams.ParseTimer(_adTimer);

    /// <summary>The amount that the pack pays, free or for a video. Bucks grow with the room.</summary>
    public int GetRewardAmount(bool isAd)
    {
        var amount = isAd ? _adRewardAmount : _freeRewardAmount;
        return Currency == Currency.Bucks ? ScaleAdReward(amount) : amount;
    }
}
