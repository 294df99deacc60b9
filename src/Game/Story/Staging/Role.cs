namespace Lumora.Story;

/// <summary>Somebody or something in a staging: a figure, a picture or a piece of the set.</summary>
public sealed class Role(string name)
{
    public string Name => name;
    /// <summary>With a clip for each shot, and one for the rest after it.</summary>
    public SkeletonData? Skeleton { get; set; }
    public Sprite? Picture { get; init; }
    /// <summary>The path of an object that the scene has already. Its places count from where it stands.</summary>
    public string? Piece { get; init; }
    /// <summary>What "scale 1" means.</summary>
    public float Size { get; init; } = 1;
    /// <summary>It is there for one shot only.</summary>
    public bool IsExtra { get; init; }
}
