namespace Lumora.Story;

/// <summary>The settings of one person of the story: name, face, colour and the level that opens the contact.</summary>
public sealed class PersonConfig : SettingsAsset
{
    /// <summary>The rank of the rows for unknown persons, with which the contact list ends.</summary>
    private const long Nobody = long.MaxValue;
    /// <summary>The rank in the contact list of persons whom the player has yet to meet.</summary>
    private const long Locked = Nobody - 1;
    /// <summary>The rank in the contact list of persons who have told all their stories.</summary>
    private const long Finished = Nobody - 2;
    // Each of these steps outweighs all smaller ones that can be added to a rank.
    private const long AboveLevel = long.MaxValue / 2, PerStar = 100_000_000, OnlyAChat = 10_000_000;

    [Stored] private Person _person;
    [Stored] private string _name = "";
    [Stored] private Sprite? _avatar;
    [Stored] private Sprite? _notificationAvatar;
    [Stored] private ProgressionLock? _progressionLock;
    /// <summary>The person's figure. It ships with the program, and is read when it is first shown.</summary>
    [Stored] private AssetReference _skeletonData = new();
    [Stored] private Color _messageColor = new(0.5f, 0.5f, 0.5f, 1);

    public Person Person => _person;
    public string NameKey => _name;
    public Sprite? Avatar => _avatar;
    public Sprite? NotificationAvatar => _notificationAvatar;
    public ProgressionLock? ProgressionLock => _progressionLock;
    public SkeletonData? SkeletonData => _skeletonData.IsValid ? Resources.Load<SkeletonData>(_skeletonData.Id) : null;
    public Color ChatMessageColor => _messageColor;

    /// <summary>The person's stories, in the order of the catalogue.</summary>
    public List<EpisodeConfig> Episodes => EpisodeStorage.FindConfigs(PersonEpisodesConfig.GetEpisodes(_person));
    public bool IsCompleted => Episodes.TrueForAll(static episode => episode.IsFinishedOnce);

    /// <summary>The person's rank in the contact list, which begins with the smallest.</summary>
    public long SortingOrder { get; private set; }

    public void RecalculateSortingOrder() => SortingOrder = GetSortingOrder();

    public long GetSortingOrder()
    {
        if (_person == Person.Unknown)
            return Nobody;
        if (!_person.IsUnlocked())
            return Locked;
        if (_person.FindNextStory() is not { } next)
            return Finished;
        if (!next.IsLevelReached)
            return AboveLevel + next.RequiredLevel;
        return (next.IsPurchased ? 0 : next.LastSliceRequiredStars * PerStar) + (next.IsEpisode ? CheapestOutfit(next) : OnlyAChat);
    }

    private static int CheapestOutfit(EpisodeConfig episode) =>
        episode.ChoiceSuitSkinDataset.Where(static set => !set.IsEpisodeAd && !set.IsEpisodeFree).Min(static set => (int?)set.EpisodePrice) ?? 0;
}
