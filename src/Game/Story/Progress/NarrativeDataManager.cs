using Lumora.Data;

namespace Lumora.Story;

/// <summary>Records which stories are bought and completed, what was chosen in them, and whom the player knows.</summary>
public sealed class NarrativeDataManager : SingletonCloudSavableDataManager<NarrativeDataManager, NarrativeData>
{
    private static readonly Dictionary<string, EpisodeData> Stories = [];
    /// <summary>The records of the completed stories. Until the next start these include stories of which only a slice was completed.</summary>
    private static readonly Dictionary<string, EpisodeData> CompletedStories = [];
    private static readonly Dictionary<string, EpisodeData> PurchasedStories = [];
    private static NarrativeData? _indexed;

    /// <summary>Raised when a story or a slice of one was completed, before the save.</summary>
    public static event Action<string>? StoryCompleted;
    public static event Action<string>? StoryReCompleted;
    public static event Action? LastUnlockedPersonChanged;

    public static string StaticDataKey => Instance.NewDataKey;
    /// <summary>The person whom the chat button last announced as a new contact.</summary>
    public static Person LastUnlockedPerson => Record.LastUnlockedPerson;

    /// <summary>The number of completed slices over all stories. A story without slices in the settings counts as one.</summary>
    public static int CompletedStoryCount =>
        Record.StoryData.Sum(static data => data.IsCompleted ? EpisodeConfigs.GetConfig(data.Id)?.SliceCount ?? 1 : data.CompletedSlices.Count);

    private static NarrativeData Record
    {
        get
        {
            if (_indexed != Instance.Data)
                Init();
            return Instance.Data;
        }
    }

    /// <summary>Builds the lookups. Whoever asks for a record earlier has them built then.</summary>
    public static void Init()
    {
        var record = _indexed = Instance.Data;
        record.StoryData = [.. record.StoryData.GroupBy(static data => data.Id).Select(static same => same.MaxBy(static data => data.IsCompleted)!)];
        Stories.Clear();
        CompletedStories.Clear();
        PurchasedStories.Clear();
        foreach (var data in record.StoryData)
        {
            Stories[data.Id] = data;
            data.IsPurchased |= data.IsCompleted;
            if (data.IsCompleted)
                CompletedStories[data.Id] = data;
            if (data.IsPurchased || data.PurchasedSlices.Count > 0)
                PurchasedStories[data.Id] = data;
        }
    }

    public static new void ResetAndSave() => InstanceResetAndSave();

    public static void SetUnlockedPerson(Person person)
    {
        Record.LastUnlockedPerson = person;
        Instance.Save();
        LastUnlockedPersonChanged.Raise();
    }

    public static PersonData FindPersonData(Person person) =>
        Record.PersonProgress.TryGetValue(person, out var data) ? data : Record.PersonProgress[person] = new();

    public static bool IsPersonUnlocked(Person person) => Record.PersonProgress.GetValueOrDefault(person) is { IsUnlocked: true };

    public static void UnlockPerson(Person person)
    {
        FindPersonData(person).IsUnlocked = true;
        Instance.Save();
    }

    public static EpisodeData? StoryData(string id) => Find(Stories, id);

    /// <summary>Finds the record of a story, or makes a new one, which reaches the file with the next save.</summary>
    public static EpisodeData GetOrCreateStoryData(EpisodeConfig story) => StoryData(story.Id) ?? CreateStoryData(story);

    public static EpisodeData? FindNextEpisode() => Record.StoryData.Find(static data => !data.IsCompleted);
    public static EpisodeData? FindNextEpisode(Person person) => Record.StoryData.Find(data => data.Person == person && !data.IsCompleted);

    /// <summary>Completes the slice that is being played, and with the last one the story.</summary>
    public static void CompleteStory(EpisodeConfig story)
    {
        var data = GetOrCreateStoryData(story);
        if (data.PaidTools.Count > 0)
        {
            data.PaidTools.Clear();
            Instance.Save();
        }
        if (IsStoryCompleted(story.Id))
        {
            StoryReCompleted.Raise(story.Id);
            return;
        }

        if (story.SliceIndex != -1)
            data.CompletedSlices.Add(story.SliceIndex);
        data.IsCompleted |= story.SliceIndex == -1 || data.CompletedSlices.Count >= story.SlicesCount;
        CompletedStories[story.Id] = data;
        StoryCompleted.Raise(story.Id);
        Instance.Save();
    }

    /// <summary>Whether the whole story is completed.</summary>
    public static bool IsStoryCompleted(string id) => Find(CompletedStories, id) is { IsCompleted: true };
    /// <summary>Whether the slice that is being played, or was played last, is completed.</summary>
    public static bool IsStoryCompleted(EpisodeConfig story) => IsStoryCompleted(story, story.SliceIndex);

