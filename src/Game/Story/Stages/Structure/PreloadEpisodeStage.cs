namespace Lumora.Story;

/// <summary>A stage that brings the episode's scene, sets it up for the beginning, and removes the loading screen.</summary>
public class PreloadEpisodeStage(EpisodeConfig episode) : BaseStage(episode)
{
    public override void Start() => Follow(Play());

    public override Task Restart(bool save)
    {
        OnComplete();
        return Task.CompletedTask;
    }

    protected virtual async Task Play()
    {
        var (run, loader) = (Episode.WhileLoaded, Episode.SceneLoader!);
        await loader.Load(withInit: true).WaitAsync(run);
        // The run before has left the scene at its end, and Nola in the outfit of that run.
        if (loader is { WasLoadedBefore: true, Scene: { } scene })
        {
            scene.Init(Episode, BaseEpisodeScene.FromTheStart);
            scene.Nola?.InitSkin().Forget();
        }
        await EmptyPage.Reveal().WaitAsync(run);
        OnComplete();
    }
}
