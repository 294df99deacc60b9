using Lumora.Data;

namespace Lumora;

public enum SocialNetwork { Facebook = 0, Instagram = 1 }

/// <summary>The game's pages on one network. Each pays once, in their order.</summary>
public sealed class SocialSeries(SocialNetwork network)
{
    private readonly string _finishedKey = $"Settings{network}Reward", _indexKey = $"Settings{network}Index";

    /// <summary>What the next visit pays: nothing after the last page, and none in the flow without gems.</summary>
    public int? Reward => ConstantsConfig.IsMergelessFlow ? null : Current?.GemsReward;
    public string? Link => (Current ?? Pages.ElementAtOrDefault(DefaultIndex))?.Link;

    /// <summary>None either when the list has become shorter than the player has got.</summary>
    private SocialConfig? Current => Preferences.Has(_finishedKey) ? null : Pages.ElementAtOrDefault(Preferences.GetInt(_indexKey));
    private IReadOnlyList<SocialConfig> Pages => network == SocialNetwork.Facebook ? SocialsConfig.FacebookConfigs : SocialsConfig.InstagramConfigs;
    private int DefaultIndex => network == SocialNetwork.Facebook ? SocialsConfig.GetFacebookDefaultIndex() : SocialsConfig.GetInstagramDefaultIndex();

    public void MoveOn()
    {
        var next = Preferences.GetInt(_indexKey) + 1;
        if (next < Pages.Count)
            Preferences.SetInt(_indexKey, next);
        else
            Preferences.SetInt(_finishedKey, 1);
    }
}
