namespace Lumora.Shop;

/// <summary>The saved records, as triggers and runners see them.</summary>
public interface ISpecialOfferDataManager
{
    SpecialOffersManager.SpecialOffersData Data { get; }

    /// <summary>None until the trigger has fired.</summary>
    SpecialOffersManager.TriggerData? GetTriggerData(ShopTriggerType type) => Data.TriggerDatas.GetValueOrDefault(type);

    void SetData(ShopTriggerType type, SpecialOffersManager.TriggerData data)
    {
        Data.TriggerDatas[type] = data;
        Save();
    }

    void Save();
}
