using Lumora.Story;

namespace Lumora.Online;

/// <summary>
/// Follows one story of the opening, and reports each step that a new player reaches in it. Its lesson makes it, so that who is past that has
/// none; with the story it is over. Only the story's events hold it.
/// </summary>
public abstract class BaseTutorialEpisodeAnalytics
{
    private readonly EpisodeConfig _config;
    private readonly string _tutorial;
    private readonly bool _incrementSteps;

    /// <param name="incrementSteps">Each step once in a saved game, and numbered.</param>
    protected BaseTutorialEpisodeAnalytics(EpisodeConfig config, string tutorial, bool incrementSteps)
    {
        (_config, _tutorial, _incrementSteps) = (config, tutorial, incrementSteps);
        config.LoadingStarted += OnLoadingStarted;
        config.LoadingCompleted += OnLoadingCompleted;
    }

    /// <summary>Only now: a loading that is given up would leave it listening to other stories.</summary>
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
