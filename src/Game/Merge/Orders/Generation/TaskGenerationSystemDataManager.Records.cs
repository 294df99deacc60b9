using System.Diagnostics.CodeAnalysis;
using Lumora.Story;
using Newtonsoft.Json;
using ProtoBuf;
using static Lumora.Merge.TaskGenerationSystemConfig;

namespace Lumora.Merge;

// The saved records. Slots, orders and targets are told apart by identity, so none of them may become a C# record.
public sealed partial class TaskGenerationSystemDataManager
{
    public enum SlotTargetMode
    {
        /// <summary>All targets of an order are of the same chain.</summary>
        Single = 0,
        Multi = 1,
        /// <summary>The slot gets only hand-made orders.</summary>
        Manual = 2,
    }

    /// <summary>The player's local time in milliseconds.</summary>
    private static long NowStamp => DateTimeConverter.ToTimestamp(Clock.Now);

    private static string Lines<T>(IEnumerable<T> items) => string.Concat(items.Select(static item => $"\t{item}\n"));

    [ProtoContract]
    public sealed class TaskGenerationSystemData
    {
        /// <summary>The board's slots for orders, in the order of their creation. New orders are given out in this order too.</summary>
        [ProtoMember(1)] public List<SlotData> Slots = [];
        [ProtoMember(2)] public List<EnergyLaneData> EnergyLanesData = [];
        [ProtoMember(3)] public List<TokenLevelData> TokenLevels = [];
        [ProtoMember(4)] public List<PersonsPoolLevelData> PersonsPoolsLevels = [];
        /// <summary>The chains that orders may ask for. A chain that was added twice has to be removed twice.</summary>
        [ProtoMember(5)] public List<TokenType> TokensInRotation = [];
        [ProtoMember(6)] public List<ForcedTokenLaneData> ForcedTokenLanes = [];
        [ProtoMember(7)] public Dictionary<SlotType, int> CompletedTasksCount = [];
    }

    /// <summary>The settings from which a new slot for orders is created.</summary>
    public sealed record SlotParams
    {
        public required string SlotId { get; init; }
        public SlotType SlotType { get; init; }
        public string Reward { get; init; } = "";
        /// <summary>The wait between two orders of the slot, in minutes.</summary>
        public int Cooldown { get; init; }
        public SlotTargetMode Mode { get; init; }
        public IReadOnlyList<string> TokenEnergyLanes { get; init; } = [];
        public string PersonsPoolId { get; init; } = "";
        public int Charges { get; init; } = SlotConfiguration.Unlimited;
        public int TargetLevel { get; init; }
    }

    /// <summary>A slot for orders, in which one order follows another.</summary>
    [ProtoContract]
    public sealed class SlotData
    {
        [ProtoMember(1)] public string Id = "";
        [ProtoMember(2)] public SlotConfiguration Configuration = new();
        [ProtoMember(3)] public TaskData? TaskData;
        /// <summary>When the slot's wait for its next order ends, in local time, as a stamp of <see cref="DateTimeConverter"/>.</summary>
        [ProtoMember(4)] public long CooldownRemovalTime;
        [ProtoMember(5)] public int ChargesLeft;

        /// <summary>The timer that runs while the slot waits for its next order.</summary>
        [JsonIgnore] public Timer? Timer { get; internal set; }
        [JsonIgnore, MemberNotNullWhen(true, nameof(TaskData))] public bool HasTask => TaskData is not null;
        [JsonIgnore] public bool OnCooldown => NowStamp < CooldownRemovalTime;
        [JsonIgnore] public TimeSpan CooldownLeft => TimeSpan.FromMilliseconds(Math.Max(0, CooldownRemovalTime - NowStamp));

        public override string ToString() =>
            $"Id: {Id}\nConfiguration:\n{Configuration}\n\nTask:\n{TaskData}\n\nCooldown Removal Time:\n{DateTimeConverter.ToDateTime(CooldownRemovalTime):s}";
    }

    [ProtoContract]
    public sealed class SlotConfiguration
    {
        public const int Unlimited = -1;

        [ProtoMember(1)] public SlotType Type;
        /// <summary>
        /// The currency in which the slot's orders pay, or the id of a custom reward. In an Exit slot, the name of a <see cref="GoAwaySlotType"/>.
        /// </summary>
        [ProtoMember(2)] public string Reward = "";
        [ProtoMember(3)] public long CooldownSeconds;
        [ProtoMember(4)] public SlotTargetMode TargetMode;
        /// <summary>
        /// One entry for each token that the slot's orders ask for: the id of the energy lane that sets its level, or that of a category of lanes.
        /// </summary>
        [ProtoMember(5)] public List<string> TokenEnergyLanes = [];
        /// <summary>The id of the pool of people who give the slot's orders, or the name of one fixed <see cref="TaskPerson"/>.</summary>
        [ProtoMember(6)] public string PersonsPoolId = "";
        /// <summary>The number of orders after which the slot is removed. With 0 or <see cref="Unlimited"/> it never is.</summary>
        [ProtoMember(7)] public int Charges;
        /// <summary>The level that the player has to reach for an Exit slot.</summary>
        [ProtoMember(8)] public int TargetLevel;

