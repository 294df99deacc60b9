namespace Lumora.MiniGames;

/// <summary>A thing in Nola's hair.</summary>
public sealed class HairTrashView : BaseTrashView
{
    [Stored] private SoundClip? _voice;
    /// <summary>The part of the thing that sticks out of the bucket afterwards. Null if nothing does.</summary>
    [Stored] private SceneObject? _remains;

    public SoundClip? Voice => _voice;
    public SceneObject? Remains => _remains;
}
