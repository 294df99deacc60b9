using Lumora.Story;

namespace Lumora.MiniGames;

/// <summary>The stage of a story that plays a cartoon, which can be skipped clip by clip.</summary>
public sealed class IntroCartoonStage(EpisodeConfig episode, IntroCartoonStageData data) : BaseStage<IntroCartoonStageData>(episode, data)
{
    private const float CurtainTime = 0.5f;

    /// <summary>Raised at each press of the skip button, with the seconds for which it had been shown, and the id of the episode.</summary>
    public static event Action<float, string>? SkipClicked;

    public IntroCartoonVideo? Cartoon { get; private set; }

    public override void Start()
    {
        base.Start();
        // The film has music of its own.
        SoundManager.StopMusic(CurtainTime);
        SoundManager.StopAmbient(CurtainTime);
        CreateLevel();
        Follow(Uncover(Cartoon!));
    }

    public void CreateLevel()
    {
        Unload();
        Cartoon = Data.Cartoon.Object.Copy().Get<IntroCartoonVideo>()!;
        Cartoon.Complete += OnComplete;
        Cartoon.Show();
    }

    public void OnSkipClicked()
    {
        var shown = SkipPanel.ShowingTime;
        if (Cartoon != null)
            Cartoon.OnSkipClicked();
        SkipClicked.Raise(shown, Episode.Id);
    }

    public override void Unload()
    {
        if (Cartoon != null)
        {
            Cartoon.Object.SetActive(false);
            Cartoon.Object.Destroy();
        }
        Cartoon = null;
        base.Unload();
    }

    protected override void OnComplete()
    {
        base.OnComplete();
        SkipPanel.Hide();
    }

    private async Task Uncover(IntroCartoonVideo cartoon)
    {
        await cartoon.WhenSeen;
        if (BasePage.IsOpened<EmptyPage>())
            await Fade.Hide(CurtainTime);
        else
            await Page.OpenAsync<EmptyPage>().WaitAsync(Episode.WhileLoaded);
        if (cartoon != null && cartoon.IsShowing)
            SkipPanel.Show(OnSkipClicked, cartoon.Object);
    }
}
