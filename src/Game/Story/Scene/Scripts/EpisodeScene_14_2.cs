namespace Lumora.Story;

/// <summary>The morning after: she shares her rain cape, which then goes down the line of helpers from hand to hand.</summary>
public sealed class EpisodeScene_14_2 : SceneInCostume
{
    protected override string On => "clothes";
    protected override string Off => "clothes_return";

    protected override bool IsWornAt(int stage) => stage == 2;
}
