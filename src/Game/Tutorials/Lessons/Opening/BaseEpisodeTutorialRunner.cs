using Lumora.Online;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A lesson that consists of one of the first episodes. The episode starts by itself, or the player is led to it on the phone.</summary>
public abstract class BaseEpisodeTutorialRunner : StoryTutorialRunner
{
    /// <summary>Whether the end of the episode is celebrated even if it pays nothing.</summary>
    [Stored] private bool _forceShowReward;
    [Stored] private Person _person;
    /// <summary>Whether a player who returns to the game is led from the main page to the phone.</summary>
    [Stored] private bool _startFromMainPage;
    [Stored] private bool _selfRun;
    /// <summary>Whether the first press on the person's button leads to the main page and not into the story.</summary>
    [Stored] private bool _overrideEpisodeAction;

    protected BaseEpisodeTutorialRunner() { }
    protected BaseEpisodeTutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency, TutorialId.None) { }

    // The player may take time on the phone, so the game keeps saving.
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
            // If the lesson before this one is still to come, its end leads the player to the phone.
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

/// <summary>The lesson that consists of the episode in the taxi.</summary>
public sealed class EpisodeStory_0_2TutorialRunner : BaseEpisodeTutorialRunner
{
    public EpisodeStory_0_2TutorialRunner() { }
    public EpisodeStory_0_2TutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency) { }

    public override TutorialId Id => TutorialId.EpisodeStory_0_2;
    public override EpisodeConfig? Story => EpisodeStorage.Episode_0_2;

    protected override void Watch(EpisodeConfig story) => _ = new FTUE_episode_1_Analytics(story);
}

/// <summary>The lesson that consists of the whole episode at the party.</summary>
public sealed class EpisodeStory_0_1TutorialRunner : BaseEpisodeTutorialRunner
{
    public EpisodeStory_0_1TutorialRunner() { }
    public EpisodeStory_0_1TutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency) { }

    public override TutorialId Id => TutorialId.EpisodeStory_0_1;
    public override EpisodeConfig? Story => EpisodeStorage.Episode_0_1;

    protected override void Watch(EpisodeConfig story) => _ = new FTUE_episode_2_Analytics(story, withComplete: true);
}

/// <summary>The lesson that consists of the first half of the party, until Nola is dressed.</summary>
public sealed class EpisodeStory_0_1_1TutorialRunner : BaseEpisodeTutorialRunner
{
    public EpisodeStory_0_1_1TutorialRunner() { }
    public EpisodeStory_0_1_1TutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency) { }

    public override TutorialId Id => TutorialId.EpisodeStory_0_1_1;
    public override EpisodeConfig? Story => EpisodeStorage.Episode_0_1_1;

    protected override void Watch(EpisodeConfig story) => _ = new FTUE_episode_2_Analytics(story, withComplete: true);
}

/// <summary>The lesson that consists of the second half of the party, from its door on.</summary>
public sealed class EpisodeStory_0_1_2TutorialRunner : BaseEpisodeTutorialRunner
{
    public EpisodeStory_0_1_2TutorialRunner() { }
    public EpisodeStory_0_1_2TutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency) { }

    public override TutorialId Id => TutorialId.EpisodeStory_0_1_2;
    public override EpisodeConfig? Story => EpisodeStorage.Episode_0_1_2;

    protected override void Watch(EpisodeConfig story) => _ = new FTUE_episode_2_Analytics(story, withComplete: false);
}
