using Lumora.Online;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>One of the first episodes: it plays by itself, or the player is led through her phone to the person who tells it.</summary>
public abstract class BaseEpisodeTutorialRunner : StoryTutorialRunner
{
    /// <summary>The end is celebrated even when it pays nothing.</summary>
    [Stored] private bool _forceShowReward;
    [Stored] private Person _person;
    /// <summary>Who comes back to the game is led from the main page to her phone.</summary>
    [Stored] private bool _startFromMainPage;
    [Stored] private bool _selfRun;
    /// <summary>The first press on the person's button leads to the main page and not into the story.</summary>
    [Stored] private bool _overrideEpisodeAction;

    protected BaseEpisodeTutorialRunner() { }
    protected BaseEpisodeTutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency, TutorialId.None) { }

    // She may take her time on the phone.
    public override bool SavesOnTheWay => !_selfRun;
    public override bool IsSelfRun => _selfRun;

    public override void OnStarted()
    {
        base.OnStarted();
        StoryManager.ForceShowReward = _forceShowReward;
    }

    public override void OnCompleted()
    {
        StoryManager.ForceShowReward = false;
        base.OnCompleted();
    }

    protected override void Fill(EpisodeConfig story)
    {
        if (!_selfRun)
        {
            // Otherwise the lesson before has just ended, and she is on her way to the phone.
            var comesBack = TutorialController.IsStepCompleted(TutorialIdDependency);
            if (comesBack && _startFromMainPage)
                Queue.Add(new OpenMainPageStep(Id));
            if (comesBack)
                Queue.Add(new OpenPhonePage(Id));
            Queue.Add(new HighlightGoButtonStep(Id, _person, _overrideEpisodeAction));
        }
        base.Fill(story);
    }
}

/// <summary>The taxi.</summary>
public sealed class EpisodeStory_0_2TutorialRunner : BaseEpisodeTutorialRunner
{
    public EpisodeStory_0_2TutorialRunner() { }
    public EpisodeStory_0_2TutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency) { }

    public override TutorialId Id => TutorialId.EpisodeStory_0_2;
    public override EpisodeConfig? Story => EpisodeStorage.Episode_0_2;

    protected override void Watch(EpisodeConfig story) => _ = new FTUE_episode_1_Analytics(story);
}

/// <summary>The party, whole.</summary>
public sealed class EpisodeStory_0_1TutorialRunner : BaseEpisodeTutorialRunner
{
    public EpisodeStory_0_1TutorialRunner() { }
    public EpisodeStory_0_1TutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency) { }

    public override TutorialId Id => TutorialId.EpisodeStory_0_1;
    public override EpisodeConfig? Story => EpisodeStorage.Episode_0_1;

    protected override void Watch(EpisodeConfig story) => _ = new FTUE_episode_2_Analytics(story, withComplete: true);
}

/// <summary>The party until she is dressed.</summary>
public sealed class EpisodeStory_0_1_1TutorialRunner : BaseEpisodeTutorialRunner
{
    public EpisodeStory_0_1_1TutorialRunner() { }
    public EpisodeStory_0_1_1TutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency) { }

    public override TutorialId Id => TutorialId.EpisodeStory_0_1_1;
    public override EpisodeConfig? Story => EpisodeStorage.Episode_0_1_1;

    protected override void Watch(EpisodeConfig story) => _ = new FTUE_episode_2_Analytics(story, withComplete: true);
}

/// <summary>The party from its door on.</summary>
public sealed class EpisodeStory_0_1_2TutorialRunner : BaseEpisodeTutorialRunner
{
    public EpisodeStory_0_1_2TutorialRunner() { }
    public EpisodeStory_0_1_2TutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency) { }

    public override TutorialId Id => TutorialId.EpisodeStory_0_1_2;
    public override EpisodeConfig? Story => EpisodeStorage.Episode_0_1_2;

    protected override void Watch(EpisodeConfig story) => _ = new FTUE_episode_2_Analytics(story, withComplete: false);
}
