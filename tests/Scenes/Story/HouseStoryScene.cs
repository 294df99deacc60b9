using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>The real game with one of the stories in the house. It begins again when it is over.</summary>
public abstract class HouseStoryScene : TestScene
{
    private sealed class Beginning : ShortStart
    {
        public HouseStoryScene? Scene { get; set; }

        protected override void Begin()
        {
            TrialAds.SwitchOn();
            Scene!.Prepare();
            Run();
        }

        private void Run()
        {
            StoryManager.CustomTransitionToMainMenu += Run;
            StoryManager.RunStory(EpisodeStorage.FindConfig(Scene!.Story)!, -1);
        }
    }

    protected abstract string Story { get; }

    /// <summary>Gives the player what the story needs.</summary>
    protected virtual void Prepare() { }

    protected sealed override void ShowCameras() { }
    protected sealed override void Build() => new SceneObject(nameof(Beginning)).Add<Beginning>().Scene = this;
}
