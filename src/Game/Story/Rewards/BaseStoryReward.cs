namespace Lumora.Story;

/// <summary>Something earned in a story. It is gathered in <see cref="LevelRewards"/> and granted when the run ends.</summary>
public abstract class BaseStoryReward
{
    /// <summary>Whether the reward is kept when the story falls back to its checkpoint.</summary>
    public virtual bool KeepOnRestart => false;
    /// <summary>Whether the reward is kept when the player leaves the story.</summary>
    public virtual bool KeepOnExit => false;

    /// <summary>Grants the reward.</summary>
    /// <param name="isStoryCompleted">Whether the story is completed with all its slices.</param>
    public abstract void ApplyReward(bool isStoryCompleted);

    private protected static string Listed<T>(IEnumerable<T> things) => string.Concat(things.Select(static thing => $"{thing} "));
}
