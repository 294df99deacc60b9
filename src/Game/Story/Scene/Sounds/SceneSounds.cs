using Channels = Velmoran.SoundManager;

namespace Lumora.Story;

/// <summary>
/// Plays all that is heard in an episode. Sounds follow the episode's speed and keep their pitch, while music, ambience and fades keep the game's
/// time.
/// </summary>
public sealed class SceneSounds : Component
{
    private const float LoopFade = 0.3f, StopFade = 0.2f;

    private static SoundGroup? _pitchShifterGroup;

    [Stored] private SoundClip? _ambient, _music;
    /// <summary>The sounds that scripts can play by name.</summary>
    [Stored] private List<SoundClip> _sounds = [];
    [Stored] private SoundClip? _startingSound;
    /// <summary>The sounds of each stage, by the stage's number.</summary>
    [Stored] private List<SceneStageSounds> _stageSounds = [];

    private readonly Dictionary<string, Audio> _audios = [];
    private readonly HashSet<string> _missed = [];
    private float _timeScale = 1;
    private bool _isPlayingAmbient, _isPlayingMusic, _isRestoreMusicRequired;

    public static SoundGroup PitchShifterGroup =>
        _pitchShifterGroup != null ? _pitchShifterGroup : _pitchShifterGroup = Resources.Load<SoundGroup>("EpisodeSoundMixer")!;

    public SoundClip? Ambient { get => _ambient; set => _ambient = value; }
    public SoundClip? Music { get => _music; set => _music = value; }
    public SoundClip? Starting { get => _startingSound; set => _startingSound = value; }

    public static void SetMixerPitch(float pitch)
    {
        PitchShifterGroup.SetFloat("pitch", pitch);
        PitchShifterGroup.SetFloat("pitchBend", 1 / pitch);
    }

    public void SetCurrentTimeScale(float value)
    {
        _timeScale = value;
        SetMixerPitch(value);
    }

    /// <summary>Has the sounds that are heard first rendered on another thread. Each intro does so for its answers and the next stage.</summary>
    public void Prepare()
    {
        // The music begins anew, wherever its last episode has ended it.
        _music?.StoppedAt = 0;
        foreach (var clip in (SoundClip?[])[_ambient, _music, _startingSound])
            if (clip != null)
                clip.Prepare();
        StageSounds(1)?.Prepare();
    }

    public SoundClip? Find(string soundName) => _sounds.Find(clip => clip.Name == soundName);
    public SceneStageSounds? StageSounds(int index) => _stageSounds.ElementAtOrDefault(index);

    public void StartingSound() => PlaySound(_startingSound);
    public void PlaySound(SoundClip? clip) => Play(clip, loop: false);
    public Audio? Play(SoundClip? sound, bool loop) => Start(sound, loop, changePitch: true);

    /// <summary>Plays a sound at once. Without <paramref name="changePitch"/> it keeps its speed, whatever the episode's.</summary>
    public Audio? Play(string soundName, bool loop, bool changePitch) => Start(Named(soundName), loop, changePitch);

    /// <summary>Plays a sound after a delay in seconds of the episode's time.</summary>
    public async Task<Audio?> Play(string soundName, bool loop, float delay)
    {
        if (Named(soundName) is not { } clip)
            return null;
        await Wait.Seconds(delay / _timeScale, Alive);
        return Play(clip, loop);
    }

    /// <summary>Stops a sound after a delay in seconds of the episode's time.</summary>
    public async Task Stop(string soundName, float delay)
    {
        if (!_audios.ContainsKey(soundName))
            return;
        await Wait.Seconds(delay / _timeScale, Alive);
        _audios.GetValueOrDefault(soundName)?.Stop(false);
    }

    /// <summary>Fades a sound out. One that somebody else has asked for as well goes on, unless it is forced.</summary>
    public static Task StopFaded(Audio audio, bool force) =>
        audio.UsedCount == 1 || (force && audio.UsedCount > 1) ? FadeOut(audio, StopFade) : Task.CompletedTask;

    public void StopSoundsFaded()
    {
        // The sounds stay in the list, so that those that begin meanwhile are not forgotten, and StopSounds still reaches them all.
        foreach (var audio in _audios.Values)
            StopFaded(audio, force: false).Forget();
    }

    public void StopSounds()
    {
        foreach (var audio in _audios.Values)
            audio.Stop(false);
        _audios.Clear();
    }

    public void PlayMusic() => PlayMusic(_music, loop: true);
    public void PlayMusic(string soundName) => PlayMusic(Named(soundName), loop: true);

    public void PlayMusic(SoundClip? sound, bool loop)
    {
        _isPlayingMusic |= sound != null;
        sound.PlayMusic(loop);
    }

