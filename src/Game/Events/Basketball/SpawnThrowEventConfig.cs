using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Events;

/// <summary>The basketball events that the game knows, by id.</summary>
public sealed class SpawnThrowEventConfig : JsonSingletonConfigAsset<SpawnThrowEventConfig>
{
    [Stored] private SerializedDictionary<string, SpawnThrowConfig> _configs = [];

    public static SerializedDictionary<string, SpawnThrowConfig> Configs => Instance._configs;
}

/// <summary>
/// One basketball event. Points are never used up: each checkpoint needs its own on top of those before it, and is called by its id.
/// </summary>
public sealed class SpawnThrowConfig : IEventDefinition
{
    [Stored] private string _eventId = "", _title = "", _startTime = "";
    [Stored] private int _duration, _ballPoints;
    [Stored] private float _dropChance;
    [Stored] private List<SpawnThrowTaskData> _tasks = [];
    [Stored] private SpawnThrowTokenData _tokenToSpawn = new(), _tokenToCollect = new();

    public string EventId => _eventId;
    public string Title => _title;
    public TimeSpan StartTime => SettingsTime.OfDay(_startTime);
    public TimeSpan Duration => SettingsTime.Hours(_duration);
    public int BallPoints => _ballPoints;
    /// <summary>That spending energy on a generator brings a ball.</summary>
    public float DropChance => _dropChance;
    public IReadOnlyList<SpawnThrowTaskData> Tasks => _tasks;
    public SpawnThrowTokenData TokenToSpawn => _tokenToSpawn;
    public SpawnThrowTokenData TokenToCollect => _tokenToCollect;

    public int GetIndex(string id) => _tasks.FindIndex(task => task.Id == id);
    /// <summary>From 1, also for one that nobody knows.</summary>
    public int GetCheckpointNumber(string id) => Math.Max(GetIndex(id), 0) + 1;
    public string GetCheckpoint(int index) => _tasks.ElementAtOrDefault(index)?.Id ?? "";
    /// <summary>The last one is its own successor.</summary>
    public string GetNextCheckpoint(string id) => GetCheckpoint(Math.Min(GetIndex(id) + 1, _tasks.Count - 1));
    public CollectionReward? GetReward(string id) => Find(id)?.Reward;
    public int GetTargetProgress(string id) => Find(id)?.TargetProgress ?? 0;
    /// <summary>With which it is complete.</summary>
    public int CalculatePoints(string id) => Sum(GetIndex(id) + 1);
    public int GetMaxProgress() => Sum(_tasks.Count);
    /// <summary>The one that is being filled: points equal to its sum have completed one. The last one when all are.</summary>
    public string GetReachedCheckpoint(int points) => GetFirst(sum => sum > points);
    /// <summary>The one completed last, or on the way: points equal to its sum still name it.</summary>
    public string GetCompletedCheckpoint(int points) => GetFirst(sum => sum >= points);
    /// <summary>Where its bar begins, and how long it is.</summary>
    public (int Start, int Size) GetPointsBounds(string id) => GetIndex(id) is >= 0 and var index ? (Sum(index), _tasks[index].TargetProgress) : (0, 0);

    private SpawnThrowTaskData? Find(string id) => _tasks.Find(task => task.Id == id);

    private int Sum(int count)
    {
        var sum = 0;
        for (var i = 0; i < count; i++)
            sum += _tasks[i].TargetProgress;
        return sum;
    }

    private string GetFirst(Predicate<int> isMeant)
    {
        var sum = 0;
        foreach (var task in _tasks)
            if (isMeant(sum += task.TargetProgress))
                return task.Id;
        return GetCheckpoint(_tasks.Count - 1);
    }
}

public sealed class SpawnThrowTaskData
{
    [Stored] private string _id = "";
    [Stored] private int _targetProgress;
    [Stored] private CollectionReward _reward = new();

    public string Id => _id;
    /// <summary>On top of what those before it need.</summary>
    public int TargetProgress => _targetProgress;
    public CollectionReward Reward => _reward;
}

public sealed class SpawnThrowTokenData
{
    [Stored] private TokenType _tokenType;
    [Stored] private int _level;

    public TokenType TokenType => _tokenType;
    public int Level => _level;
}
