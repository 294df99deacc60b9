namespace Lumora.MiniGames;

/// <summary>Something in the heroine's hair.</summary>
public sealed class HairTrashView : BaseTrashView
{
    [Stored] private SoundClip? _voice;
    /// <summary>What one still sees of it in the bucket.</summary>
    [Stored] private SceneObject? _remains;

    public SoundClip? Voice => _voice;
    public SceneObject? Remains => _remains;
}
