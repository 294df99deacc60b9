using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Online;

/// <summary>The party: how she arrives, is dressed, and the choices. Some players get it in two parts.</summary>
/// <param name="withComplete">Its end is a step.</param>
public sealed class FTUE_episode_2_Analytics(EpisodeConfig episode, bool withComplete)
    : EpisodeIntroTutorialAnalytics(episode, TutorialName.FTUE_episode_2, incrementSteps: true, transitions: 3, choices: 3)
{
    /// <summary>What she chooses on each level of the dressing.</summary>
    private static readonly string[] Selected = ["pickoutfit_selected_hair", "pickoutfit_selected_lumora", "pickoutfit_selected_dress"];

    protected override void Subscribe()
    {
        base.Subscribe();
        IntroStage0.IntroStarted += OnIntroStarted;
        IntroStage0.IntroEnded += OnIntroEnded;
        PickOutfitStageAnalyticsHelper.PlayClicked += OnPlayClicked;
        PickOutfitStageAnalyticsHelper.OutfitClicked += OnOutfitClicked;
        PickOutfitStageAnalyticsHelper.ConfirmClicked += OnConfirmClicked;
    }

    protected override void Unsubscribe()
    {
        IntroStage0.IntroStarted -= OnIntroStarted;
        IntroStage0.IntroEnded -= OnIntroEnded;
        PickOutfitStageAnalyticsHelper.PlayClicked -= OnPlayClicked;
        PickOutfitStageAnalyticsHelper.OutfitClicked -= OnOutfitClicked;
        PickOutfitStageAnalyticsHelper.ConfirmClicked -= OnConfirmClicked;
        base.Unsubscribe();
    }

    protected override void OnCompleted()
    {
        if (withComplete)
            base.OnCompleted();
    }

    private void OnIntroStarted() => Step("intro_started");
    private void OnIntroEnded() => Step("intro_completed");
    private void OnPlayClicked(PickOutfitStageAnalyticsHelper probe) => Step("pickoutfit_click_play");
    private void OnConfirmClicked(PickOutfitStageAnalyticsHelper probe) => Step("pickoutfit_click_confirm");

    private void OnOutfitClicked(PickOutfitStageAnalyticsHelper probe, int level)
    {
        if (Selected.ElementAtOrDefault(level) is { } step)
            Step(step);
    }
}
