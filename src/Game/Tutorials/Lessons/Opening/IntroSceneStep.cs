using Lumora.Data;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>
/// A step that lasts as long as a story, which the step itself or the player starts. Then it asks for the main page, whose place a waiting
/// lesson may take.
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

    // A story that started by itself would not start again, so it counts as seen when it breaks off. One on the phone can be repeated.
    private void OnStoryLeft(EpisodeConfig left, bool byUser)
    {
        if (left == story && (selfRun || !byUser))
            End();
    }

    private void End()
    {
        StopListening();
        OnCompleted();
        // This comes last, so that a lesson which has begun to wait when this one ended catches the request.
        StoryManager.CustomTransitionToMainMenu += static () => TransitionManager.OpenPage<MainPage>();
    }

    private void StopListening()
    {
        EpisodeConfig.StaticCompleted -= OnStoryCompleted;
        StoryManager.Left -= OnStoryLeft;
    }
}
