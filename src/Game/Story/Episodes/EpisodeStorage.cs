namespace Lumora.Story;

/// <summary>The catalogue of persons and stories. It ships with the program, while the files that a story plays may be downloaded.</summary>
public sealed class EpisodeStorage : SingletonConfigAsset<EpisodeStorage>
{
    [Stored] private List<PersonConfig> _personDatas = [];
    [Stored] private List<EpisodeConfig> _episodeList = [];
    [Stored] private List<EpisodeConfig> _additionalStories = [];
    [Stored] private EpisodeConfig? _introCartoonStory1, _introCartoonStory2;
    [Stored] private EpisodeConfig? _episode_0_2, _episode_0_1, _episode_0_1_1, _episode_0_1_2;
    [Stored] private EpisodeConfig _defaultEpisode = null!;

    public static IReadOnlyList<PersonConfig> PersonDatas => Instance._personDatas;
    /// <summary>The episodes and chats, in the order in which each person tells them.</summary>
    public static IReadOnlyList<EpisodeConfig> EpisodeList => Instance._episodeList;
    /// <summary>The stories that are in no person's list.</summary>
    public static IReadOnlyList<EpisodeConfig> AdditionalStories => Instance._additionalStories;

    public static EpisodeConfig? IntroCartoonStory1 => Instance._introCartoonStory1;
    public static EpisodeConfig? IntroCartoonStory2 => Instance._introCartoonStory2;
    public static EpisodeConfig? Episode_0_2 => Instance._episode_0_2;
    public static EpisodeConfig? Episode_0_1 => Instance._episode_0_1;
    public static EpisodeConfig? Episode_0_1_1 => Instance._episode_0_1_1;
    public static EpisodeConfig? Episode_0_1_2 => Instance._episode_0_1_2;
    /// <summary>The story whose card fills a short list on the phone.</summary>
    public static EpisodeConfig DefaultEpisode => Instance._defaultEpisode;

    /// <summary>Finds stories by their ids, in the order of the catalogue. Unknown ids are left out.</summary>
    public static List<EpisodeConfig> FindConfigs(List<string> episodes) => Instance._episodeList.FindAll(config => episodes.Contains(config.Id));
    public static EpisodeConfig? FindConfig(string? episode) => Instance._episodeList.Find(config => config.Id == episode);
}
