namespace Lumora.Story;

/// <summary>Another music or ambience for one part of a stage.</summary>
public sealed class InterruptionSounds
{
    public EpisodeStage Stage;
    /// <summary>At once; the new ones follow after the delay, in seconds of the game's time.</summary>
    public bool StopMusic;
    public float Delay;
    public SoundClip? Music, Ambient;
}
