using Engine;

namespace Velmoran;

/// <summary>Plays effects on a pool of sources, and music and ambience on a channel each. An effect sounds only once in a frame.</summary>
public sealed class SoundManager : Component
{
    private const string NoClip = "Sound Manager: Audio clip is null, cannot play music";

    private static readonly Queue<SoundSource> FreeSources = new();
    private static readonly Dictionary<string, Audio> UsedSounds = [];
    private static readonly MusicChannel Music = new(goesOn: true), Ambient = new(goesOn: false);
    private static SoundManager? _instance;
    private static long _usedInFrame;

    /// <summary>The component that carries all sources. It lives for the whole run.</summary>
    public static SoundManager Instance
    {
        get
        {
            if (_instance != null)
                return _instance;
            var o = new SceneObject(nameof(SoundManager));
            o.KeepAcrossScenes();
            return _instance = o.Add<SoundManager>();
        }
    }

    public static float GlobalMusicVolume { get; set; } = 1;
    public static float GlobalSoundsVolume { get; set; } = 1;

    /// <summary>The effects that play or pause, in the order of their start.</summary>
    public static List<Audio> SoundsAudio { get; } = [];
    public static IReadOnlyList<SoundSource> MusicAudioSources => Music.Sources;
    public static IReadOnlyList<SoundSource> AmbientAudioSources => Ambient.Sources;

    /// <summary>Plays an effect. Whoever asks for the same one later in the frame shares the first sound, and their callback is not called.</summary>
    public static Audio? PlaySound(SoundClip? clip, bool loop, Action? complete)
    {
        if (clip == null)
        {
            Log.Error(NoClip);
            return null;
        }
        if (_usedInFrame != Clock.Frame)
            UsedSounds.Clear();
        _usedInFrame = Clock.Frame;
        if (UsedSounds.TryGetValue(clip.Name, out var used))
        {
            used.UsedCount++;
            return used;
        }

        var audio = new Audio(FreeSources.TryDequeue(out var free) ? free : Instance.Object.Add<SoundSource>());
        audio.SetClip(clip, loop);
        audio.UsedCount++;
        audio.Play(complete);
        UsedSounds.Add(clip.Name, audio);
        SoundsAudio.Add(audio);
        return audio;
    }

    public static void PlayRandomSound(params SoundClip[] clips) => PlaySound(OneOf(clips), false, null);

    /// <param name="complete">Called when the fade-in has ended, and so never without one.</param>
    public static void PlayMusic(SoundClip? clip, bool loop, float fadeIn, float currentMusicFadeOut, BlendType blendType, Action? complete)
    {
        if (Music.IsPlaying(clip))
        {
            Log.Warning($"SoundManager: Audio clip {clip!.Name} is already playing.");
            Music.FadeIn(fadeIn, complete);
        }
        else
            PlayMusic(MusicType.Regular, clip, loop, fadeIn, currentMusicFadeOut, blendType, complete);
    }

    /// <summary>
    /// Plays ambience, as <see cref="PlayMusic(SoundClip, bool, float, float, BlendType, Action)"/> plays music. A clip that plays already starts
    /// again.
    /// </summary>
    public static void PlayAmbient(SoundClip? clip, bool loop, float fadeIn, float currentMusicFadeOut, BlendType blendType, Action? complete) =>
        PlayMusic(MusicType.Ambient, clip, loop, fadeIn, currentMusicFadeOut, blendType, complete);

    public static void PlayRandomMusic(bool loop, float fadeIn, float currentMusicFadeOut, BlendType blendType, params SoundClip[] clips) =>
        PlayMusic(OneOf(clips), loop, fadeIn, currentMusicFadeOut, blendType, null);

    public static void PlayMusic(MusicType musicType, SoundClip? clip, bool loop, float fadeIn, float currentMusicFadeOut, BlendType blendType, Action? complete)
    {
        if (clip == null)
        {
            Log.Error(NoClip);
            return;
        }
        var channel = Channel(musicType);
        while (channel.Sources.Count < 2)
        {
            var source = Instance.Object.Add<SoundSource>();
            (source.Volume, source.StepsBack) = (0, musicType == MusicType.Regular);
            channel.Sources.Add(source);
        }
        channel.Change(clip, loop, fadeIn, currentMusicFadeOut, blendType, complete);
    }

    /// <summary>Starts a track on the channel's current source, whatever plays there.</summary>
    public static void PlayMusicInstantly(MusicType musicType, SoundClip clip, bool loop, float fadeIn, Action? complete) =>
        Channel(musicType).Start(clip, loop, fadeIn, complete);

    public static void StopMusic(float fadeOut) => StopMusic(MusicType.Regular, fadeOut);
    public static void StopAmbient(float fadeOut) => StopMusic(MusicType.Ambient, fadeOut);
    public static void StopMusic(MusicType musicType, float fadeOut) => Channel(musicType).Stop(fadeOut);

    public static void StopAllSounds()
    {
        while (SoundsAudio.Count > 0)
            SoundsAudio[0].Stop(true);
    }

    public static void PauseAll()
    {
        Music.Pause();
        Ambient.Pause();
        foreach (var audio in SoundsAudio)
            audio.Pause();
    }

    public static void ResumeAll()
    {
        Music.Resume();
        Ambient.Resume();
        foreach (var audio in SoundsAudio)
            audio.Resume();
    }

    public static void SetSoundVolume(float volume, float fade)
    {
        GlobalSoundsVolume = volume;
        foreach (var audio in SoundsAudio)
        {
            audio.AudioSource.KillTweens();
            audio.AudioSource.FadeTo(volume, fade);
        }
    }

    public static void SetMusicVolume(float volume, float fade)
    {
        GlobalMusicVolume = volume;
        Ambient.SetVolume(volume, fade);
        Music.SetVolume(volume, fade);
    }

    /// <summary>Ends the sound and frees its source, whoever else holds it.</summary>
    public static void ReleaseAudio(Audio audio)
    {
        if (!SoundsAudio.Remove(audio))
            return;
        audio.AudioSource.Stop();
        UsedSounds.Remove(audio.AudioSource.Clip!.Name);
        audio.OnRelease();
        FreeSources.Enqueue(audio.AudioSource);
    }

    private static MusicChannel Channel(MusicType musicType) => musicType == MusicType.Ambient ? Ambient : Music;

    private static SoundClip? OneOf(SoundClip[] clips) => clips.Length == 0 ? null : clips[Chance.Range(0, clips.Length)];
}
