namespace Lumora.Story;

/// <summary>The first stage of the episode at the party, which brings the scene and plays Nola's arrival.</summary>
public sealed class IntroStage0(EpisodeConfig episode) : BaseStage(episode)
{
    public static event Action? IntroStarted;
    public static event Action? IntroEnded;

    public EpisodeScene_0_1? Scene01 => Episode.SceneAs<EpisodeScene_0_1>();

    public override void Start() => Follow(Play());

    private async Task Play()
    {
        var run = Episode.WhileLoaded;
        await Episode.SceneLoader!.Load(withInit: true).WaitAsync(run);
        if (!BasePage.IsOpened<EmptyPage>())
            await Page.OpenAsync<EmptyPage>().WaitAsync(run);
        IntroStarted.Raise();
        if (Scene01 is not { } scene)
        {
            // The story goes on without the scene, so that Nola is dressed all the same.
            Log.Error($"{Episode.Id} has no party to arrive at");
            IntroEnded.Raise();
            OnComplete();
            return;
        }
        scene.SetTimeScaleAllowed(true);
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        await scene.Intro0().WaitAsync(run);
        scene.SetTimeScaleAllowed(false);
        IntroEnded.Raise();
        OnComplete();
    }
}
