using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>
/// The script of the baths. Steam closes and opens the picture, and Nola changes into her swimsuit only to dive. When all is told, nothing is heard
/// for a moment, and then the lantern's tune begins.
/// </summary>
public sealed class EpisodeScene_9_3 : DefaultEpisodeScene
{
    private const string Clothes = "clothes", Hush = "hush", Hope = "hope";
    private const string Bath = "Episode_9_3_bath", Water = "Episode_9_3_ambience_water", Lantern = "music_lantern_night";
    private const float SteamTime = 0.5f;

    /// <summary>The steam that covers the screen. It moves with the camera.</summary>
    [Stored] private SpriteRenderer _fadeImage = null!;

    private SkinSetData? _set0;

    private StoryCostume Costume => field ??= new(Nola!);

    public override void Init(EpisodeConfig? baseStory, int startStageIndex)
    {
        _set0 = baseStory?.SkinDataset.FirstOrDefault();
        base.Init(baseStory, startStageIndex);
    }

    public override void PlayMusic()
    {
        Sounds.PlayMusic();
        Sounds.StopAmbient();
    }

    public override void Move(Vector2 position)
    {
        base.Move(position);
        _fadeImage.Transform.Position = new(position, _fadeImage.Transform.Position.Z);
    }

    public override void ResetObjects()
    {
        base.ResetObjects();
        Costume.TakeOff();
    }

    public override void Restart()
    {
        Sounds.StopAmbient();
        base.Restart();
    }

    public override Task ActionR1(Action? action)
    {
        ScreenFade(12.4f).Forget();
        return base.ActionR1(action);
    }

    public override Task Intro2()
    {
        ScreenFade(1).Forget();
        EpisodeDelayedCall(1, () => Sounds.PlayAmbient(Bath));
        return base.Intro2();
    }

    public override void PreRestart2()
    {
        ScreenFade(1).Forget();
        Sounds.PlayAmbient(Bath);
        base.PreRestart2();
    }

    public override Task ActionR2(Action? action)
    {
        ScreenFade(12).Forget();
        EpisodeDelayedCall(12, Sounds.StopAmbient);
        return base.ActionR2(action);
    }

    public override Task Intro3()
    {
        Costume.Begin();
        if (_set0 != null)
            Costume.Prepare(_set0);
        EpisodeDelayedCall(4, () => Sounds.PlayAmbient(Water));
        return base.Intro3();
    }

    public override void PreRestart3()
    {
        Costume.TakeOff();
        Sounds.PlayMusic();
        Sounds.PlayAmbient(Water);
        base.PreRestart3();
    }

    /// <summary>Covers the picture with steam for a moment. The steam is densest at the given second of the episode's time.</summary>
    private async Task ScreenFade(float delay)
    {
        await EpisodeTaskDelay(TimeSpan.FromSeconds(delay - SteamTime));
        await _fadeImage.DOFade(1, SteamTime / TimeScale).Ended(Alive);
        await EpisodeTaskDelay(TimeSpan.FromSeconds(0.2));
        _fadeImage.DOFade(0, SteamTime / TimeScale);
    }

    protected override void OnNolaSkeletonEvent(string eventName)
    {
        switch (eventName)
        {
            case Clothes when _set0 != null:
                Costume.PutOn(_set0);
                break;
            case Hush:
                Sounds.StopMusic();
                Sounds.StopAmbient();
                break;
            case Hope:
                Sounds.PlayMusic(Lantern);
                break;
        }
    }
}
