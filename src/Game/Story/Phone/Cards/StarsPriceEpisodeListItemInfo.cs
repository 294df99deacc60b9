namespace Lumora.Story;

/// <summary>The stars that the story's next slice costs.</summary>
public sealed class StarsPriceEpisodeListItemInfo : BaseEpisodeListItemInfo
{
    [Stored] private Text _labelPrice = null!;

    public override void Init(EpisodeConfig episode) => _labelPrice.Value = $"{episode.LastSliceRequiredStars}";
}
