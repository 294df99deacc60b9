using Lumora.Story;

namespace Lumora.Online;

/// <summary>
/// The base of reports about the first stories of the game, which show at which step new players stop. The lesson that belongs to the story creates
/// this object, so it does not exist for players who have had that lesson. It ends with the story.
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

    /// <summary>
    /// Called when the story has been loaded, to subscribe to its events. Must not be done earlier: if the loading were cancelled, the subscriptions
    /// would stay and report other stories.
    /// </summary>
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
