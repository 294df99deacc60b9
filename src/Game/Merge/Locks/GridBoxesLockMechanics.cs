using Lumora.House;

namespace Lumora.Merge;

/// <summary>Covers the locked areas of the main board, and opens all areas of a room when the button on one is pressed.</summary>
public sealed class GridBoxesLockMechanics : BaseMergeMechanic
{
    private const string PlainView = "GridBoxesLock";

    /// <summary>Raised when the areas of a room have been opened, once for the room.</summary>
    public static event Action? Unlocked;

    /// <summary>The covers of the locked areas, by room. A room that has been opened keeps its entry until the page closes.</summary>
    public Dictionary<Room, GridBoxesLocksGroup> Groups { get; } = [];

    /// <summary>Whether the area has been opened before, which is so if any of its cells is open.</summary>
    public bool IsAnyUnlockedOnceToken(GridLockConfig lockConfig) => lockConfig.Cells.Any(cell => !DataManager.MergeLocks[cell.I, cell.J]);

    public override void Subscribe()
    {
        Game.Grid.CellsCreated += AddLocks;
        GridBoxesLock.Unlock += OnUnlock;
    }

    public override void Unsubscribe()
    {
        Game.Grid.CellsCreated -= AddLocks;
        GridBoxesLock.Unlock -= OnUnlock;
    }

    public override void OnPageCloseComplete()
    {
        foreach (var group in Groups.Values)
            group.Clear();
        Groups.Clear();
    }

    private static GridBoxesLock GetGridBoxesLock(GridLockConfig config)
    {
        var version = string.IsNullOrWhiteSpace(config.LockVersion) ? "" : $" {config.LockVersion}";
        var variant = $"{PlainView} {config.Width}x{config.Height}{version} Variant";
        return GridBoxesLockPool.Get<GridBoxesLock>(GridBoxesLockPool.Holds(variant) ? variant : PlainView)!;
    }

    private void AddLocks()
    {
        if (!GameContainer.IsMain)
            return;
        foreach (var config in TokensConfig.Lockers.Where(area => area.Cells.Any() && !IsAnyUnlockedOnceToken(area)))
        {
            var view = GetGridBoxesLock(config);
            view.SetupToParent(Game.Grid);
            view.Transform.SetLocalPositionZ(-1);
            view.Init(config, Game);
            Groups.TryAdd(config.Room, new());
            Groups[config.Room].Add(view);
            Game.Grid.Locks.Add(view);
        }
        foreach (var group in Groups.Values)
            group.SetupInfoView();
    }

    private void OnUnlock(GridBoxesLock view)
    {
        if (Groups.TryGetValue(view.LockConfig.Room, out var group) && Game.Grid.Locks.Contains(view))
            Open(view.LockConfig.Room, group.Locks).Forget();
    }

    private async Task Open(Room room, List<GridBoxesLock> views)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        var cells = views.SelectMany(static view => view.LockConfig.Cells).ToList();
        var hidden = cells.Select(cell => Game.Grid.Cells[cell.I, cell.J]).ToList();
        foreach (var token in hidden.Select(static cell => cell.TokenWrapper?.TokenData).OfType<TokenData>())
            if (!token.Modifiers.Exists(static m => m is BoxedTokenModifier))
                BoardPreloader.PreparePicture(token.Type, token.Level);
        await Task.WhenAll(views.ConvertAll(static view => view.DoHide())).WaitAsync(Game.WhileOpen);

        DataFolder.WriteTogether();
        DataManager.UnlockGrid(room, cells);
        Game.Grid.IsStateChangedAllowed = false;
        foreach (var cell in hidden)
            if (cell.TokenWrapper is { TokenData.Modifier: HiddenTokenModifier } holder)
                Game.Grid.ReleaseTokenModifier(holder.Token, isBoxSpawn: true);
        views.ForEach(Game.Grid.RemoveLock);
        Game.Grid.IsStateChangedAllowed = true;
        Unlocked.Raise();
    }
}
