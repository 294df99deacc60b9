namespace Lumora.Shop;

/// <summary>The saved records of special offers, as their triggers and runners see them.</summary>
public interface ISpecialOfferDataManager
{
    SpecialOffersManager.SpecialOffersData Data { get; }

    /// <summary>The record of a trigger, or null until it has fired.</summary>
    SpecialOffersManager.TriggerData? GetTriggerData(ShopTriggerType type) => Data.TriggerDatas.GetValueOrDefault(type);

    void SetData(ShopTriggerType type, SpecialOffersManager.TriggerData data)
    {
        Data.TriggerDatas[type] = data;
        Save();
    }

    void Save();
}
