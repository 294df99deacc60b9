using Player = Velmoran.SoundManager;

namespace Lumora;

/// <summary>Plays all sounds of the game. A missing clip is ignored. While sound or music is switched off, it plays on silently, and fades in again
/// when it is switched on.</summary>
public static class SoundManager
{
    private static Tween? _listenerFade;

    /// <summary>Begins to follow the window's focus. It is called right after the first scene has loaded.</summary>
    public static void Init()
    {
        MainThreadHelper.ApplicationFocusChanged += OnApplicationFocusChanged;
        // Preparing the click sound initialises everything that the first tap needs.
        if (Sounds.Click.click is { } click)
            click.Prepare();
    }

    /// <param name="complete">Runs when the sound has ended by itself.</param>
    /// <returns>The sound, or null if the clip is missing.</returns>
    public static Audio? PlaySound(this SoundClip? clip, bool loop = false, Action? complete = null) =>
        clip == null ? null : Player.PlaySound(clip, loop, complete);

    public static void PlayMusic(this SoundClip? clip, bool loop = true, float fadeIn = 1, float currentMusicFadeOut = 1,
        BlendType blendType = BlendType.Crossfade, Action? complete = null)
    {
        if (clip != null)
            Player.PlayMusic(clip, loop, fadeIn, currentMusicFadeOut, blendType, complete);
    }

    public static void PlayAmbient(this SoundClip? clip, bool loop = true, float fadeIn = 1, float currentMusicFadeOut = 1,
        BlendType blendType = BlendType.Crossfade, Action? complete = null)
    {
        if (clip != null)
            Player.PlayAmbient(clip, loop, fadeIn, currentMusicFadeOut, blendType, complete);
    }

    public static void StopMusic(float fadeOut = 1) => Player.StopMusic(fadeOut);
    public static void StopAmbient(float fadeOut = 1) => Player.StopAmbient(fadeOut);
    public static void StopAllSounds() => Player.StopAllSounds();
    public static void PauseAll() => Player.PauseAll();
    public static void ResumeAll() => Player.ResumeAll();
    public static void ReleaseAudio(Audio audio) => Player.ReleaseAudio(audio);

    public static void SetSoundVolume(float volume, float fade = 1) => Player.SetSoundVolume(volume, fade);
    public static void SetMusicVolume(float volume, float fade = 1) => Player.SetMusicVolume(volume, fade);

    /// <summary>Switches sounds on or off, as the player's settings say.</summary>
    public static void SetSound(bool isEnabled) => SetSoundVolume(isEnabled ? 1 : 0);
    public static void SetMusic(bool isEnabled) => SetMusicVolume(isEnabled ? 1 : 0);

    public static void OnApplicationFocusChanged(bool isFocused)
    {
        _listenerFade?.Kill();
        _listenerFade = Tween.Float(static () => Engine.Sounds.ListenerVolume, static v => Engine.Sounds.ListenerVolume = v, isFocused ? 1 : 0, 1);
    }
}
