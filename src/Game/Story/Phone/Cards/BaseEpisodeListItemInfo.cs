namespace Lumora.Story;

/// <summary>What lies over a card's picture and tells how far the story has come. By itself, a fixed mark.</summary>
public class BaseEpisodeListItemInfo : Component
{
    public virtual void Init(EpisodeConfig episode) { }
}
