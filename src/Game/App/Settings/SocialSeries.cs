using Lumora.Data;

namespace Lumora;

public enum SocialNetwork { Facebook = 0, Instagram = 1 }

/// <summary>The game's pages on one social network. Each pays a reward once, in the order of the list.</summary>
public sealed class SocialSeries(SocialNetwork network)
{
    private readonly string _finishedKey = $"Settings{network}Reward", _indexKey = $"Settings{network}Index";

    /// <summary>The gems that the next visit pays. It is null after the last page, and in the flow without gems.</summary>
    public int? Reward => ConstantsConfig.IsMergelessFlow ? null : Current?.GemsReward;
    public string? Link => (Current ?? Pages.ElementAtOrDefault(DefaultIndex))?.Link;

    /// <summary>The page that pays next. It is null after the last one, even if the list has become shorter since.</summary>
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
