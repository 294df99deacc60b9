using Lumora.Data;
using Reward = Lumora.Merge.RewardConfig.TokenConfig;

namespace Lumora.Merge;

// The reward block, which is on the strip as long as tokens wait in the board's queue. Tokens are queued before they come here.
public sealed partial class TasksMechanics : IRewardsBlock
{
    /// <summary>How long the cards on the order strip take to make room for the cushion with the reward tokens, in seconds.</summary>
    private const double MakingRoomTime = 0.3;
    /// <summary>How long a reward token takes to fly onto the cushion, in seconds.</summary>
    private const double RewardArrivalTime = 0.5;

    /// <summary>Raised when a reward token flies onto the order strip's cushion, except for the rewards of an order.</summary>
    public event Action<Reward>? RewardAdded;

    public TaskRewardsBlock? RewardsBlock { get; private set; }
    /// <summary>
    /// Whether every new reward token appears on the order strip's cushion. While a lesson switches this off, only tokens that fly there from
    /// elsewhere than an order do. The others appear when it is switched on again.
    /// </summary>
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

    /// <summary>
    /// Puts the cushion for reward tokens on the order strip at once, if it is missing. The task ends when the cards have made room for it.
    /// </summary>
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
        // The block stands behind the entry of the missions, if that is there. Only the main board has one.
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