    public void PlayAmbient() => PlayAmbient(_ambient);
    public void PlayAmbient(string soundName) => PlayAmbient(Named(soundName));

    public void PlayAmbient(SoundClip? sound)
    {
        _isPlayingAmbient |= sound != null;
        sound.PlayAmbient();
    }

    public void StopMusic()
    {
        if (_isPlayingMusic)
            SoundManager.StopMusic();
        _isPlayingMusic = false;
    }

    public void StopAmbient()
    {
        if (_isPlayingAmbient)
            SoundManager.StopAmbient();
        _isPlayingAmbient = false;
    }

    /// <summary>Plays a music in place of the present one. <see cref="RestoreMusic"/> brings back only a music that is playing now.</summary>
    public void InterruptMusic(SoundClip? music, bool loop)
    {
        if (music == null)
            return;
        _isRestoreMusicRequired = _isPlayingMusic;
        PlayMusic(music, loop);
    }

    public void RestoreMusic()
    {
        if (!_isRestoreMusicRequired)
            return;
        _isRestoreMusicRequired = false;
        PlayMusic();
        SoundManager.SetMusicVolume(Channels.GlobalMusicVolume);
    }

    public void Transition(int index)
    {
        PlaySound(StageSounds(index)?.Transition);
        ApplyInterruptionSounds(index, EpisodeStage.Transition);
    }

    public void Intro(int index)
    {
        PlaySound(StageSounds(index)?.Intro);
        ApplyInterruptionSounds(index, EpisodeStage.Intro);
        StageSounds(index)?.Prepare();
        if (StageSounds(index + 1) is { } next)
            next.Prepare();
        else
            Lumora.Sounds.Music.results_theme?.Prepare();
    }

    public void Loop(int index)
    {
        if (Play(StageSounds(index)?.Loop, loop: true) is not { AudioSource: var source })
            return;
        source.Volume = 0;
        source.FadeTo(Channels.GlobalSoundsVolume, LoopFade);
        ApplyInterruptionSounds(index, EpisodeStage.Loop);
    }

    public void ActionL(int index) => Answer(index, EpisodeStage.ActionL, StageSounds(index)?.ActionMusicL, StageSounds(index)?.ActionL);
    public void ActionR(int index) => Answer(index, EpisodeStage.ActionR, StageSounds(index)?.ActionMusicR, StageSounds(index)?.ActionR);
    public void ActionAD(int index) => Answer(index, EpisodeStage.ActionAD, StageSounds(index)?.ActionMusicAD, StageSounds(index)?.ActionAD);

    public void StopLoop(int index)
    {
        if (StageSounds(index)?.Loop is { } loop && _audios.Remove(loop.Name, out var audio) && audio.UsedCount > 0)
            FadeOut(audio, LoopFade).Forget();
    }

    public void ApplyInterruptionSounds(int index, EpisodeStage stage)
    {
        if (StageSounds(index)?.InterruptionOf(stage) is not { } interruption)
            return;
        DelayedCall.Run(this, interruption.Delay, () =>
        {
            InterruptMusic(interruption.Music, loop: true);
            PlayAmbient(interruption.Ambient);
        });
        if (!interruption.StopMusic)
            return;
        _isRestoreMusicRequired = true;
        StopMusic();
    }

    /// <summary>
    /// Fades a sound out and stops it, even when the fade is cut short, for example by the sound switch. A loop would never end otherwise.
    /// </summary>
    private static async Task FadeOut(Audio audio, float seconds)
    {
        audio.AudioSource.KillTweens();
        if (audio.UsedCount > 0)
            await audio.AudioSource.FadeTo(0, seconds).Ended(Game.Running);
        // The sound switch goes through the list of sounds, which must not change inside of that.
        await Wait.EndOfFrame(Game.Running);
        audio.Stop(false);
    }

    private void Answer(int index, EpisodeStage stage, SoundClip? music, SoundClip? sound)
    {
        StopLoop(index);
        InterruptMusic(music, loop: false);
        ApplyInterruptionSounds(index, stage);
        PlaySound(sound);
    }

    private Audio? Start(SoundClip? clip, bool loop, bool changePitch)
    {
        if (clip.PlaySound(loop) is not { } audio)
            return null;
        if (changePitch)
            audio.AudioSource.Group = PitchShifterGroup;
        // A loop of the same name is stopped first, because nobody could stop it once its place is taken.
        if (_audios.GetValueOrDefault(clip!.Name) is { UsedCount: > 0, AudioSource.Loop: true } before)
            before.Stop(false);
        return _audios[clip.Name] = audio;
    }

    private SoundClip? Named(string soundName)
    {
        var clip = Find(soundName);
        if (clip == null && _missed.Add(soundName))
            Log.Error($"Sound [{soundName}] not found!", this);
        return clip;
    }
}
