using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Events;

/// <summary>The rules of each basketball event, by the event's id.</summary>
public sealed class SpawnThrowEventConfig : JsonSingletonConfigAsset<SpawnThrowEventConfig>
{
    [Stored] private SerializedDictionary<string, SpawnThrowConfig> _configs = [];

    public static SerializedDictionary<string, SpawnThrowConfig> Configs => Instance._configs;
}

/// <summary>
/// The rules of one basketball event. The player reaches its checkpoints one after the other by collecting points, which are not used up. Methods
/// take the id of a checkpoint.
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
    /// <summary>The probability from 0 to 1 that spending energy on a generator brings a ball.</summary>
    public float DropChance => _dropChance;
    public IReadOnlyList<SpawnThrowTaskData> Tasks => _tasks;
    public SpawnThrowTokenData TokenToSpawn => _tokenToSpawn;
    public SpawnThrowTokenData TokenToCollect => _tokenToCollect;

    public int GetIndex(string id) => _tasks.FindIndex(task => task.Id == id);
    /// <summary>Returns the checkpoint's number, from 1. An unknown id gives 1.</summary>
    public int GetCheckpointNumber(string id) => Math.Max(GetIndex(id), 0) + 1;
    public string GetCheckpoint(int index) => _tasks.ElementAtOrDefault(index)?.Id ?? "";
    /// <summary>Returns the checkpoint that follows the given one. The last one is followed by itself.</summary>
    public string GetNextCheckpoint(string id) => GetCheckpoint(Math.Min(GetIndex(id) + 1, _tasks.Count - 1));
    public CollectionReward? GetReward(string id) => Find(id)?.Reward;
    public int GetTargetProgress(string id) => Find(id)?.TargetProgress ?? 0;
    /// <summary>Returns the total number of points with which the checkpoint is completed, including those for all checkpoints before it.</summary>
    public int CalculatePoints(string id) => Sum(GetIndex(id) + 1);
    public int GetMaxProgress() => Sum(_tasks.Count);
    /// <summary>
    /// Returns the checkpoint that a player with the given number of points is working on. When all are completed, it is the last one.
    /// </summary>
    public string GetReachedCheckpoint(int points) => GetFirst(sum => sum > points);
    /// <summary>
    /// Returns the checkpoint that the given number of points has just completed or, if it completes none, the one that the player is working on.
    /// </summary>
    public string GetCompletedCheckpoint(int points) => GetFirst(sum => sum >= points);
    /// <summary>Returns the total number of points at which the checkpoint begins, and how many more it needs.</summary>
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
    /// <summary>The points that the player needs for this checkpoint, in addition to those for the checkpoints before it.</summary>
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
