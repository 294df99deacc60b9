using Engine;

namespace Velmoran;

/// <summary>Plays music or ambience on two sources, so that one track can fade out while the next fades in.</summary>
/// <param name="goesOn">Whether a track that loops goes on where it stopped. Otherwise each begins anew.</param>
internal sealed class MusicChannel(bool goesOn)
{
    private const float AtOnce = 0.01f;

    private int _current = 1;
    private Tween? _fade, _crossFadeOut;

    // False while the track is stopped, and while the next one waits for the old one's end.
    private bool _isHeard;

    public List<SoundSource> Sources { get; } = [];

    private SoundSource Current => Sources[_current];
    private SoundSource Previous => Sources[1 - _current];

    public bool IsPlaying(SoundClip? clip) => clip != null && Sources.Count > 0 && Current.Clip == clip && Current.IsPlaying;

    public void Change(SoundClip clip, bool loop, float fadeIn, float fadeOut, BlendType blendType, Action? complete)
    {
        NotePlace();
        _current = 1 - _current;
        _fade?.Kill();
        _isHeard = false;
        var fade = Silence(Previous, fadeOut);
        if (fade is null || blendType == BlendType.Crossfade)
        {
            _crossFadeOut = fade;
            Start(clip, loop, fadeIn, complete);
        }
        else
            _fade = fade.OnCompleted(() => Start(clip, loop, fadeIn, complete));
    }

    public void Start(SoundClip clip, bool loop, float fadeIn, Action? complete)
    {
        if (Sources.Count == 0)
            return;
        Current.Stop();
        (Current.Loop, Current.Clip) = (loop, clip);
        Current.PlayFrom(loop && goesOn ? clip.StoppedAt : 0);
        FadeIn(fadeIn, complete);
    }

    /// <summary>Fades the current track to the music's volume.</summary>
    public void FadeIn(float seconds, Action? complete)
    {
        _isHeard = true;
        _fade?.Kill();
        _fade = Fade(Current, SoundManager.GlobalMusicVolume, seconds);
        if (complete is not null)
            _fade?.OnCompleted(complete);
    }

    /// <summary>Silences the channel. After a fade the track runs on unheard, and the next request for it fades it in from there.</summary>
    public void Stop(float fadeOut)
    {
        if (Sources.Count == 0)
            return;
        NotePlace();
        _fade?.Kill();
        _isHeard = false;
        if (fadeOut <= AtOnce)
            fadeOut = 0;
        // The previous track may still be fading out. If a change waits for its end, it is the only one to hear.
        _crossFadeOut = Silence(Previous, fadeOut);
        if (fadeOut > 0)
            _fade = Fade(Current, 0, fadeOut);
        else
            Silence(Current, 0);
    }

    public void Pause()
    {
        _fade?.Pause();
        _crossFadeOut?.Pause();
        foreach (var source in Sources)
            source.Pause();
    }

    public void Resume()
    {
        _fade?.Resume();
        _crossFadeOut?.Resume();
        foreach (var source in Sources)
            source.Unpause();
    }

    /// <summary>Changes the volume of what is heard. Stopped music stays silent until it is played again.</summary>
    public void SetVolume(float volume, float seconds)
    {
        var isHeard = _isHeard;
        // A change that waits for the end of the old track happens now, already at the new volume.
        _fade?.Kill(complete: true);
        if (isHeard)
            Fade(Current, volume, seconds);
    }

    // Notes where a looping track stops, before it fades, so that nothing of the tune is lost. What ran on unheard does not count.
    private void NotePlace()
    {
        if (_isHeard && Current is { Loop: true, Clip: { } clip })
            clip.StoppedAt = Current.Position;
    }

    private static Tween? Silence(SoundSource source, float seconds)
    {
        if (seconds > 0 && source.IsPlaying)
            return Fade(source, 0, seconds)!.OnCompleted(source.Stop);
        Fade(source, 0, 0);
        source.Stop();
        return null;
    }

    // Starts a fade that takes over from the one that runs on this source.
    private static Tween? Fade(SoundSource source, float volume, float seconds)
    {
        source.KillTweens();
        if (seconds > 0)
            return source.FadeTo(volume, seconds);
        source.Volume = volume;
        return null;
    }
}