        [JsonIgnore] public bool HasFiniteCharges => Charges != Unlimited;
        [JsonIgnore] public TimeSpan Cooldown => TimeSpan.FromSeconds(CooldownSeconds);

        public override string ToString() => $"Type: {Type}\nReward: {Reward}\n Cooldown (sec): {CooldownSeconds}\nTarget Mode: {TargetMode}\n"
            + $"Energy Lanes:\n{Lines(TokenEnergyLanes)}Persons Pool Id: {PersonsPoolId}\nCharges: {Charges}";
    }

    /// <summary>One order, with its targets and rewards.</summary>
    [ProtoContract]
    public sealed class TaskData
    {
        /// <summary>
        /// Identifies the order: by the energy lanes of its wanted tokens and how far each lane had come, or by the id of a hand-made order.
        /// </summary>
        [ProtoMember(1)] public string Id = "";
        [ProtoMember(2)] public List<TaskTargetData> Targets = [];
        [ProtoMember(3)] public RewardConfig? MainReward;
        [ProtoMember(4)] public RewardConfig? ExtraReward;
        [ProtoMember(5)] public TaskPerson TaskPerson;
        [ProtoMember(6)] public SlotType SlotType;
        /// <summary>Whether the order has been delivered and paid. It stays in its slot only until the order strip has been updated.</summary>
        [ProtoMember(7)] public bool IsPaid;

        /// <summary>The rewards that the order has, with the main one first.</summary>
        [JsonIgnore] public IEnumerable<RewardConfig> Rewards => new[] { MainReward, ExtraReward }.OfType<RewardConfig>();
        [JsonIgnore] public bool HasCurrencyRewards => Rewards.Any(static reward => reward.HasCurrencyReward);
        [JsonIgnore] public bool HasTokenRewards => TokenRewardsAmount > 0;
        /// <summary>The number of rewards that consist of tokens, whatever their amounts.</summary>
        [JsonIgnore] public int TokenRewardsAmount => Rewards.Count(static reward => reward.HasTokenReward);

        public override string ToString() => $"Targets:\n{Lines(Targets)}\nRewards:\n{string.Concat(Rewards.Select(Describe))}\nPerson: {TaskPerson}";

        private static string Describe(RewardConfig reward) =>
            reward.HasCurrencyReward ? $"\t{reward.Currency.Currency} x{reward.Currency.Amount}"
            : reward.HasTokenReward ? $"\t{reward.Token.TokenConfig.TokenType} ({reward.Token.TokenConfig.TokenLevel}) x{reward.Token.Amount}"
            : "";
    }

    /// <summary>One token that an order wants.</summary>
    [ProtoContract]
    public sealed class TaskTargetData
    {
        [ProtoMember(1)] public TokenType TokenType;
        [ProtoMember(2)] public int Level;
        /// <summary>Whether a firework has ticked off the wanted token, so that none has to be delivered.</summary>
        [ProtoMember(3)] public bool IsForceCompleted;

        public bool Equals(TokenType type, int level) => TokenType == type && Level == level;
        public bool Equals(TaskTargetData? other) => other is not null && Equals(other.TokenType, other.Level);

        public override string ToString() => $"{TokenType} ({Level})";
    }

    [ProtoContract]
    public sealed class EnergyLaneData
    {
        [ProtoMember(1)] public string Id = "";
        /// <summary>The index of the energy value that the next wanted token of this lane takes.</summary>
        [ProtoMember(2)] public int Level;
        [ProtoMember(3)] public int RepeatsCount;
        /// <summary>The ids of the slots whose orders have wanted tokens from this energy lane, with one entry for each token.</summary>
        [ProtoMember(4)] public List<string> OwnerSlotIds = [];

        public override string ToString() => $"Id: {Id} Level: {Level} RepeatsCount: {RepeatsCount}\nOwnerSlotIds:\n{Lines(OwnerSlotIds)}";
    }

    [ProtoContract]
    public sealed class TokenLevelData
    {
        [ProtoMember(1)] public TokenType TokenType;
        /// <summary>The index of the chain's present weight. It rises each time an order asks for the chain.</summary>
        [ProtoMember(2)] public int TokenLevel;
    }

    [ProtoContract]
    public sealed class PersonsPoolLevelData
    {
        [ProtoMember(1)] public string Id = "";
        /// <summary>The index of the person in the pool who gives the next order.</summary>
        [ProtoMember(2)] public int Level;
    }

    [ProtoContract]
    public sealed class ForcedTokenLaneData
    {
        [ProtoMember(1)] public TokenType TokenType;
        /// <summary>The id of the list of weights that is used in place of the chain's own.</summary>
        [ProtoMember(2)] public string LaneId = "";
    }
}
