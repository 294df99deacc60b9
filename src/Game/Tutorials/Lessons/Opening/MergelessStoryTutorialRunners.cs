using Lumora.Online;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The game without a board begins with the taxi, in place of the main page.</summary>
public sealed class MergelessTaxiTutorialRunner : StoryTutorialRunner
{
    public MergelessTaxiTutorialRunner() { }
    public MergelessTaxiTutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency, TutorialId.None) { }

    public override TutorialId Id => TutorialId.EpisodeStory_0_2;
    public override EpisodeConfig? Story => EpisodeStorage.Episode_0_2;

    protected override void Watch(EpisodeConfig story) => _ = new FTUE_episode_1_Analytics(story);
}

/// <summary>And goes on with the party.</summary>
public sealed class MergelessPartyTutorialRunner : StoryTutorialRunner
{
    public MergelessPartyTutorialRunner() { }
    public MergelessPartyTutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency, TutorialId.None) { }

    public override TutorialId Id => TutorialId.EpisodeStory_0_1;
    public override EpisodeConfig? Story => EpisodeStorage.Episode_0_1;

    protected override void Watch(EpisodeConfig story) => _ = new FTUE_episode_2_Analytics(story, withComplete: true);
}