    public static bool IsStoryCompleted(EpisodeConfig story, int sliceIndex) =>
        IsStoryFullyCompleted(story) || GetOrCreateStoryData(story).CompletedSlices.Contains(sliceIndex);

    public static bool IsStoryFullyCompleted(EpisodeConfig story) => GetOrCreateStoryData(story).IsCompleted;
    public static int GetCompletedSliceCount(EpisodeConfig story) => GetOrCreateStoryData(story).CompletedSlices.Count;

    public static bool IsChoicesRewardCollected(string id) => Find(CompletedStories, id) is { IsChoicesRewardCollected: true };

    public static void OnChoicesRewardCollected(string id)
    {
        if (Find(CompletedStories, id) is not { } data)
            return;
        data.IsChoicesRewardCollected = true;
        Instance.Save();
    }

    public static bool IsStoryPurchased(string id) => Find(PurchasedStories, id) is { IsPurchased: true };
    public static bool IsEpisodeSlicePurchased(string id, int sliceIndex) => Find(PurchasedStories, id)?.PurchasedSlices.Contains(sliceIndex) ?? false;

    /// <summary>Records the whole story as bought, unless some of it is bought already.</summary>
    public static void UnlockEpisode(EpisodeConfig story)
    {
        if (Find(PurchasedStories, story.Id) is not null)
            return;
        var data = PurchasedStories[story.Id] = GetOrCreateStoryData(story);
        data.IsPurchased = true;
        Instance.Save();
    }

    /// <summary>Records the slice to play next as bought.</summary>
    public static void UnlockLastEpisodeSlice(EpisodeConfig story)
    {
        if (IsStoryPurchased(story.Id))
            return;
        var data = PurchasedStories[story.Id] = GetOrCreateStoryData(story);
        data.PurchasedSlices.Add(story.LastUncompletedSliceIndex);
        Instance.Save();
    }

    /// <summary>Records how many answers a choice has. It is written with the next save.</summary>
    public static void SetEpisodeChoicesAmount(EpisodeConfig story, int stageIndex, int choicesAmount)
    {
        var stages = GetOrCreateStoryData(story).ChoiceDatas ??= [];
        stages.TryAdd(stageIndex, new());
        stages[stageIndex].ChoicesAmount = choicesAmount;
    }

    /// <summary>
    /// Records that the player has seen an answer, if the number of answers in its stage is known. It is written with the next save.
    /// </summary>
    public static void AddViewedEpisodeChoice(EpisodeConfig story, int stageIndex, int choiceIndex) =>
        GetOrCreateStoryData(story).ChoiceDatas?.GetValueOrDefault(stageIndex)?.ViewedChoices.Add(choiceIndex);

    public static (int Viewed, int Total) GetChoicesProgress(EpisodeConfig story) => StoryData(story.Id)?.ChoiceDatas?.Values is { } stages
        ? (stages.Sum(static stage => stage.ViewedChoices.Count), stages.Sum(static stage => stage.ChoicesAmount))
        : (0, 0);

    public static int GetViewdChoicesCount(EpisodeConfig story) =>
        GetOrCreateStoryData(story).ChoiceDatas?.Values.Sum(static stage => stage.ViewedChoices.Count) ?? 0;

    public static string? GetSkinId(EpisodeConfig story) => GetOrCreateStoryData(story).Skin;

    public static void SetSkinId(EpisodeConfig story, string? skinId)
    {
        GetOrCreateStoryData(story).Skin = skinId;
        Instance.Save();
    }

    public static bool HasAdditionalSkin(EpisodeConfig story) => GetOrCreateStoryData(story).HasAdditionalSkin;

    public static void SetAdditionalSkin(EpisodeConfig story)
    {
        GetOrCreateStoryData(story).HasAdditionalSkin = true;
        Instance.Save();
    }

    /// <summary>Whether a tool of the story's mini-game was bought. This holds until a run of the story is completed.</summary>
    public static bool IsToolPaid(EpisodeConfig story, string tool) => GetOrCreateStoryData(story).PaidTools.Contains(tool);

    public static void OnToolPaid(EpisodeConfig story, string tool)
    {
        if (GetOrCreateStoryData(story).PaidTools.Add(tool))
            Instance.Save();
    }

    private static EpisodeData CreateStoryData(EpisodeConfig story)
    {
        var data = new EpisodeData { Id = story.Id, Person = story.Person };
        Record.StoryData.Add(data);
        return Stories[story.Id] = data;
    }

    private static EpisodeData? Find(Dictionary<string, EpisodeData> lookup, string id)
    {
        if (_indexed != Instance.Data)
            Init();
        return lookup.GetValueOrDefault(id);
    }
}
