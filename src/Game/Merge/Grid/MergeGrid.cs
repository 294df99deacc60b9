using Lumora.Data;
using Lumora.Events;

namespace Lumora.Merge;

/// <summary>
/// The cells of one board on screen, built from its save each time the page opens. Every change of the board's content
/// goes through here and ends in <see cref="StateChanged"/>; the rules are the controller's.
/// </summary>
public sealed partial class MergeGrid : Component
{
    [Stored] private float _spacing = 2.04f;
    [Stored] private float _boardSpacing;
    [Stored] private GridListView _listView = null!;
    [Stored] private ListElement _listElement = null!;
    /// <summary>What hides the rows that are scrolled out of view.</summary>
    [Stored] private Transform[] _contentTransforms = [];
    /// <summary>The cells of the upper and of the lower half.</summary>
    [Stored] private Image[] _gridBackgrounds = [];
    [Stored] private Sprite _defaultGridSprite = null!, _smallGridSprite = null!, _splitSmallGridSprite = null!;
    [Stored] private Image _frame = null!;
    /// <summary>How much larger than the cells in view the frame is.</summary>
    [Stored] private Vector2 _frameMargin;
    [Stored] private Transform _effects = null!;

    private readonly StateChangedEvent _stateChangedEvent = new();
    private GameController _gameController = null!;
    private bool _isInited;

    public event Action StateChanged
    {
        add => _stateChangedEvent.Event += value;
        remove => _stateChangedEvent.Event -= value;
    }

    /// <summary>The cells stand, and no holder yet.</summary>
    public event Action? CellsCreated;
    public event Action? Inited, Cleared;

    /// <summary>By column, then by row. Without any while the page is closed.</summary>
    public Cell[,] Cells { get; private set; } = new Cell[0, 0];
    public float CellSize => _spacing;
    public float BoardSpacing => _boardSpacing;
    public GridListView ListView => _listView;

    /// <summary>While false, changes are only noted; they are announced once, together, when it is true again.</summary>
    public bool IsStateChangedAllowed { set => _stateChangedEvent.IsInvokeAllowed = value; }

    /// <summary>Column by column, each from the top.</summary>
    public IEnumerable<Cell> AllCells => Cells.Cast<Cell>();
    public IEnumerable<TokenWrapper> Holders => AllCells.Where(static c => !c.IsEmpty).Select(static c => c.TokenWrapper!);

    private static bool HasTwoHalves => CurrentGridHeight > MinGridHeight;

    /// <summary>Cells and tokens. <see cref="FinishInit"/> follows.</summary>
    public void Init(GameController gameController)
    {
        _gameController = gameController;
        // A save of the board while it is half built would lose the rest.
        IsStateChangedAllowed = false;
        LayOut();
        CreateCells();
        CellsCreated.Raise();

        foreach (var data in gameController.MergeDataManager.GetTokens())
            Restore(data);
        foreach (var cell in AllCells)
            cell.OnSetupOnGrid();
        foreach (var holder in Holders.Where(h => !IsGridLocked(h.I, h.J)))
            ReleaseTokenModifier<HiddenTokenModifier>(holder.Token);
    }

    public void FinishInit()
    {
        IsStateChangedAllowed = true;
        _isInited = true;
        Inited.Raise();
    }

    /// <summary>Gives cells, holders, locks and effects back to their pools.</summary>
    public void Clear()
    {
        _isInited = false;
        foreach (var cell in AllCells)
            MergePool.Release(cell);
        Cells = new Cell[0, 0];
        ReleaseLocks();
        foreach (var effect in _effects.Object.Children.ToArray())
            effect.Get<BasePoolableVfxView>()!.Release();
        Cleared.Raise();
    }

    public bool Contains(int i, int j) => (uint)i < Cells.GetLength(0) && (uint)j < Cells.GetLength(1);
    public bool IsGridLocked(int i, int j) => _gameController.MergeDataManager.MergeLocks[i, j];
    public Cell CellOf(TokenWrapper holder) => Cells[holder.I, holder.J];
    public Vector2 GetTokenPosition(int i, int j) => Cells[i, j].Transform.Position.AsVector2();

    /// <summary>The middle of a cell, seen from the grid.</summary>
    public Vector2 GetLocalPosition(int i, int j)
    {
        var gap = !HasSecondField ? 0 : j < SplitRow ? _boardSpacing / 2 : -_boardSpacing / 2;
        return new(_spacing * (i - (CurrentGridWidth - 1) / 2f), _spacing * ((CurrentGridHeight - 1) / 2f - j) + gap);
    }

    public void SetDropEnabled(bool isEnabled)
    {
        foreach (var cell in AllCells)
            cell.IsDropEnabled = isEnabled;
    }

