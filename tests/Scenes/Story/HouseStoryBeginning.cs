using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>The real game with one of the stories in the house. It begins again when it is over.</summary>
public abstract class HouseStoryBeginning : ShortStart
{
    protected abstract string Story { get; }

    protected override void Begin()
    {
        TrialAds.SwitchOn();
        Run();
    }

    private void Run()
    {
        StoryManager.CustomTransitionToMainMenu += Run;
        StoryManager.RunStory(EpisodeStorage.FindConfig(Story)!, -1);
    }
}
