namespace Lumora.Merge;

// How tokens are handed over to an order.
public sealed partial class GameController
{
    [Stored] private Transform _tasksListContainer = null!;
    /// <summary>Marks the left end of the order strip.</summary>
    [Stored] private Transform _tasksListLeftPoint = null!;
    /// <summary>Marks the right end of the order strip.</summary>
    [Stored] private Transform _tasksListRightPoint = null!;
    [Stored] private StripEnds _stripEnds = null!;
    [Stored] private MetaMergeNotificationViewsHolder _metaMergeNotificationViewsHolder = null!;

    private readonly List<TokenWrapper> _reservedTokenWrappers = [];

    /// <summary>Raised when an order has taken its tokens from the board, just before they fly to the order's card.</summary>
    public event Action<List<TokenWrapper>>? TokensPreCollectedByTask;
    /// <summary>Raised when all tokens have arrived at their order's card, just before they are removed from the board.</summary>
    public event Action<List<TokenWrapper>>? TokensCollectedByTask;

    public Transform TasksContainer => _tasksListContainer;
    public Transform TasksListLeftPoint => _tasksListLeftPoint;
    public Transform TasksListRightPoint => _tasksListRightPoint;
    public StripEnds StripEnds => _stripEnds;
    public MetaMergeNotificationViewsHolder MetaMergeNotificationViewsHolder => _metaMergeNotificationViewsHolder;
    /// <summary>
    /// The tokens that are taken by orders or effects under way. A token is listed once for each order or effect that has taken it.
    /// </summary>
    public IReadOnlyList<TokenWrapper> ReservedTokenWrappers => _reservedTokenWrappers;

    public void ReserveToken(TokenWrapper holder) => _reservedTokenWrappers.Add(holder);
    public void RemoveReservedToken(TokenWrapper holder) => _reservedTokenWrappers.Remove(holder);

    public void SpawnFromReward(int i, int j, TokenData data, Vector3 position) => _grid.Spawn(i, j, data, position, 0, fromParent: false);

    /// <summary>
    /// Whether the order can be completed now: the board has all tokens that it needs, and none of them is reserved for something else.
    /// </summary>
    public bool TaskCanBeClaimed(ITaskTokensCollectable collectable) =>
        FindHolders(collectable).Count(holder => !_reservedTokenWrappers.Contains(holder)) == collectable.Items.Count(NeedsToken);

    /// <summary>
    /// Flies the wanted tokens from the board to the order's card, and then removes them from the board. If the page closes before that, the task is
    /// cancelled and the tokens stay.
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
