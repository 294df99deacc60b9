namespace Lumora.Story;

/// <summary>The script of the storm on the roof. Nola puts on a rain cape, and in the end wraps a wet raccoon in it.</summary>
public sealed class EpisodeScene_14_1 : SceneInCostume
{
    protected override string On => "clothes";
    protected override string Off => "clothes_back";

    protected override bool IsWornAt(int stage) => stage > 1;
}
