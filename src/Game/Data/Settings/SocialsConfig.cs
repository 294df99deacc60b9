namespace Lumora.Data;

/// <summary>The game's pages on social networks, to which the settings popup links.</summary>
public sealed class SocialsConfig : JsonSingletonConfigAsset<SocialsConfig>
{
    [Stored] private List<SocialConfig> _instagramConfigs = [];
    [Stored] private List<SocialConfig> _facebookConfigs = [];

    public static IReadOnlyList<SocialConfig> InstagramConfigs => Instance._instagramConfigs;
    public static IReadOnlyList<SocialConfig> FacebookConfigs => Instance._facebookConfigs;

    public static int GetInstagramDefaultIndex() => GetDefaultIndex(Instance._instagramConfigs);
    public static int GetFacebookDefaultIndex() => GetDefaultIndex(Instance._facebookConfigs);

    private static int GetDefaultIndex(List<SocialConfig> configs) => Math.Max(0, configs.FindIndex(static config => config.IsDefault));
}

public sealed class SocialConfig
{
    public string Name = "";
    public string Link = "";
    /// <summary>The gems that the first visit pays.</summary>
    public int GemsReward;
    /// <summary>Whether the network's button leads to this page when all rewards have been paid.</summary>
    public bool IsDefault;
}
