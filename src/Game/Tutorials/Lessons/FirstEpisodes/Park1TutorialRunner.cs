using Lumora.Data;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson that leads to a person's button on the phone, and through the first episode.</summary>
public sealed class Park1TutorialRunner : FirstEpisodeTutorialRunner
{
    private sealed class OpenMenuStep(TutorialId lesson) : OpenMainPageStep(lesson, Analytics);

    /// <summary>Whether the way always leads over the main page. Otherwise it does so only if the board shows no invitation.</summary>
    [Stored] private bool _viaMainPage = true;
    /// <summary>Whether the lesson waits for the episode's stars. Otherwise it waits for another lesson.</summary>
    [Stored] private bool _byTrigger;

    public Park1TutorialRunner() { }
    public Park1TutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency) { }

    private static bool IsInvited => BasePage.TopPage is MergePage && TasksMechanics?.NotificationViewsHandler?.ChatNotification is { } invitation && invitation != null;

    protected override void Arm()
    {
        JoinStory();
        if (_byTrigger)
            StartByTrigger();
        else
            TutorialDependency.Add(TutorialIdDependency, () => BeginOnPhone(_viaMainPage || !IsInvited));
    }

    private void StartByTrigger()
    {
        PlayerDataManager.CurrencyChanged += Test;
        Test();

        void Test()
        {
            if (!IsCompleted && !IsRunning && !(Goal.HasStars && Goal.IsAvailable))
                return;
            PlayerDataManager.CurrencyChanged -= Test;
            if (IsCompleted || IsRunning)
                return;
            BeginOnPhone(_viaMainPage);
            TutorialHighLight.ResetCameraLayer();
        }
    }

    private void BeginOnPhone(bool viaMainPage) => Begin(
    [
        .. viaMainPage ? (TutorialStep[])[new OpenMenuStep(Id), new OpenPhonePage(Id)] : [],
        new HighlightGoButtonStep(Id, Person.Zudo, overrideEpisodeAction: false), .. StorySteps(),
    ]);
}

/// <summary>The lesson about the first episode for games in which the player finds that episode without being led there.</summary>
public sealed class Park1TutorialRunner_NoHardStart : FirstEpisodeTutorialRunner
{
    public Park1TutorialRunner_NoHardStart() { }
    public Park1TutorialRunner_NoHardStart(TutorialId tutorialIdDependency) : base(tutorialIdDependency) { }

    protected override void Arm() => TutorialDependency.Add(TutorialIdDependency, JoinStory);
}
