namespace Lumora.Story;

/// <summary>Brings the scene, set up for the episode's beginning, and lifts the curtain.</summary>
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
        // The run before has left it at its end, and her in its outfit.
        if (loader is { WasLoadedBefore: true, Scene: { } scene })
        {
            scene.Init(Episode, BaseEpisodeScene.FromTheStart);
            scene.Nola?.InitSkin().Forget();
        }
        await EmptyPage.Reveal().WaitAsync(run);
        OnComplete();
    }
}
