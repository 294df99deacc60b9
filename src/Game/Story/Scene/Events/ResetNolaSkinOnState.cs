using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>Gives Nola back the look that the player chose, after a gag has changed her figure.</summary>
[Needs(typeof(NolaStageAnimation))]
public sealed class ResetNolaSkinOnState : BaseEpisodeEvent<EpisodeExecutionState>
{
    private NolaStageAnimation Nola => field ??= Get<NolaStageAnimation>()!;

    protected override void Execute(EpisodeExecutionState entry) => Nola.NolaView.SetSkin(SkinModificationBuilder.Current).Forget();
}
