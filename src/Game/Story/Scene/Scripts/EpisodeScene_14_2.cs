namespace Lumora.Story;

/// <summary>
/// The script of the morning after the storm. Nola shares her rain cape, which then goes from hand to hand along the line of helpers.
/// </summary>
public sealed class EpisodeScene_14_2 : SceneInCostume
{
    protected override string On => "clothes";
    protected override string Off => "clothes_return";

    protected override bool IsWornAt(int stage) => stage == 2;
}
