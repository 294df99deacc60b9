using static Lumora.Merge.TaskGenerationSystem;
using static Lumora.Merge.TaskGenerationSystemConfig;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Merge;

// How the targets of an order are drawn. A lane says how much energy a target is worth, and the weights say of which chain it is.
public sealed partial class TaskCreationHelper
{
    /// <summary>
    /// Returns the lowest token level that costs at least this much energy to make. Each level costs twice as much as the one below.
    /// </summary>
    public static int GetTokenLevel(int energy) => energy <= 1 ? 1 : BitOperations.Log2((uint)energy - 1) + 2;

    private static string[] LanesOf(string entry) => TryGetEnergyLaneIds(entry, out var lanes) ? lanes : [entry];

    private static TaskTargetData DrawTarget(Dictionary<TokenType, int> weights, int energy)
    {
        var type = weights.WeightBasedRandomIndex();
        return new() { TokenType = type, Level = Math.Min(GetTokenLevel(energy), TokensConfig.GetMaxLevel(type)) };
    }

    /// <summary>
    /// Draws a token for an order to ask for. If its chain has no level that costs this much energy, another one is drawn from the chains that have,
    /// if any.
    /// </summary>
    private static TaskTargetData DrawFullTarget(Dictionary<TokenType, int> weights, int energy)
    {
        var (target, level) = (DrawTarget(weights, energy), GetTokenLevel(energy));
        return target.Level < level && weights.Where(chain => TokensConfig.GetMaxLevel(chain.Key) >= level).ToDictionary() is { Count: > 0 } longer
            ? DrawTarget(longer, energy)
            : target;
    }

    private static void TraceWeights(string when, Dictionary<TokenType, int> weights) => Trace?.Add(
        $"Token weights {when} SameTokenWeightCompensator:\n{string.Concat(weights.Select(static chain => $"\tTokenType: {chain.Key}; Weight: {chain.Value}\n"))}\n");

    /// <summary>
    /// Creates the list of tokens that a new order asks for. Null when the slot cannot have an order now. The list is empty when the slot's settings
    /// name no energy lanes.
    /// </summary>
    private List<TargetCreationResult>? CreateTargets(SlotData slot)
    {
        Trace?.Add("Creating task targets...\n");
        var entries = slot.Configuration.TokenEnergyLanes;
        if (entries.Count == 0)
            return [];
        if (entries.SelectMany(LanesOf).FirstOrDefault(static id => TryGetEnergyLaneValues(id, out var values) && values.Length < 2) is { } tooShort)
        {
            Refuse(slot, $"the energy lane \"{tooShort}\" has fewer than two values");
            return null;
        }

        // Both are read only once, so that the targets of one order do not affect each other.
        var standing = manager.GetTargets().CountBy(static target => (target.TokenType, target.Level)).ToDictionary();
        if (GetTokenWeights(slot, standing) is not { } weights)
            return null;

        var results = new List<TargetCreationResult>();
        foreach (var entry in entries)
        {
            if (ChooseTarget(entry, weights, standing) is not var (target, energy, lane))
                continue;
            Trace?.Add($"Selected target: {target}\n");
            results.Add(new(target, energy, lane.Id, lane.Step, manager.GetEnergyLaneRepeatCount(lane.Id)));
            manager.OnTokenUsed(target.TokenType);
            manager.OnEnergyLaneOccupied(lane.Id, lane.Values.Length, slot.Id);
        }
        return results.Count > 0 ? results : null;
    }

    /// <summary>
    /// Draws a token for an order to ask for, with up to two more tries if too many orders already want the same one. The third result is used in any
    /// case.
    /// </summary>
    private (TaskTargetData Target, int Energy, Lane Lane)? ChooseTarget(string entry, Dictionary<TokenType, int> weights, Dictionary<(TokenType, int), int> standing)
    {
        if (SelectEnergyLane(entry) is not { } first)
            return null;
        var target = DrawFullTarget(weights, first.Energy);
        if (!IsTooCommon("another lane"))
            return (target, first.Energy, first);

        if (SelectEnergyLane(entry) is not { } second)
            return null;
        target = DrawTarget(weights, second.Energy);
        return IsTooCommon("next level for same lane") ? (DrawTarget(weights, second.NextEnergy), second.NextEnergy, second) : (target, second.Energy, second);

        bool IsTooCommon(string remedy)
        {
            var same = standing.GetValueOrDefault((target.TokenType, target.Level));
            if (same < MaxAmountOfSameLevelToken)
                return false;
            Trace?.Add($"There are already {same} targets with the same token, trying to select {remedy}..\n", DebugLogger.Color.Yellow);
            return true;
        }
    }

    /// <summary>
    /// Selects the energy lane with the given id, which sets the energy for a wanted token. If the id is that of a category, a lane that no order
    /// uses is preferred.
    /// </summary>
    private Lane? SelectEnergyLane(string entry)
    {
        var id = entry;
        if (TryGetEnergyLaneIds(entry, out var lanes))
            id = Array.FindAll(lanes, lane => !manager.IsEnergyLaneOccupied(lane)).Random() ?? lanes.Random() ?? entry;
        if (!TryGetEnergyLaneValues(id, out var values))
        {
            Trace?.Add($"Wasn't able to find energy lane with id {id}!\n", DebugLogger.Color.Red);
            return null;
        }
        Trace?.Add($"Selected energy lane: {id}\n");
        return new(id, values, manager.GetEnergyLaneLevel(id));
    }

    /// <summary>Returns the chains that an order can ask for, with their weights. Null when there are none.</summary>
    private Dictionary<TokenType, int>? GetTokenWeights(SlotData slot, Dictionary<(TokenType Type, int Level), int> standing)
    {
        Trace?.Add("Getting token weights.\n");
        var weights = new Dictionary<TokenType, int>();
        foreach (var type in TaskGenerationSystemHelper.GetAvailableTokens(manager.ContainerId).Where(static type => GetTokenConfig(type) is not null))
        {
            var laneId = manager.GetWeightsLaneId(type);
            if (GetTokenWeightsLaneConfig(laneId)?.Weights is not { Length: > 0 } lane)
            {
                Refuse(slot, $"there are no weights in the lane \"{laneId}\" of {type}");
                return null;
            }
            weights[type] = Math.Max(0, lane[Math.Clamp(manager.GetTokenLevel(type), 0, lane.Length - 1)]);
        }

        TraceWeights("BEFORE", weights);
        foreach (var wanted in standing.Keys.Select(static target => target.Type).Distinct().Where(weights.ContainsKey))
            weights[wanted] = Math.Max(0, weights[wanted] - SameTokenWeightCompensator);
        TraceWeights("AFTER", weights);

        if (weights.Count == 0)
        {
            Trace?.Add("Wasn't able to create task because there are no available tokens!\n", DebugLogger.Color.Red);
            return null;
        }
        return slot.Configuration.TargetMode switch
        {
            SlotTargetMode.Multi => weights,
            SlotTargetMode.Single => new() { [weights.WeightBasedRandomIndex()] = 100 },
            var mode => throw new ArgumentOutOfRangeException(nameof(slot), mode, "Orders cannot be drawn in this mode"),
        };
    }

    private readonly record struct Lane(string Id, int[] Values, int Step)
    {
        public int Energy => Values[Step];
        public int NextEnergy => Values[(Step + 1) % (Values.Length - 1)];
    }
}
