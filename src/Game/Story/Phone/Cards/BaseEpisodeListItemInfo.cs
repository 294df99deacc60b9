namespace Lumora.Story;

/// <summary>The part over a card's picture that tells how far the story has come. By itself it is a fixed mark.</summary>
public class BaseEpisodeListItemInfo : Component
{
    public virtual void Init(EpisodeConfig episode) { }
}
