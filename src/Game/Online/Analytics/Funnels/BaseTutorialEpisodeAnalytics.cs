using Lumora.Story;

namespace Lumora.Online;

/// <summary>
/// Reports each step that a new player reaches in one of the stories of the opening. The story's lesson creates this object, so players who have had
/// that lesson do not have it. Only the story's events refer to it, and it ends with the story.
/// </summary>
public abstract class BaseTutorialEpisodeAnalytics
{
    private readonly EpisodeConfig _config;
    private readonly string _tutorial;
    private readonly bool _incrementSteps;

    /// <param name="incrementSteps">Whether steps are numbered, and reported only once in each saved game.</param>
    protected BaseTutorialEpisodeAnalytics(EpisodeConfig config, string tutorial, bool incrementSteps)
    {
        (_config, _tutorial, _incrementSteps) = (config, tutorial, incrementSteps);
        config.LoadingStarted += OnLoadingStarted;
        config.LoadingCompleted += OnLoadingCompleted;
    }

    /// <summary>Called when the story has loaded. Earlier subscriptions would stay and report other stories if the loading was cancelled.</summary>
    protected virtual void Subscribe()
    {
        _config.Completed += OnCompleted;
        _config.Unloaded += Unsubscribe;
    }

    protected virtual void Unsubscribe()
    {
        _config.LoadingStarted -= OnLoadingStarted;
        _config.LoadingCompleted -= OnLoadingCompleted;
        _config.Completed -= OnCompleted;
        _config.Unloaded -= Unsubscribe;
    }

    protected virtual void OnCompleted() => Step("completed");

    protected void Step(string step)
    {
        if (_incrementSteps)
            Analytics.AutoIncrementTutorialStep(_tutorial, step);
        else
            Analytics.TutorialStep(_tutorial, step);
    }

    private void OnLoadingStarted() => Step("loading_started");

    private void OnLoadingCompleted()
    {
        Subscribe();
        Step("loading_completed");
    }
}
