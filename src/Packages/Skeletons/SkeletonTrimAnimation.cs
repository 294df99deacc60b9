using Engine;

namespace Velmoran;

/// <summary>A figure that carries trim data. It holds nothing that would change how the figure looks.</summary>
public sealed class SkeletonTrimAnimation : SkeletonAnimation
{
    [Stored] private SkeletonTrimDataAsset? _trimData;

    public SkeletonTrimDataAsset? TrimData => _trimData;

    public void ApplyData() { }
}
