using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Online;

/// <summary>
/// Reports the steps of one of the first stories with choices: the appearance of each choice, the player's pick, and the end of what follows from it.
/// </summary>
/// <param name="transitions">The number of choices for which the transition is reported.</param>
/// <param name="choices">The number of choices that are reported.</param>
public abstract class EpisodeIntroTutorialAnalytics(EpisodeConfig episode, string tutorial, bool incrementSteps, int transitions, int choices)
    : BaseTutorialEpisodeAnalytics(episode, tutorial, incrementSteps)
{
    protected override void Subscribe()
    {
        base.Subscribe();
        EpisodeChoiceAnalyticsHelper.TransitionStarted += OnTransitionStarted;
        EpisodeChoiceAnalyticsHelper.TransitionCompleted += OnTransitionCompleted;
        EpisodeChoiceAnalyticsHelper.ChoiceStarted += OnChoiceStarted;
        EpisodeChoiceAnalyticsHelper.ChoiceCompleted += OnChoiceCompleted;
    }

    protected override void Unsubscribe()
    {
        EpisodeChoiceAnalyticsHelper.TransitionStarted -= OnTransitionStarted;
        EpisodeChoiceAnalyticsHelper.TransitionCompleted -= OnTransitionCompleted;
        EpisodeChoiceAnalyticsHelper.ChoiceStarted -= OnChoiceStarted;
        EpisodeChoiceAnalyticsHelper.ChoiceCompleted -= OnChoiceCompleted;
        base.Unsubscribe();
    }

    private void OnTransitionStarted(EpisodeChoiceAnalyticsHelper probe) => Step(probe, transitions, "_transition_started");
    private void OnTransitionCompleted(EpisodeChoiceAnalyticsHelper probe) => Step(probe, transitions, "_transition_completed");
    private void OnChoiceStarted(EpisodeChoiceAnalyticsHelper probe, int option) => Step(probe, choices, "");
    private void OnChoiceCompleted(EpisodeChoiceAnalyticsHelper probe, int option) => Step(probe, choices, "_complete");

    private void Step(EpisodeChoiceAnalyticsHelper probe, int last, string what)
    {
        if (probe.StageIndex >= 1 && probe.StageIndex <= last)
            Step($"choice_{probe.StageIndex}{what}");
    }
}

/// <summary>Reports the steps of the taxi ride, the first story with choices.</summary>
public sealed class FTUE_episode_1_Analytics(EpisodeConfig episode)
    : EpisodeIntroTutorialAnalytics(episode, TutorialName.FTUE_episode_1, incrementSteps: true, transitions: 1, choices: 2);
