using Lumora.Data;
using Lumora.Events;

namespace Lumora.Merge;

/// <summary>
/// The cells of one board on screen, built from the board's save each time its page opens. Every change of the board's content goes through this
/// class and ends in <see cref="StateChanged"/>. The rules of merging are in the controller.
/// </summary>
public sealed partial class MergeGrid : Component
{
    [Stored] private float _spacing = 2.04f;
    [Stored] private float _boardSpacing;
    [Stored] private GridListView _listView = null!;
    [Stored] private ListElement _listElement = null!;
    /// <summary>The objects that hide the rows scrolled out of view. They are only active on a board with two halves.</summary>
    [Stored] private Transform[] _contentTransforms = [];
    /// <summary>The pictures behind the cells of the upper and the lower half.</summary>
    [Stored] private Image[] _gridBackgrounds = [];
    [Stored] private Sprite _defaultGridSprite = null!, _smallGridSprite = null!, _splitSmallGridSprite = null!;
    [Stored] private Image _frame = null!;
    /// <summary>How much larger than the visible cells the frame is, in units of the world.</summary>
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

    /// <summary>Raised when the cells have been created and are still empty.</summary>
    public event Action? CellsCreated;
    public event Action? Inited, Cleared;

    /// <summary>The cells, by column and row. There are none while the page is closed.</summary>
    public Cell[,] Cells { get; private set; } = new Cell[0, 0];
    public float CellSize => _spacing;
    public float BoardSpacing => _boardSpacing;
    public GridListView ListView => _listView;

    /// <summary>
    /// Whether <see cref="StateChanged"/> is raised for each change. While this is false, changes are collected, and then raise it once.
    /// </summary>
    public bool IsStateChangedAllowed { set => _stateChangedEvent.IsInvokeAllowed = value; }

    /// <summary>All cells, column by column, each from the top.</summary>
    public IEnumerable<Cell> AllCells => Cells.Cast<Cell>();
    public IEnumerable<TokenWrapper> Holders => AllCells.Where(static c => !c.IsEmpty).Select(static c => c.TokenWrapper!);

    private static bool HasTwoHalves => CurrentGridHeight > MinGridHeight;

    /// <summary>Creates the cells and the tokens. <see cref="FinishInit"/> must follow.</summary>
    public void Init(GameController gameController)
    {
        _gameController = gameController;
        // If the board were saved while it is half built, the rest would be lost.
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

    /// <summary>Empties the board on screen: returns its cells, tokens, locks and effects to their pools.</summary>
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

    /// <summary>Returns the middle of a cell in the coordinates of the grid.</summary>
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

    /// <summary>Plays a pooled effect that scrolls with the board and ends with it at the latest.</summary>
    public BasePoolableVfxView? PlayEffect(string key, Vector3 position)
    {
        if (VFX.Get<BasePoolableVfxView>(key) is not { } effect)
            return null;
        effect.Object.SetupToParent(_effects.Object);
        effect.Play(position);
        return effect;
    }

    /// <summary>Lets a looping effect fade out by itself, because the token that started it may be gone before that.</summary>
    public void FadeOutEffect(BasePoolableVfxView effect, float seconds)
    {
        effect.Object.SetParent(_effects.Object);
        effect.Object.SetLayer(_effects.Object.Layer, withChildren: true);
        // The holder's return to the pool has ended the use of everything below it, including this effect.
        effect.Object.BeginUse();
        DelayedCall.Run(effect, seconds, effect.Release);
        effect.Stop();
    }

    /// <summary>Switches scrolling on or off. It is off while a lesson points at places on the board, which then shows its first rows.</summary>
    public void SetScrollEnabled(bool isEnabled)
    {
        if (!isEnabled)
            _listView.SetPosition(0);
        _listView.Enabled = _listView.BoxCollider!.Enabled = isEnabled && HasTwoHalves && FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.SecondFieldScroll);
    }

    /// <summary>Scrolls until the row is in view. Lessons need this, because a finger cannot scroll a screen that is full of tokens.</summary>
    public Task ShowRow(int j)
    {
        const float ScrollTime = 0.5f;
        if (!_listView.Enabled)
            return Task.CompletedTask;
        // The board may still be coasting after a turn of the mouse wheel, which would carry the row out of view again.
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
