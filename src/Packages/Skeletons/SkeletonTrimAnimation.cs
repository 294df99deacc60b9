using Engine;

namespace Velmoran;

/// <summary>A figure that carries trim data. There is nothing in the data to apply yet.</summary>
public sealed class SkeletonTrimAnimation : SkeletonAnimation
{
    [Stored] private SkeletonTrimDataAsset? _trimData;

    public SkeletonTrimDataAsset? TrimData => _trimData;

    public void ApplyData() { }
}
