using Lumora.Data;
using Lumora.House;

namespace Lumora.Merge;

/// <summary>The saved state of one board, and the questions that can be answered without the board on screen.</summary>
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

    /// <summary>Tokens in locked areas count as well, here and in <see cref="GetFreeCellsCount"/>.</summary>
    public bool HasFree => GetFreeCellsCount() > 0;
    public TwoDimensionalArray<bool> MergeLocks => Data.GridLocks;
    /// <summary>A stored chest learns that its time is over only when the storage is opened; it holds no other up until then.</summary>
    public bool LootBoxOpenInProgress =>
        StoredTokens.Concat(Data.Tokens).Any(static token => token.Modifier is LootBoxTokenModifier { State: LootBoxTokenState.Opening } box && box.OpenTime > Clock.UtcNow);

    /// <summary>From the time when there was only one board.</summary>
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

    /// <summary>The last one of its kind.</summary>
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

    /// <summary>The cells on which the player can do something: empty ones, and those with a token that moves.</summary>
    public int GetAvailableCellsCount() => GetFreeCellsCount() + Data.Tokens.Count(token => !TokensConfig.IsGridLocked(token.I, token.J, this)
        && token.Modifier is not (BubbleTokenModifier or BoxedTokenModifier or HiddenTokenModifier or LockedTokenModifier or IceCubeTokenModifier));

    /// <summary>Any empty cell outside the locked areas, as a token that has nothing but its place.</summary>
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

    /// <summary>Never in the locked areas of the main board. A token in a web is always found.</summary>
    /// <param name="includeLocked">Also tokens in bubbles, boxes and ice, hidden ones, and those that wait for a player level.</param>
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

    /// <summary>The room's mark and its cells go into one save.</summary>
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
        // A file that a power cut has emptied reads as a board without any generator. A saved board knows its size.
        var data = base.Load() is { } saved && (saved.Tokens.Length > 0 || saved.GridLocks is { Length: > 0 })
            ? saved : new() { Tokens = _initialFieldProvider.GetInitialLevel() };
        if (data.GridLocks is not { Length: > 0 })
            data.GridLocks = LocksOn([]);
        Index(data);
        return data;
    }
}
