using Lumora.Data;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>
/// Lasts as long as a story, which it starts or which the player starts herself. The main page comes next, and whoever waits
/// for the end of this lesson may take its place.
/// </summary>
public sealed class IntroSceneStep(TutorialId tutorialId, EpisodeConfig story, bool selfRun) : TutorialStep(tutorialId)
{
    public override void Prepare()
    {
        OnStarted();
        EpisodeConfig.StaticCompleted += OnStoryCompleted;
        StoryManager.Left += OnStoryLeft;
        WhileRunning.Register(StopListening);
        BaseDataManager.SaveRestricted();
        if (selfRun)
            StoryManager.RunStory(story, -1);
    }

    private void OnStoryCompleted(EpisodeConfig completed)
    {
        if (completed == story)
            End();
    }

    // Nothing would start it again: what has been broken off counts as seen. A story on the phone can be begun once more.
    private void OnStoryLeft(EpisodeConfig left, bool byUser)
    {
        if (left == story && (selfRun || !byUser))
            End();
    }

    private void End()
    {
        StopListening();
        OnCompleted();
        // Only now, so that a lesson which this one has set going catches the request.
        StoryManager.CustomTransitionToMainMenu += static () => TransitionManager.OpenPage<MainPage>();
    }

    private void StopListening()
    {
        EpisodeConfig.StaticCompleted -= OnStoryCompleted;
        StoryManager.Left -= OnStoryLeft;
    }
}
