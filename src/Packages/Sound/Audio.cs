using Engine;

namespace Velmoran;

/// <summary>
/// One sound effect that plays. When the last caller who asked for it has stopped it, its source is used for other effects, over which this object
/// has no power.
/// </summary>
public sealed class Audio
{
    private Routine? _delayedCall;
    private Action? _complete;

    public Audio(SoundSource source)
    {
        AudioSource = source;
        AudioSource.Volume = SoundManager.GlobalSoundsVolume;
    }

    public SoundSource AudioSource { get; }
    /// <summary>How many callers hold this sound.</summary>
    public int UsedCount { get; set; }
    public bool Paused { get; private set; }
    public bool Playing => UsedCount > 0 && AudioSource.IsPlaying;

    public void SetClip(SoundClip clip, bool loop)
    {
        (AudioSource.Loop, AudioSource.Clip) = (loop, clip);
        UsedCount = 0;
    }

    /// <param name="complete">Called when a sound that does not loop has ended by itself.</param>
    public void Play(Action? complete)
    {
        _complete = complete;
        AudioSource.Play();
        ScheduleEnd();
    }

    public void Pause()
    {
        // A sound that has just ended is released in this frame, so there is nothing left to resume.
        if (!Playing)
            return;
        AudioSource.Pause();
        Paused = true;
        DelayedCall.Stop(_delayedCall);
    }

    public void Resume()
    {
        if (!Paused)
            return;
        AudioSource.Unpause();
        Paused = false;
        ScheduleEnd();
    }

    /// <param name="force">Whether the sound stops even when others still hold it.</param>
    public void Stop(bool force)
    {
        UsedCount = force ? Math.Min(UsedCount - 1, 0) : UsedCount - 1;
        if (UsedCount == 0)
            SoundManager.ReleaseAudio(this);
    }

    /// <summary>Resets the source, so that nothing of this sound reaches the next one.</summary>
    public void OnRelease()
    {
        DelayedCall.Stop(_delayedCall);
        AudioSource.KillTweens();
        (AudioSource.Volume, AudioSource.Pitch, AudioSource.Group, AudioSource.StepsBack) = (1, 1, null, false);
        (UsedCount, Paused) = (0, false);
    }

    private void ScheduleEnd()
    {
        DelayedCall.Stop(_delayedCall);
        if (AudioSource.Loop)
            return;
        _delayedCall = DelayedCall.Run(AudioSource.Clip!.Length - AudioSource.Position, () =>
        {
            // Stops for all who asked for it, or a sound that was asked for twice would keep its source for ever.
            var complete = _complete;
            Stop(true);
            complete?.Invoke();
        });
    }
}
