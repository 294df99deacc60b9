namespace Lumora.Story;

/// <summary>What a scene event does with particles or a trail.</summary>
public enum VfxAction
{
    Play = 1,
    /// <summary>Starts nothing new, and lets what is there fade by itself.</summary>
    Stop = 2,
    StopAndClear = 3,
}
