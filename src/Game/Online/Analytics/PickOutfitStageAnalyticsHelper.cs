using Lumora.Story;

namespace Lumora.Online;

/// <summary>Observes for the reports how the player dresses Nola in a story, and raises an event for each step.</summary>
public sealed class PickOutfitStageAnalyticsHelper
{
    public PickOutfitStageAnalyticsHelper(EpisodeConfig config)
    {
        Config = config;
        Created.Raise(this);
    }

    public static event Action<PickOutfitStageAnalyticsHelper>? Created, GoalShowed, PlayClicked, ConfirmClicked, ResetClicked, Completed;
    /// <summary>Raised when the player has chosen a piece of clothing, with the number of the choice, from 0.</summary>
    public static event Action<PickOutfitStageAnalyticsHelper, int>? OutfitClicked;

    public EpisodeConfig Config { get; }

    public void OnGoalShowed() => GoalShowed.Raise(this);
    public void OnPlayClicked() => PlayClicked.Raise(this);
    public void OnClick(int currentIndex) => OutfitClicked.Raise(this, currentIndex);
    public void OnConfirm() => ConfirmClicked.Raise(this);
    public void OnReset() => ResetClicked.Raise(this);
    public void OnCompleted() => Completed.Raise(this);
}
