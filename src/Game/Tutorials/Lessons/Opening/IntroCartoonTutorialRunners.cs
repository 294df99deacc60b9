using Lumora.Online;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson that consists of the first film, with which the game begins: Nola gets a letter, and travels.</summary>
public sealed class IntroCartoonStory1TutorialRunner : StoryTutorialRunner
{
    public IntroCartoonStory1TutorialRunner() { }
    public IntroCartoonStory1TutorialRunner(TutorialId tutorialIdDependency, TutorialId next) : base(tutorialIdDependency, next) { }

    public override TutorialId Id => TutorialId.IntroCartoonStory1;
    public override EpisodeConfig? Story => EpisodeStorage.IntroCartoonStory1;

    protected override void Watch(EpisodeConfig story) => _ = new FTUE_opening_1_Analytics(story);
}

/// <summary>The lesson that consists of the second film: Nola gets the keys, and the film ends in her hall.</summary>
public sealed class IntroCartoonStory2TutorialRunner : StoryTutorialRunner
{
    public IntroCartoonStory2TutorialRunner() { }
    public IntroCartoonStory2TutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency, TutorialId.None) { }

    public override TutorialId Id => TutorialId.IntroCartoonStory2;
    public override EpisodeConfig? Story => EpisodeStorage.IntroCartoonStory2;

    protected override void Watch(EpisodeConfig story) => _ = new FTUE_opening_2_Analytics(story);
}
