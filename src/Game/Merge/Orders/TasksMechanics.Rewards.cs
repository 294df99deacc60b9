using Lumora.Data;
using Reward = Lumora.Merge.RewardConfig.TokenConfig;

namespace Lumora.Merge;

// The reward block is in the strip for as long as tokens wait in the board's queue. They are queued before they come here.
public sealed partial class TasksMechanics : IRewardsBlock
{
    /// <summary>Seconds in which the cards make room for a new block, and in which a reward gets there.</summary>
    private const double MakingRoomTime = 0.3, RewardArrivalTime = 0.5;

    /// <summary>A reward is flying into the block, and not from a card.</summary>
    public event Action<Reward>? RewardAdded;

    public TaskRewardsBlock? RewardsBlock { get; private set; }
    /// <summary>A lesson switches it off: rewards that come without a flight, or from a card, stay out of sight until it is on again.</summary>
    public bool IsAddingRewardAllowed
    {
        get;
        set
        {
            var catchesUp = value && !field;
            field = value;
            if (catchesUp)
                ShowKeptRewards();
        }
    } = true;

    public void AddRewardInstantly(Reward token)
    {
        if (!IsAddingRewardAllowed)
            return;
        var isNew = TryInsertRewardBlock();
        RewardsBlock!.AddInstantly(token);
        if (isNew)
            UpdateTaskList(force: true).Forget();
    }

    public async Task AddRewardView(Reward token, int amount, RewardFlight flight)
    {
        var isNew = TryInsertRewardBlock();
        RewardsBlock!.Add(token, amount, flight);
        if (isNew)
        {
            UpdateTaskList(force: true).Forget();
            await Wait.Seconds(MakingRoomTime, Engine.Game.Running);
        }
        RewardAdded.Raise(token);
        await Wait.Seconds(RewardArrivalTime, Engine.Game.Running);
    }

    public async Task AddRewardViewWithoutSortTaskList(Reward token, int amount, RewardFlight flight)
    {
        if (!IsAddingRewardAllowed)
            return;
        var makingRoom = TryInitRewardBlock();
        RewardsBlock!.Add(token, amount, flight);
        await makingRoom;
        await Wait.Seconds(RewardArrivalTime, Engine.Game.Running);
    }

    /// <summary>The block is there when the call returns. Done when the cards have made room for it.</summary>
    public Task TryInitRewardBlock()
    {
        if (!_isFilled || !TryInsertRewardBlock())
            return Task.CompletedTask;
        TaskList.MovePositions(withAnimation: true, swapped: false).Forget();
        return Wait.Seconds(MakingRoomTime, Engine.Game.Running);
    }

    void IRewardsBlock.AddReward(Reward token) => AddRewardInstantly(token);

    Task IRewardsBlock.FlyReward(Reward token, int amount, RewardFlight flight) =>
        flight.SortsTaskList ? AddRewardView(token, amount, flight) : AddRewardViewWithoutSortTaskList(token, amount, flight);

    private void InitRewardBlock()
    {
        GameContainer.MergeRewardManager.Block = this;
        if (GameContainer.TaskRewardsDataManager.TryGetRewards(out var waiting) && TryInsertRewardBlock(waiting))
            RewardsBlock!.Show(playVfx: false);
    }

    private void ShowKeptRewards()
    {
        if (!_isFilled || !GameContainer.TaskRewardsDataManager.TryGetRewards(out var waiting) || waiting.Count == RewardsBlock?.Count)
            return;
        var isNew = TryInsertRewardBlock();
        RewardsBlock!.UpdateRewards();
        RewardsBlock.Show(playVfx: true);
        if (isNew)
            UpdateTaskList(force: true).Forget();
    }

    private bool TryInsertRewardBlock(List<Reward>? waiting = null)
    {
        if (RewardsBlock != null)
            return false;
        var block = RewardsBlock = MergePool.Get<TaskRewardsBlock>(TaskRewardsBlock.PoolKey)!;
        block.Init(Game, waiting);
        block.Hidden += OnRewardsBlockHidden;
        // Behind the missions, if they are there. Another board has none.
        var index = ConstantsConfig.IsLinearFlow && ItemNotificationManager.Missions.Amount > 0 ? Math.Min(1, TaskList.Count) : 0;
        TaskList.Insert(index, block, recalculatePositions: false);
        return true;
    }

    private void OnRewardRemoved() => RewardsBlock?.UpdateRewards();

    private void OnRewardsBlockHidden()
    {
        var block = RewardsBlock!;
        RewardsBlock = null;
        TaskList.Remove(block, move: true);
    }
}
