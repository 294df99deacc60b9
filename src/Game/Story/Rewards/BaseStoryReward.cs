namespace Lumora.Story;

/// <summary>Something earned in a story. It is gathered in <see cref="LevelRewards"/> and granted when the run ends.</summary>
public abstract class BaseStoryReward
{
    /// <summary>When the story falls back to its checkpoint.</summary>
    public virtual bool KeepOnRestart => false;
    /// <summary>When the player leaves the story.</summary>
    public virtual bool KeepOnExit => false;

    /// <param name="isStoryCompleted">With all its slices.</param>
    public abstract void ApplyReward(bool isStoryCompleted);

    private protected static string Listed<T>(IEnumerable<T> things) => string.Concat(things.Select(static thing => $"{thing} "));
}
