namespace Lumora.Shop;

/// <summary>The dynamic offers, which may come beside the orders, and how often they do.</summary>
public sealed class DynamicOffersConfig : JsonSingletonConfigAsset<DynamicOffersConfig>
{
    [Stored] private DynamicOffersGlobalConfig _globalConfig = new();
    [Stored] private List<DynamicOfferData> _datas = [];

    public static DynamicOffersGlobalConfig GlobalConfig => Instance._globalConfig;
    /// <summary>The settings of all dynamic offers. They are read once in a run of the game, when the feature starts.</summary>
    public static List<DynamicOfferData> Datas => Instance._datas;
}
