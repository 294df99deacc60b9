using static Lumora.Merge.TaskGenerationSystem;
using static Lumora.Merge.TaskGenerationSystemConfig;

namespace Lumora.Merge;

// What steers the next order: the chains in rotation, and how far each lane, chain and pool has come. These steps are saved by the operation that
// creates the order.
public sealed partial class TaskGenerationSystemDataManager
{
    public bool IsTokenInRotation(TokenType tokenType) => Data.TokensInRotation.Contains(tokenType);

    public void AddTokenToRotation(TokenType type)
    {
        Data.TokensInRotation.Add(type);
        OnRotationChanged($"Token {type} added to rotation.");
    }

    public void RemoveTokenFromRotation(TokenType type)
    {
        Data.TokensInRotation.Remove(type);
        OnRotationChanged($"Token {type} removed from rotation.");
    }

    public void AddAllTokensToRotation()
    {
        Data.TokensInRotation = [.. Enum.GetValues<TokenType>()];
        OnRotationChanged("All tokens are added to rotation.");
    }

    public void RemoveAllTokensFromRotation()
    {
        Data.TokensInRotation.Clear();
        OnRotationChanged("All tokens are removed from rotation.");
    }

    /// <param name="laneId">The id of a lane of weights.</param>
    public void SetForcedTokenLane(TokenType type, string laneId)
    {
        FindOrAdd(Data.ForcedTokenLanes, forced => forced.TokenType == type, () => new() { TokenType = type }).LaneId = laneId;
        Save();
        Trace?.Report($"Energy lane {laneId} was forced set to token {type}");
    }

    public bool TryGetForcedTokenLane(TokenType tokenType, out string laneId)
    {
        var forced = Data.ForcedTokenLanes.Find(forced => forced.TokenType == tokenType);
        laneId = forced?.LaneId ?? "";
        return forced is not null;
    }

    public void SetEnergyLaneLevel(string laneId, int level)
    {
        Lane(laneId).Level = level;
        Save();
        Trace?.Report($"Level {level} was forced set to energy lane {laneId}");
    }

    /// <summary>
    /// Returns the index of the energy value that the lane's next wanted token takes. A saved index beyond the end of the settings starts again from
    /// 0.
    /// </summary>
    public int GetEnergyLaneLevel(string laneId) =>
        TryGetEnergyLaneValues(laneId, out var values) ? Wrap(Lane(laneId).Level, values.Length - 1) : Lane(laneId).Level;

    public int GetEnergyLaneRepeatCount(string laneId) => Lane(laneId).RepeatsCount;
    public bool IsEnergyLaneOccupied(string laneId) => Data.EnergyLanesData.Exists(lane => lane.Id == laneId && lane.OwnerSlotIds.Count > 0);
    public int GetPersonsPoolLevel(string poolId) => Wrap(Pool(poolId).Level, GetTaskPersonsPool(poolId)?.Length ?? 0);
    public int GetTokenLevel(TokenType tokenType) => Step(tokenType).TokenLevel;

    /// <summary>
    /// Returns the id of the list of weights by which orders choose the chain: the one that was forced on it, or else the chain's own.
    /// </summary>
    internal string GetWeightsLaneId(TokenType type) => TryGetForcedTokenLane(type, out var forced) ? forced : GetTokenConfig(type)?.WeightsLaneId ?? "";

    internal void OnEnergyLaneOccupied(string laneId, int valueCount, string slotId)
    {
        var lane = Lane(laneId);
        lane.Level = Wrap(GetEnergyLaneLevel(laneId) + 1, valueCount - 1);
        if (lane.Level == 0)
            lane.RepeatsCount++;
        lane.OwnerSlotIds.Add(slotId);
    }

    internal void OnTokenUsed(TokenType tokenType)
    {
        if (GetTokenLevel(tokenType) < GetTokenWeightsLaneConfig(GetWeightsLaneId(tokenType))?.Weights.Length - 1)
            Step(tokenType).TokenLevel++;
    }

    internal void OnPersonsPoolUsed(string poolId) => Pool(poolId).Level = Wrap(GetPersonsPoolLevel(poolId) + 1, GetTaskPersonsPool(poolId)?.Length ?? 0);

    private static int Wrap(int index, int count) => count > 0 ? (index % count + count) % count : 0;

    private static T FindOrAdd<T>(List<T> records, Predicate<T> isWanted, Func<T> create)
    {
        if (records.Find(isWanted) is not { } record)
            records.Add(record = create());
        return record;
    }

    private EnergyLaneData Lane(string id) => FindOrAdd(Data.EnergyLanesData, lane => lane.Id == id, () => new() { Id = id });
    private PersonsPoolLevelData Pool(string id) => FindOrAdd(Data.PersonsPoolsLevels, pool => pool.Id == id, () => new() { Id = id });
    private TokenLevelData Step(TokenType type) => FindOrAdd(Data.TokenLevels, step => step.TokenType == type, () => new() { TokenType = type });

    // A slot may have been waiting for something to ask for.
    private void OnRotationChanged(string change)
    {
        Save();
        Trace?.Report($"{change} Tokens in rotation:\n{Lines(Data.TokensInRotation)}");
        TryCreateTasks();
    }
}
