/*
 * Adds the two club musics, the lights, a coloured vignette and white cuts to the base scene's
 * acting. PlayMusic starts both loops, and from then on SwitchMusic decides which is heard by
 * fading one up and the other down. The vignette has two kinds of tween, a fade on the renderer
 * and a camera follower on its transform, and each must be stopped separately. The answers start
 * their effects without awaiting them, so a reset and a replay of choice 3 put lights and vignette
 * back themselves.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.MiniGames;
using Lumora.Tutorials;

namespace Lumora.Story;

/// <summary>
/// The script of the party at the Jetty Club. Its music plays outside and inside at once, and only one of the two is heard. What the script adds to
/// an answer runs beside the acting, because the stage waits for the figures alone.
/// </summary>
public sealed class EpisodeScene_0_1 : DefaultEpisodeScene
{
    private const string OutsideMusic = "club_music_outside", InsideMusic = "club_music";
    private const float MusicFade = 0.5f, WhiteFade = 0.5f, LightsFade = 0.3f;

    private static readonly Color Pink = new(1, 0.3f, 0.79f);

    [Stored] private List<Image> _lightsToTurnOff = [];
    [Stored] private SceneObject _lightsContainer = null!;
    /// <summary>The colour that covers the screen.</summary>
    [Stored] private SpriteRenderer _vignette = null!;
    /// <summary>How much higher the scene stands than others, in units. The outfit game looks for Nola's face there.</summary>
    [Stored] private float _rise;

    /// <summary>
    /// Tells which music should be heard. SwitchMusic stores it, and OnSoundChanged relies on it to
    /// restore the same mix later.
    /// </summary>
    private bool _isOutside;
    private Audio? _outsideMusic, _insideMusic;
    private Tween? _outsideMusicTween, _insideMusicTween;

    private Transform Vignette => _vignette.Transform;

    public override Task Preload()
    {
        Transform.Position = new(0, _rise, 0);
        return base.Preload();
    }

    public override void PlayMusic()
    {
        StopFades();
        _outsideMusic?.Pause();
        _insideMusic?.Pause();
        _outsideMusic = Play(_outsideMusic, OutsideMusic);
        _insideMusic = Play(_insideMusic, InsideMusic);
        // Removing the handler first keeps it attached just once, however often PlayMusic runs.
        // Removing one that is not there does nothing.
        SettingsDataManager.SoundChanged -= OnSoundChanged;
        SettingsDataManager.SoundChanged += OnSoundChanged;
        SwitchMusic(true);
    }

    public override void StopAllSounds()
    {
        // The handler and the fades go before the musics, so that neither can act on a music that
        // has been stopped. With both fields null, the next PlayMusic starts new loops.
        SettingsDataManager.SoundChanged -= OnSoundChanged;
        StopFades();
        _outsideMusic?.Stop(false);
        _insideMusic?.Stop(false);
        (_outsideMusic, _insideMusic) = (null, null);
        base.StopAllSounds();
    }

    /// <summary>Does nothing, because the club plays on whatever happens to Nola.</summary>
    public override void StopSounds(bool stopMusic) { }

    public override void InitObjects(int stageIndex)
    {
        base.InitObjects(stageIndex);
        PickOutfitMiniGame.SetupNola(Nola!.NolaView);
        PickOutfitMiniGame.SetupEpisode(this);
        SoundManager.StopMusic(MusicFade);
    }

    public override void ResetObjects()
    {
        TurnOnLights();
        TurnOffVignette();
        base.ResetObjects();
    }

    public override void Restart()
    {
        base.Restart();
        SwitchMusic(true);
    }

    /// <summary>Plays Nola's arrival.</summary>
    public Task Intro0() => TransitionToStage(0);

    public override Task ActionR1(Action? action)
    {
        EpisodeDelayedCall(9.4f, () => SwitchMusic(false));
        return base.ActionR1(action);
    }

    public override Task ActionAD1(Action? action)
    {
        EpisodeDelayedCall(15, () => SwitchMusic(false));
        return base.ActionAD1(action);
    }

    public override Task Intro2()
    {
        // The right and the third answer of choice 1 have gone inside during the acting. After the
        // left one, the change comes here.
        SwitchMusic(false);
        return base.Intro2();
    }

    public override void PreRestart2()
    {
        SwitchMusic(false);
        base.PreRestart2();
    }

    public override Task ActionR2(Action? action)
    {
        CutThroughWhite(9.2f, 9.8f).Forget();
        return base.ActionR2(action);
    }

    public override void PreRestart3()
    {
        SwitchMusic(false);
        TurnOnLights();
        TurnOffVignette();
        base.PreRestart3();
    }

    public override Task ActionL3(Action? action)
    {
        // The lights go out as the black begins to fall at 6, and it is full at 6.5. White starts
        // at 8.8, is full at 9.3, and at 9.4 TurnOffVignette removes the black unseen behind it.
        EpisodeDelayedCall(6, () => TurnOffLights().Forget());
        DoShowVignette(Color.Black, 0.5f, 6).Forget();
        CutThroughWhite(8.8f, 9.4f, TurnOffVignette).Forget();
        return base.ActionL3(action);
    }

    public override Task ActionR3(Action? action)
    {
        BuyTheHouse(6, 12.75f);
        return base.ActionR3(action);
    }

    public override Task ActionAD3(Action? action)
    {
        BuyTheHouse(15, 21.4f);
        return base.ActionAD3(action);
    }

    public void SwitchMusic(bool isOutside)
    {
        // Stored before FadeMusics, which reads it to choose the volumes.
        _isOutside = isOutside;
        FadeMusics(MusicFade);
        Sounds.PlayAmbient(isOutside ? "Episode_0_1_ambience_outdoors" : "Episode_0_1_ambience_indoors");
    }

    public void TurnOnLights()
    {
        foreach (var light in _lightsToTurnOff)
            light.Color = light.Color with { A = 1 };
        _lightsContainer.SetActive(true);
    }

    public async Task TurnOffLights()
    {
        foreach (var light in _lightsToTurnOff)
            light.DOFade(0, LightsFade / TimeScale);
        // The container stays active until the fade is over, or the lights would vanish at once.
        await TimeScaleManager.Delay(LightsFade);
        _lightsContainer.SetActive(false);
    }

    /// <summary>Covers the screen with a colour, which moves with the camera until it is taken away.</summary>
    public async Task DoShowVignette(Color color, float duration, float delay)
    {
        if (delay > 0)
            await TimeScaleManager.Delay(delay);
        // Ends the follower of an earlier call, so that only one loop runs.
        StopFollowing();
        // Made transparent before it is activated, so that no old colour flashes up.
        _vignette.Color = color with { A = 0 };
        _vignette.Object.SetActive(true);
        FollowCamera();
        // An endless tween that changes nothing itself and only calls FollowCamera at each update.
        // It is bound to the transform, because StopFollowing finds it there.
        Tween.Progress(static _ => { }, 1).Loop(-1).OnUpdate(FollowCamera).BindTo(Vignette);
        await _vignette.DOFade(1, duration / TimeScale).Ended(Alive);
    }

    public async Task DoHideVignette(float duration, float delay)
    {
        if (delay > 0)
            await TimeScaleManager.Delay(delay);
        // Stops a fade-in that is still running, which would pull the alpha the other way. The
        // follower lives on the transform and goes on until the picture is clear.
        _vignette.KillTweens();
        await _vignette.DOFade(0, duration / TimeScale).Completed(Alive);
        StopFollowing();
        _vignette.Object.SetActive(false);
    }

    public void TurnOffVignette()
    {
        StopFollowing();
        _vignette.KillTweens();
        _vignette.Object.SetActive(false);
        _vignette.Color = Color.Black with { A = 0 };
    }

    public async Task ShowFade(float delay, float duration, Color color)
    {
        await TimeScaleManager.Delay(delay);
        await Fade.Show(duration / TimeScale, color);
    }

    private void BuyTheHouse(float vignetteEnds, float outside)
    {
        // Puts the default skin in use only until this tutorial step is completed. After that the
        // current skin stays.
        if (!TutorialController.IsStepCompleted(TutorialId.IntroCartoonStory2))
            SkinDataManager.UseSkin(SkinManager.SetData(ConstantsConfig.DefaultSkinId));
        SpotlightOnHer(vignetteEnds).Forget();
        EpisodeDelayedCall(outside, () => SwitchMusic(true));
    }

    private async Task SpotlightOnHer(float ends)
    {
        await DoShowVignette(Pink, 3, 2);
        // The vignette waits 2 seconds and needs 3 to cover, so 5 have passed here. With ends = 6
        // it holds for 1 second and is gone at 9; with ends = 15 it holds for 10 and is gone at
        // 18. A value below 5 would leave a negative delay.
        await TimeScaleManager.Delay(ends - 5);
        await DoHideVignette(3, 0);
    }

    /// <summary>Leads back to the street behind a white screen.</summary>
    private async Task CutThroughWhite(float falls, float lifts, Action? behind = null)
    {
        ShowFade(falls, WhiteFade, Color.White).Forget();
        await TimeScaleManager.Delay(lifts);
        // Runs behind the white, so lifts must be no less than falls + WhiteFade. In ActionR2 the
        // white is full at 9.2 + 0.5 = 9.7, just before 9.8.
        SwitchMusic(true);
        behind?.Invoke();
        await Fade.Hide(WhiteFade);
    }

    private Audio? Play(Audio? held, string name)
    {
        // A held music is resumed where it paused only while it is still in use. Otherwise, or
        // when none is held, a new loop starts.
        if (held is { UsedCount: > 0 })
        {
            held.Resume();
            return held;
        }
        var audio = Sounds.Play(name, loop: true, changePitch: false);
        // Starts silent, because both musics run together and the fade that follows lifts only
        // one.
        if (audio is not null)
            (audio.AudioSource.Volume, audio.AudioSource.StepsBack) = (0, true);
        return audio;
    }

    // The sound switch has just faded all effects to one volume, with which both musics would be heard.
    private void OnSoundChanged(bool isOn) => FadeMusics(1);

    private void FadeMusics(float seconds)
    {
        StopFades();
        _outsideMusicTween = FadeMusic(_outsideMusic, _isOutside, seconds);
        _insideMusicTween = FadeMusic(_insideMusic, !_isOutside, seconds);
    }

    private Tween? FadeMusic(Audio? music, bool isHeard, float seconds)
    {
        // A music that is missing or no longer in use gets no fade. The null is fine for
        // StopFades, which skips it.
        if (music is not { UsedCount: > 0 })
            return null;
        music.AudioSource.KillTweens();
        // Full volume needs both conditions. Outside with the sound on, the outside music goes to
        // 1 and the inside one to 0; with the sound off, both go to 0 but play on.
        return music.AudioSource.FadeTo(isHeard && SettingsDataManager.Sound ? 1 : 0, seconds / TimeScale);
    }

    private void StopFades()
    {
        _outsideMusicTween?.Kill();
        _insideMusicTween?.Kill();
    }

    private void FollowCamera() => Vignette.Position = new(CameraController.Position.AsVector2(), Vignette.Position.Z);
    private void StopFollowing() => Vignette.KillTweens();
}
