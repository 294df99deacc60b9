using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>Gives Nola's figure her own look back, at an event of its clips.</summary>
[Needs(typeof(NolaStageAnimation))]
public sealed class ResetSkinSkeletonEvent : BaseSkeletonEvent
{
    [Stored] private bool _useVfx;

    private NolaStageAnimation Nola => field ??= Get<NolaStageAnimation>()!;

    protected override void OnEvent() =>
        Nola.NolaView.SetSkin(SkinModificationBuilder.Current, useHeadVfx: _useVfx, useBodyVfx: _useVfx, useClothVfx: _useVfx).Forget();
}
