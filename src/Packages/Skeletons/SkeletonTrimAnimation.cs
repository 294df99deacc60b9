using Engine;

namespace Velmoran;

/// <summary>A figure that carries trim data. The data changes nothing about its looks.</summary>
public sealed class SkeletonTrimAnimation : SkeletonAnimation
{
    [Stored] private SkeletonTrimDataAsset? _trimData;

    public SkeletonTrimDataAsset? TrimData => _trimData;

    public void ApplyData() { }
}
