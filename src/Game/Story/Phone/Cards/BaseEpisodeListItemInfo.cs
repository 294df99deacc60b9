namespace Lumora.Story;

/// <summary>
/// The mark on a story's card that tells how far the story has come. Subclasses show a progress or a price, and this class only a fixed picture.
/// </summary>
public class BaseEpisodeListItemInfo : Component
{
    public virtual void Init(EpisodeConfig episode) { }
}
