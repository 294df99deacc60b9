namespace Lumora.Story;

/// <summary>What a story's author writes down for one stage. Its file says its class with "$type".</summary>
public abstract class BaseStageData : SettingsAsset
{
    /// <summary>Adds the stages that play this, each through <see cref="EpisodeConfig.AddStage"/>.</summary>
    public abstract void AddStages(EpisodeConfig episode);

    /// <summary>Brings what the story cannot be played without. A failure is one of the story's loading.</summary>
    public virtual Task Load() => Task.CompletedTask;
    public virtual void Unload() { }

    /// <summary>While something else is on the screen, so in slices: what <see cref="Load"/> would take long over.</summary>
    public virtual Task ReadAhead() => Task.CompletedTask;
}
