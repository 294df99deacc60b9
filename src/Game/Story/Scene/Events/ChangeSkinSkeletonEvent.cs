using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>Dresses Nola's figure in one of the sets that the episode grants, at an event of its clips. The current look stays what it was.</summary>
[Needs(typeof(NolaStageAnimation))]
public sealed class ChangeSkinSkeletonEvent : BaseSkeletonEvent
{
    [Stored] private EpisodeConfig _config = null!;
    [Stored] private int _skinIndex;
    [Stored] private bool _useVfx;

    private NolaStageAnimation Nola => field ??= Get<NolaStageAnimation>()!;

    protected override void OnEvent()
    {
        if (_config.SkinDataset.ElementAtOrDefault(_skinIndex) is not { } set)
        {
            Log.Error($"Wrong skin index [{_skinIndex}]", this);
            return;
        }
        var look = SkinModificationBuilder.Current.Copy();
        set.ApplyTo(look);
        Nola.NolaView.VfxView.ChangeSkinVfx(_useVfx, _useVfx, _useVfx, useHeadVfxWithSmiles: false, resetBodyVfx: false);
        look.ApplyTo(Skeleton).Forget();
    }
}
