namespace Lumora.Story;

/// <summary>Somebody or something in a staging: a figure, a picture or a piece of the set.</summary>
public sealed class Role(string name)
{
    public string Name => name;
    /// <summary>The figure's skeleton, with a clip for each shot and one for the rest after it. Null for a picture or a piece of the set.</summary>
    public SkeletonData? Skeleton { get; set; }
    public Sprite? Picture { get; init; }
    /// <summary>The path of an object that the scene already has. The role's places count from where that object stands.</summary>
    public string? Piece { get; init; }
    /// <summary>The size that the order "scale 1" stands for.</summary>
    public float Size { get; init; } = 1;
    /// <summary>Whether the role exists for one shot of the staging only.</summary>
    public bool IsExtra { get; init; }
}
