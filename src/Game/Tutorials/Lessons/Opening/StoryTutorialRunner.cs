using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A lesson that consists of one story. It leaves the whole screen to the story, and ends with it.</summary>
public abstract class StoryTutorialRunner : TutorialRunnerWithDependency
{
    protected StoryTutorialRunner() { }

    protected StoryTutorialRunner(TutorialId tutorialIdDependency, TutorialId next) : base(tutorialIdDependency, next) { }

    public override TutorialQueue Queue { get; } = [];

    /// <summary>The story of the lesson, or null if the catalogue lacks it.</summary>
    public abstract EpisodeConfig? Story { get; }

    /// <summary>Whether the story starts by itself in place of the next main page. Otherwise the player is led to it.</summary>
    public virtual bool IsSelfRun => true;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        if (Story is not { } story || story.IsStoryCompleted())
        {
            // The lesson is recorded even without a story, because others wait for it.
            OnSkip();
            return;
        }
        Watch(story);
        Fill(story);
        Subscribe();
    }

    public override void Subscribe() => TutorialDependency.Add(TutorialIdDependency, TutorialCompleted);
    public override void Unsubscribe() { }

    public override void OnStarted()
    {
        base.OnStarted();
        TutorialHighLight.ResetCameraLayer();
        Opening.ReadOn(this).Forget();
    }

    /// <summary>Begins to report how the story is played, from its next loading until it is left.</summary>
    protected abstract void Watch(EpisodeConfig story);

    protected virtual void Fill(EpisodeConfig story) => Queue.Add(new IntroSceneStep(Id, story, IsSelfRun));

    private void TutorialCompleted()
    {
        if (IsSelfRun)
            PageSkipOpenRule<MainPage>.Skip(Start);
        else
            Start();
    }
}
