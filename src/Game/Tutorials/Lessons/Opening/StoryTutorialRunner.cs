using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A lesson that is one story, and is over with it. It leaves the screen to the story.</summary>
public abstract class StoryTutorialRunner : TutorialRunnerWithDependency
{
    protected StoryTutorialRunner() { }

    protected StoryTutorialRunner(TutorialId tutorialIdDependency, TutorialId next) : base(tutorialIdDependency, next) { }

    public override TutorialQueue Queue { get; } = [];

    /// <summary>None when the catalogue has lost it.</summary>
    public abstract EpisodeConfig? Story { get; }

    /// <summary>It takes the place of the next main page. Otherwise the player is led to the story.</summary>
    public virtual bool IsSelfRun => true;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        if (Story is not { } story || story.IsStoryCompleted())
        {
            // Others wait for the record.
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

    /// <summary>For the reports: from its next loading on, until it is left.</summary>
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
