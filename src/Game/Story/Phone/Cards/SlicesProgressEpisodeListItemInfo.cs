namespace Lumora.Story;

/// <summary>A bar with one field for each slice of a story, filled as far as the slices are completed.</summary>
public sealed class SlicesProgressEpisodeListItemInfo : BaseEpisodeListItemInfo
{
    [Stored] private Image _progressImage = null!;
    /// <summary>The line between two fields. It is inactive, and the bar gets copies of it.</summary>
    [Stored] private Image _progressSeparator = null!;

    private readonly List<SceneObject> _progressSeparators = [];

    public override void Init(EpisodeConfig episode)
    {
        var count = episode.SlicesCount;
        _progressImage.FillAmount = (float)episode.CompletedSliceCount / count;
        _progressSeparators.ForEach(static separator => separator.Destroy());
        _progressSeparators.Clear();
        for (var i = 1; i < count; i++)
        {
            var separator = _progressSeparator.Object.Copy(_progressImage.Object);
            separator.Transform.LocalPosition = new(_progressImage.Size.X * ((float)i / count - 0.5f), 0, _progressSeparator.Transform.LocalPosition.Z);
            separator.SetActive(true);
            _progressSeparators.Add(separator);
        }
    }
}