    /// <summary>Plays an effect of the pool that scrolls with the board and does not outlast it.</summary>
    public BasePoolableVfxView? PlayEffect(string key, Vector3 position)
    {
        if (VFX.Get<BasePoolableVfxView>(key) is not { } effect)
            return null;
        effect.Object.SetupToParent(_effects.Object);
        effect.Play(position);
        return effect;
    }

    /// <summary>Takes a looping effect over from its holder, which may be gone before the effect has faded.</summary>
    public void FadeOutEffect(BasePoolableVfxView effect, float seconds)
    {
        effect.Object.SetParent(_effects.Object);
        effect.Object.SetLayer(_effects.Object.Layer, withChildren: true);
        // The holder's return to the pool has ended the use of all that hung below it.
        effect.Object.BeginUse();
        DelayedCall.Run(effect, seconds, effect.Release);
        effect.Stop();
    }

    /// <summary>Off while a lesson points at places on the board, which then shows its first rows.</summary>
    public void SetScrollEnabled(bool isEnabled)
    {
        if (!isEnabled)
            _listView.SetPosition(0);
        _listView.Enabled = _listView.BoxCollider!.Enabled = isEnabled && HasTwoHalves && FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.SecondFieldScroll);
    }

    /// <summary>Scrolls as far as it takes. A finger cannot scroll a screen that is full of tokens.</summary>
    public Task ShowRow(int j)
    {
        const float ScrollTime = 0.5f;
        if (!_listView.Enabled)
            return Task.CompletedTask;
        // It may still coast after a push of the wheel, and would carry the row away from whoever points at it.
        _listView.SetPosition(_listView.ContainerNormalizedPosition.Clamp01());
        var (rows, hidden) = ((float)MinGridHeight, _listView.ContainerNormalizedPosition * MinGridHeight);
        return j < hidden || j + 1 > hidden + rows ? _listView.ScrollTo((j < hidden ? j : j + 1 - rows) / rows, ScrollTime) : Task.CompletedTask;
    }

    private void LayOut()
    {
        var isSmall = IsSmallField;
        var scale = isSmall && _gameController.IsMainBoard ? 1.2f : 1;
        Transform.SetLocalScaleXY(scale);
        var half = _spacing * MinGridHeight + _boardSpacing;
        var ownSprite = _gameController.IsMainBoard ? null : AdditionalGridEventDataManager.CurrentContent?.GridSprite;
        for (var i = 0; i < _gridBackgrounds.Length; i++)
        {
            var background = _gridBackgrounds[i];
            background.Object.SetActive(i == 0 || HasTwoHalves);
            background.Sprite = ownSprite ?? (!isSmall ? _defaultGridSprite : HasSecondField ? _splitSmallGridSprite : _smallGridSprite);
            background.SetNativeSize();
            background.Transform.SetLocalPositionY(HasTwoHalves ? half * (0.5f - i) : 0);
        }
        _frame.Size = _gridBackgrounds[0].Size * scale + _frameMargin;
        foreach (var content in _contentTransforms)
            content.Object.SetActive(HasTwoHalves);

        _listElement.Size = (_listView.BoxCollider!.Size + new Vector2(0, HasTwoHalves ? half : 0)) / scale;
        _listView.Initialize();
        _listView.KeepsStill = IsThingAt;
        _listView.SetPosition(0);
        SetScrollEnabled(true);
    }

    private void CreateCells()
    {
        Cells = new Cell[CurrentGridWidth, CurrentGridHeight];
        for (var i = 0; i < Cells.GetLength(0); i++)
            for (var j = 0; j < Cells.GetLength(1); j++)
            {
                var cell = Cells[i, j] = MergePool.Get<Cell>("Cell")!;
                cell.SetupToParent(this);
                cell.Transform.SetLocalPositionXY(GetLocalPosition(i, j));
                cell.Init(i, j);
                cell.SetSize(_spacing);
            }
    }

    private void Restore(TokenData data)
    {
        if (!Contains(data.I, data.J) || !Cells[data.I, data.J].IsEmpty)
        {
            Log.Warning($"[MergeGrid] No cell for the saved token ({data}); it goes to the reward queue.");
            _gameController.RewardManager.AddReward(new RewardConfig.TokenConfig(data.Type, data.Level));
            _stateChangedEvent.Invoke();
            return;
        }
        if (IsGridLocked(data.I, data.J) && data.Modifier is not HiddenTokenModifier)
            data.PushModifier(new HiddenTokenModifier());
        CreateHolder(data);
    }

    private TokenWrapper CreateHolder(TokenData data)
    {
        var holder = MergePool.Get<TokenWrapper>(TokenWrapper.PoolKey)!;
        holder.Init(data, _gameController);
        holder.SetSize(_spacing);
        Cells[data.I, data.J].SetupToken(holder);
        return holder;
    }
}
