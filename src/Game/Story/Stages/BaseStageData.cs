namespace Lumora.Story;

/// <summary>The settings of one stage of a story, in a file that names the class with "$type".</summary>
public abstract class BaseStageData : SettingsAsset
{
    /// <summary>
    /// Adds the stages that play these settings, each through <see cref="EpisodeConfig.AddStage"/> or <see cref="EpisodeConfig.AddSceneStage"/>.
    /// </summary>
    public abstract void AddStages(EpisodeConfig episode);

    /// <summary>Loads what the story cannot be played without. When this fails, the story's loading fails.</summary>
    public virtual Task Load() => Task.CompletedTask;
    public virtual void Unload() { }

    /// <summary>Reads over several frames what <see cref="Load"/> would take long over, while something else is on the screen.</summary>
    public virtual Task ReadAhead() => Task.CompletedTask;
}
