using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Online;

/// <summary>
/// Reports the steps of the party: Nola's arrival, the choice of her outfit, and the choices of the story. Some players get this story in two parts.
/// </summary>
/// <param name="withComplete">Whether the end of the story is reported as a step.</param>
public sealed class FTUE_episode_2_Analytics(EpisodeConfig episode, bool withComplete)
    : EpisodeIntroTutorialAnalytics(episode, TutorialName.FTUE_episode_2, incrementSteps: true, transitions: 3, choices: 3)
{
    /// <summary>
    /// The names of the steps that are reported when the player has chosen a part of Nola's outfit, one for each part in the order of choosing.
    /// </summary>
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
