namespace Lumora.Shop;

/// <summary>The offers that may come beside the orders, and how often.</summary>
public sealed class DynamicOffersConfig : JsonSingletonConfigAsset<DynamicOffersConfig>
{
    [Stored] private DynamicOffersGlobalConfig _globalConfig = new();
    [Stored] private List<DynamicOfferData> _datas = [];

    public static DynamicOffersGlobalConfig GlobalConfig => Instance._globalConfig;
    /// <summary>Read once a run, when the feature starts.</summary>
    public static List<DynamicOfferData> Datas => Instance._datas;
}
