using Lumora.Story;

namespace Lumora.Online;

/// <summary>
/// Observes one choice in a story for the reports. It counts the options and those that the player has picked, and raises an event for each step of
/// the choice.
/// </summary>
public sealed class EpisodeChoiceAnalyticsHelper
{
    public EpisodeChoiceAnalyticsHelper(EpisodeConfig config, ChoiceStageViewModel data, int index)
    {
        (Config, Data, StageIndex) = (config, data, index);
        EpisodeAnalytics.AddChoiceStage(config, data.Items.Length, index);
        Created.Raise(this);
    }

    public static event Action<EpisodeChoiceAnalyticsHelper>? Created, Destroyed, TransitionStarted, TransitionCompleted, ChoiceShowed;
    /// <summary>Raised when the player has picked an option of a choice in a story, with the option's index.</summary>
    public static event Action<EpisodeChoiceAnalyticsHelper, int>? ChoiceStarted;
    /// <summary>Raised when the part of the story that follows from a picked option has ended, with the option's index.</summary>
    public static event Action<EpisodeChoiceAnalyticsHelper, int>? ChoiceCompleted;

    public EpisodeConfig Config { get; }
    public ChoiceStageViewModel Data { get; }
    public int StageIndex { get; }

    public void OnTransitionToStage() => TransitionStarted.Raise(this);
    public void OnTransitionCompleted() => TransitionCompleted.Raise(this);
    public void OnChoiceShowed() => ChoiceShowed.Raise(this);
    public void OnChoiceComplete(int index) => ChoiceCompleted.Raise(this, index);
    public void OnUnload() => Destroyed.Raise(this);

    public void OnChoiceStart(int index)
    {
        EpisodeAnalytics.AddViewedChoice(Config, StageIndex, index);
        ChoiceStarted.Raise(this, index);
    }
}
