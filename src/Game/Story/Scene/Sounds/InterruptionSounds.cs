namespace Lumora.Story;

/// <summary>Another music or ambience for one part of a stage.</summary>
public sealed class InterruptionSounds
{
    public EpisodeStage Stage;
    /// <summary>Whether the present music stops at once, before the new sounds begin.</summary>
    public bool StopMusic;
    /// <summary>The seconds of the game's time until the new sounds begin.</summary>
    public float Delay;
    public SoundClip? Music, Ambient;
}
