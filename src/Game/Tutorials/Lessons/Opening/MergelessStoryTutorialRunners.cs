using Lumora.Online;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson that consists of the episode in the taxi, for the game without a board. It takes the place of the main page.</summary>
public sealed class MergelessTaxiTutorialRunner : StoryTutorialRunner
{
    public MergelessTaxiTutorialRunner() { }
    public MergelessTaxiTutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency, TutorialId.None) { }

    public override TutorialId Id => TutorialId.EpisodeStory_0_2;
    public override EpisodeConfig? Story => EpisodeStorage.Episode_0_2;

    protected override void Watch(EpisodeConfig story) => _ = new FTUE_episode_1_Analytics(story);
}

/// <summary>The lesson that consists of the episode at the party, for the game without a board.</summary>
public sealed class MergelessPartyTutorialRunner : StoryTutorialRunner
{
    public MergelessPartyTutorialRunner() { }
    public MergelessPartyTutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency, TutorialId.None) { }

    public override TutorialId Id => TutorialId.EpisodeStory_0_1;
    public override EpisodeConfig? Story => EpisodeStorage.Episode_0_1;

    protected override void Watch(EpisodeConfig story) => _ = new FTUE_episode_2_Analytics(story, withComplete: true);
}
