namespace Lumora.Merge;

// How tokens are handed over to an order.
public sealed partial class GameController
{
    [Stored] private Transform _tasksListContainer = null!;
    /// <summary>The two points between which the order strip is stretched.</summary>
    [Stored] private Transform _tasksListLeftPoint = null!, _tasksListRightPoint = null!;
    [Stored] private StripEnds _stripEnds = null!;
    [Stored] private MetaMergeNotificationViewsHolder _metaMergeNotificationViewsHolder = null!;

    private readonly List<TokenWrapper> _reservedTokenWrappers = [];

    /// <summary>Raised when an order has taken these holders, and they are about to fly to it.</summary>
    public event Action<List<TokenWrapper>>? TokensPreCollectedByTask;
    /// <summary>Raised when all tokens have arrived at their order, and are about to leave the board.</summary>
    public event Action<List<TokenWrapper>>? TokensCollectedByTask;

    public Transform TasksContainer => _tasksListContainer;
    public Transform TasksListLeftPoint => _tasksListLeftPoint;
    public Transform TasksListRightPoint => _tasksListRightPoint;
    public StripEnds StripEnds => _stripEnds;
    public MetaMergeNotificationViewsHolder MetaMergeNotificationViewsHolder => _metaMergeNotificationViewsHolder;
    /// <summary>The holders that are taken by orders or effects under way. A holder is listed once for each that has taken it.</summary>
    public IReadOnlyList<TokenWrapper> ReservedTokenWrappers => _reservedTokenWrappers;

    public void ReserveToken(TokenWrapper holder) => _reservedTokenWrappers.Add(holder);
    public void RemoveReservedToken(TokenWrapper holder) => _reservedTokenWrappers.Remove(holder);

    public void SpawnFromReward(int i, int j, TokenData data, Vector3 position) => _grid.Spawn(i, j, data, position, 0, fromParent: false);

    /// <summary>Whether the board has all tokens that the order needs. A reserved token among the first ones found does not count.</summary>
    public bool TaskCanBeClaimed(ITaskTokensCollectable collectable) =>
        FindHolders(collectable).Count(holder => !_reservedTokenWrappers.Contains(holder)) == collectable.Items.Count(NeedsToken);

    /// <summary>
    /// Flies the tokens into the order's cells and then takes them off the board with one save. If the page closes before
    /// that, the task is cancelled and they stay.
    /// </summary>
    public async Task OnTaskClaimClick(ITaskTokensCollectable collectable)
    {
        var holders = FindHolders(collectable);
        if (SelectedToken is { } selected && holders.Contains(selected))
            SelectedToken = null;
        _reservedTokenWrappers.AddRange(holders);
        TokensPreCollectedByTask.Raise(holders);

        var opening = WhileOpen;
        await Task.WhenAll(holders.ConvertAll(holder => Deliver(holder, collectable, opening)));
        opening.ThrowIfCancellationRequested();
        // The caller pays for the order in this frame, so that the tokens and the payment are written together.
        DataFolder.WriteBehind();
        TokensCollectedByTask.Raise(holders);
        _grid.Release(holders);
    }

    private static bool NeedsToken(TaskGenerationSystemDataManager.TaskTargetData target) => !target.IsForceCompleted && target.TokenType != TokenType.CheckmarkFirework;

    private List<TokenWrapper> FindHolders(ITaskTokensCollectable collectable) =>
    [
        .. collectable.Items.Where(NeedsToken)
            .CountBy(static target => (target.TokenType, target.Level))
            .SelectMany(wanted => _grid.FindAll(wanted.Key.TokenType, wanted.Key.Level, wanted.Value)),
    ];

    private async Task Deliver(TokenWrapper holder, ITaskTokensCollectable collectable, CancellationToken opening)
    {
        try
        {
            holder.SetChecked(false, withAnimation: true);
            if (collectable.GetTaskTarget(holder.TokenData.Type) is { } cell)
            {
                await holder.FlyTo(cell.Icon.Transform).WaitAsync(opening);
                opening.ThrowIfCancellationRequested();
                cell.Bounce();
            }
            holder.Object.SetActive(false);
        }
        finally
        {
            RemoveReservedToken(holder);
        }
    }
}
