using Lumora.Heroine;

namespace Lumora.Scenes;

/// <summary>Shows one skin that ships separately, alone on the bare figure.</summary>
public sealed class SkeletonSkinTester : Component
{
    [Stored] private SkeletonAnimation _skeleton = null!;
    [Stored] private SeparatedSkinData _data = null!;

    public void Test()
    {
        _data.InjectSkin(_skeleton);
        _skeleton.Wear(_data.SkinName);
        _skeleton.Skeleton.SetSlotsToSetupPose();
    }
}
