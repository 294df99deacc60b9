using Lumora.Story;

namespace Lumora.Online;

/// <summary>The probe of one stage on which the heroine is dressed. It tells the funnels of each step.</summary>
public sealed class PickOutfitStageAnalyticsHelper
{
    public PickOutfitStageAnalyticsHelper(EpisodeConfig config)
    {
        Config = config;
        Created.Raise(this);
    }

    public static event Action<PickOutfitStageAnalyticsHelper>? Created, GoalShowed, PlayClicked, ConfirmClicked, ResetClicked, Completed;
    /// <summary>With the number of the level, 0 for the first.</summary>
    public static event Action<PickOutfitStageAnalyticsHelper, int>? OutfitClicked;

    public EpisodeConfig Config { get; }

    public void OnGoalShowed() => GoalShowed.Raise(this);
    public void OnPlayClicked() => PlayClicked.Raise(this);
    public void OnClick(int currentIndex) => OutfitClicked.Raise(this, currentIndex);
    public void OnConfirm() => ConfirmClicked.Raise(this);
    public void OnReset() => ResetClicked.Raise(this);
    public void OnCompleted() => Completed.Raise(this);
}
