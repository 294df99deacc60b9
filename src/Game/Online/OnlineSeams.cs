namespace Lumora.Online;

/// <summary>
/// What ads and reports need of features that the game does not have yet, each with the answer that holds without them.
/// When a feature comes, its callers ask it directly and its lines here go.
/// </summary>
public static class OnlineSeams
{
    /// <summary>These two count in the milestones.</summary>
    public static Action CountInterstitial { get; set; } = () => { };
    public static Action CountRewardedVideo { get; set; } = () => { };
}
