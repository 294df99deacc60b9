namespace Lumora.Story;

/// <summary>The picture on a story's card.</summary>
public abstract class BaseEpisodeListItemContentView : Component
{
    public abstract void Init(EpisodeConfig episode, bool isUnlocked);
}
