using Lumora.Story;

namespace Lumora.Online;

/// <summary>
/// Observes one stage with choices: it counts the options and those that were picked, and raises an event for each
/// step, to which the reports of the opening subscribe.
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
    /// <summary>Raised when an option has been picked, and when its part of the story has ended. The number is the option's own index.</summary>
    public static event Action<EpisodeChoiceAnalyticsHelper, int>? ChoiceStarted, ChoiceCompleted;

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
