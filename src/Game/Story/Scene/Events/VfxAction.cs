namespace Lumora.Story;

/// <summary>What a scene event does with particles or a trail.</summary>
public enum VfxAction
{
    Play = 1,
    /// <summary>What is there fades by itself.</summary>
    Stop = 2,
    StopAndClear = 3,
}
