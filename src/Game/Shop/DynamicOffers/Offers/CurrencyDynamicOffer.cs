using Lumora.Data;

namespace Lumora.Shop;

/// <summary>An offer of a currency, which flies to its counter.</summary>
public abstract class CurrencyDynamicOffer(DynamicOfferData data) : BaseDynamicOffer(data)
{
    private const int Particles = 7;

    public abstract Currency Currency { get; }
    public override string RewardCountPrefix => "+";

    public Sprite GetRewardImageSprite() => PurchaseConfig.GetCurrencySprite(Currency);

    public sealed override Task RecalculateData()
    {
        (RewardCount, GemsPrice, Weight) = Calculate();
        return Task.CompletedTask;
    }

    public override async Task ApplyReward(Transform from)
    {
        var start = from.Position;
        PlayerDataManager.Receive(RewardCount, Currency, GamePlacement, CurrencyBarUpdateType.None);
        if (MainTopBar.Get(Currency) is not { } bar)
            return;
        bar.ChangeLayer(LayerHelper.Popup).Forget();
        await bar.ApplyWithEffects(start, LayerHelper.Popup, Particles).WaitAsync(Game.Running);
        bar.ChangeLayer(LayerHelper.Page).Forget();
    }

    /// <summary>Calculates amount, price and weight. All are zero when the parameters cannot be read.</summary>
    protected abstract (int Count, int Price, int Weight) Calculate();
}
