using Lumora.Data;
using Lumora.House;

namespace Lumora.Merge;

/// <summary>The saved state of one board, with the queries that do not need the board on screen.</summary>
public sealed partial class MergeDataManager : BoardDataManager<MergeData>
{
    internal const string FileSuffix = "MergeDataManager";

    private readonly GameContainer _gameContainer;
    private readonly IInitialFieldProvider _initialFieldProvider;

    public MergeDataManager(string mergeName, GameContainer gameContainer, IInitialFieldProvider initialFieldProvider) : base(mergeName, FileSuffix)
    {
        _gameContainer = gameContainer;
        _initialFieldProvider = initialFieldProvider;
        EnergyController = new(gameContainer, this);
    }

    /// <summary>Whether the board has an empty cell. Empty cells in locked areas count too.</summary>
    public bool HasFree => GetFreeCellsCount() > 0;
    public TwoDimensionalArray<bool> MergeLocks => Data.GridLocks;
    /// <summary>
    /// Whether a chest is being opened, of which there can be only one at a time. A chest in storage whose time is over does not count.
    /// </summary>
    public bool LootBoxOpenInProgress =>
        StoredTokens.Concat(Data.Tokens).Any(static token => token.Modifier is LootBoxTokenModifier { State: LootBoxTokenState.Opening } box && box.OpenTime > Clock.UtcNow);

    /// <summary>The name of the board's file from the time when the game had only one board.</summary>
    protected override string OldRelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash(FileSuffix);
    protected override bool IsEventManager => !_gameContainer.IsMain;

    public void Init() => EnergyController.Init();
    public void SaveState() => Save();

    public TokenData[] GetTokens() => Data.Tokens;
    public void AddToken(TokenData data) => SaveField([.. Data.Tokens, data]);

    public void SaveField(TokenData[] tokens)
    {
        Data.Tokens = tokens;
        Save();
    }

    /// <summary>Removes one token of that chain and level from the board, the last in the list.</summary>
    public void RemoveToken(TokenType type, int level)
    {
        var last = Array.FindLastIndex(Data.Tokens, token => token.Type == type && token.Level == level);
        SaveField([.. Data.Tokens.Where((_, index) => index != last)]);
    }

    public void ClearMerge()
    {
        foreach (var token in Data.Tokens)
            token.Modifiers.Clear();
        if (_gameContainer.GameController is { IsDestroyed: false } board)
            board.Grid.ReleaseAll();
        SaveField([]);
    }

    public int GetFreeCellsCount() => MergeGrid.CurrentGridWidth * MergeGrid.CurrentGridHeight - Data.Tokens.Length;

    /// <summary>Returns the number of cells that the player can use: empty ones, and those with a token that can be moved.</summary>
    public int GetAvailableCellsCount() => GetFreeCellsCount() + Data.Tokens.Count(token => !TokensConfig.IsGridLocked(token.I, token.J, this)
        && token.Modifier is not (BubbleTokenModifier or BoxedTokenModifier or HiddenTokenModifier or LockedTokenModifier or IceCubeTokenModifier));

    /// <summary>
    /// Returns a random empty cell outside the locked areas, as a token record in which only the column and row are set. Null when there is none.
    /// </summary>
    public TokenData? GetFree()
    {
        if (!HasFree)
            return null;
        var taken = Data.Tokens.Select(static token => (token.I, token.J)).ToHashSet();
        var free = new List<TokenData>();
        for (var i = 0; i < MergeGrid.CurrentGridWidth; i++)
            for (var j = 0; j < MergeGrid.CurrentGridHeight; j++)
                if (!taken.Contains((i, j)) && !(MergeLocks.Contains(i, j) && MergeLocks[i, j]))
                    free.Add(new() { I = i, J = j });
        return free.Random();
    }

    public List<IParentConfig> GetParents() => [.. Data.Tokens.Select(static token => TokensConfig.GetConfig(token.Type, token.Level)).OfType<IParentConfig>()];

    public List<TokenData> FindAll(TokenType type, int level, int maxAmount = int.MaxValue, bool includeLocked = false) =>
        FindAll(token => token.Type == type && token.Level == level, maxAmount, includeLocked);

    /// <summary>
    /// Returns the tokens that match the condition, including those in webs. On the main board, tokens in locked areas are left out.
    /// </summary>
    /// <param name="includeLocked">Whether to include tokens in bubbles, boxes and ice, hidden ones, and those that wait for a player level.</param>
    public List<TokenData> FindAll(Predicate<TokenData> predicate, int maxAmount = int.MaxValue, bool includeLocked = false)
    {
        var found = new List<TokenData>();
        foreach (var token in Data.Tokens)
        {
            if (found.Count >= maxAmount)
                break;
            var isCovered = token.Modifier is BubbleTokenModifier or BoxedTokenModifier or HiddenTokenModifier or IceCubeTokenModifier or PlayerLevelLockTokenModifier;
            if ((includeLocked || !isCovered) && (IsEventManager || !TokensConfig.IsGridLocked(token.I, token.J, this)) && predicate(token))
                found.Add(token);
        }
        return found;
    }

    public TokenData? FindAny(TokenType type, int level, bool includeLocked = false) => FindAll(type, level, int.MaxValue, includeLocked).Random();
    public TokenData? FindAny(Predicate<TokenData> predicate, int maxAmount = int.MaxValue, bool includeLocked = false) => FindAll(predicate, maxAmount, includeLocked).Random();

    public bool IsGridUnlocked(Room room) => Data.GridLocksData.UnlockedRooms.Contains(room);

    /// <summary>Opens the locked areas that belong to a room, and saves that.</summary>
    public void UnlockGrid(Room room, params IEnumerable<(int I, int J)> cells)
    {
        foreach (var (i, j) in cells)
            MergeLocks[i, j] = false;
        Data.GridLocksData.UnlockedRooms.Add(room);
        Save();
    }

    public void SetTokenLock(int i, int j, bool isLocked)
    {
        MergeLocks[i, j] = isLocked;
        Save();
    }

    public MergeQueueItem[] GetQueueItems() => [.. Data.QueueItems];

    public void AddQueueItem(TokenType type, int level, string? customData)
    {
        Data.QueueItems.Add(new() { Type = type, Level = level, CustomData = customData });
        Save();
    }

    public void ConsumeQueueItem()
    {
        if (Data.QueueItems.Count == 0)
            return;
        Data.QueueItems.RemoveAt(0);
        Save();
    }

    internal override void Retire()
    {
        base.Retire();
        EnergyController.Stop();
    }

    protected override MergeData Load()
    {
        // A file that a power cut has emptied would read as a board without any generator. A real save has tokens, or at least a size.
        var data = base.Load() is { } saved && (saved.Tokens.Length > 0 || saved.GridLocks is { Length: > 0 })
            ? saved : new() { Tokens = _initialFieldProvider.GetInitialLevel() };
        if (data.GridLocks is not { Length: > 0 })
            data.GridLocks = LocksOn([]);
        Index(data);
        return data;
    }
}
