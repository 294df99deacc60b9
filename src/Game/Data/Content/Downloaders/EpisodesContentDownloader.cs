using Lumora.Meta;
using Lumora.Story;
using Velmoran.AssetManagement;

namespace Lumora.Data;

/// <summary>Downloads the next episodes and the chats between them. In the default flow it does so for each person, and in the others for the
/// missions. It knows only stories that some person lists.</summary>
public sealed class EpisodesContentDownloader : ContentDownloader
{
    private static readonly Dictionary<EpisodeConfig, List<ResourceLocation>> LocationsByEpisode = [];

    private readonly int _bufferLength = ConstantsConfig.Instance.DownloaderSettings.EpisodesBufferLength;

    /// <summary>Raised when the last missing file of a story has been downloaded. It is not raised for a story that was complete already.</summary>
    public static event Action<EpisodeConfig>? EpisodeDownloaded;
    /// <summary>Raised when the files of all stories have been looked up. A story that has not been looked up yet counts as not downloaded.</summary>
    public static event Action? Initialized;

    private static IEnumerable<EpisodeConfig> MissionStories => MissionsConfig.Episodes.Select(EpisodeStorage.FindConfig).OfType<EpisodeConfig>();

    public static async Task<bool> IsDownloaded(EpisodeConfig? config) =>
        config != null && LocationsByEpisode.TryGetValue(config, out var locations) && await Downloads.IsDownloaded(locations);

    public static Task<bool> IsDownloaded(string episodeId) => IsDownloaded(EpisodeStorage.FindConfig(episodeId));

    public override void Init() => Begin().Forget();

    public void Add(string episodeId) => Add(EpisodeStorage.FindConfig(episodeId));

    /// <summary>Returns how many bytes of a story are still to be downloaded.</summary>
    public async Task<long> GetSize(EpisodeConfig config) => await Downloads.GetDownloadSizeAsync(await LocationsOf(config));

    private static void Add(EpisodeConfig? config)
    {
        if (config != null)
            LocationsByEpisode.GetValueOrDefault(config)?.ForEach(Add);
    }

    private async Task Begin()
    {
        // Looking up takes no frame of its own, so the loop waits for one now and then to keep the loading page moving.
        await Wait.NextFrame(Game.Running);
        foreach (var person in EpisodeStorage.PersonDatas)
        {
            foreach (var story in person.Episodes)
                await Fetch(story);
            if (ConstantsConfig.IsDefaultFlow && person.Person.IsUnlocked())
                SelectUnfinished(person.Episodes);
            await Wait.NextFrame(Game.Running);
        }
        if (ConstantsConfig.IsDefaultFlow)
            PersonManager.PersonUnlocked += person => SelectUnfinished(StoriesOf(person));
        else
            SelectUnfinished(MissionStories);
        EpisodeConfig.StaticComplete += SelectAfter;
        EpisodeConfig.StaticUnloaded += RemoveIfFinished;
        DownloadCompleted += location => Announce(location).Forget();
        Initialized.Raise();
    }

    private static async Task Fetch(EpisodeConfig story)
    {
        try
        {
            LocationsByEpisode[story] = await LocationsOf(story);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Error($"[EpisodesContentDownloader] {story.Id} cannot be looked up: {e.Message}");
        }
    }

    private static async Task<List<ResourceLocation>> LocationsOf(EpisodeConfig story)
    {
        AssetKey splash = story.SplashId is { Length: > 0 } id ? SplashSpritesStorage.GetSplashAddress(id) : null;
        var own = await ((AssetKey[])[story.SceneReference, splash, .. story.DataReferences.Select(AssetKey.From)]).GetResourceLocations();
        return [.. own.OfType<ResourceLocation>(), .. await story.GetSkinsResourceLocations()];
    }

    private static List<EpisodeConfig> StoriesOf(Person person) => person.Config()?.Episodes ?? [];

    private void SelectUnfinished(IEnumerable<EpisodeConfig> stories) => Select(stories.Where(static story => !story.IsFinishedOnce));

    // Stories that were finished before count too, because a player who repeats one may go on to the next. If an update has put this story in before
    // finished ones, the next unfinished one lies behind them.
    private void SelectAfter(EpisodeConfig finished)
    {
        var next = (ConstantsConfig.IsDefaultFlow ? StoriesOf(finished.Person) : MissionStories).SkipWhile(story => story != finished).Skip(1).ToArray();
        Select(next);
        SelectUnfinished(next);
    }

    private void Select(IEnumerable<EpisodeConfig> stories)
    {
        var left = _bufferLength;
        foreach (var story in stories.TakeWhile(_ => left > 0))
        {
            Add(story);
            left -= story.IsEpisode ? 1 : 0;
        }
    }

    // Splash picture, skins and icons stay on the device, because the phone and the wardrobe still show them.
    private static void RemoveIfFinished(EpisodeConfig story)
    {
        if (!story.IsFinishedOnce)
            return;
        foreach (var reference in story.DataReferences.Prepend(story.SceneReference))
            Remove(reference);
    }

    private static async Task Announce(ResourceLocation location)
    {
        foreach (var (story, _) in LocationsByEpisode.Where(entry => entry.Value.Contains(location)).ToArray())
            if (await IsDownloaded(story))
                EpisodeDownloaded.Raise(story);
    }
}
