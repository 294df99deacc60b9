using Velmoran.AssetManagement;

namespace Lumora.House;

/// <summary>
/// A room's place in the house, which always exists. The room's view comes with <see cref="Load"/>, unless the room is locked or still being
/// downloaded, and goes with <see cref="Unload"/>.
/// </summary>
public sealed class RoomBasis : Element
{
    /// <summary>The folder below which each room's pictures lie, in a folder of the room's name.</summary>
    public const string PicturesFolder = "Rooms";

    private const float SeparatorZ = -21;

    [Stored] private Room _room;
    [Stored] private Vector2 _boundary;
    /// <summary>The points at which the house stops, one for each part of the room.</summary>
    [Stored] private List<Vector2> _stickPoints = [];
    /// <summary>Nola's place in each part, measured from the point at which the house stops.</summary>
    [Stored] private List<Vector2> _girlPositions = [];
    [Stored] private RoomLock _lock = null!;
    [Stored] private RoomDownloadInfoView _downloadInfoView = null!;
    [Stored] private Image _roomViewPlaceholder = null!;
    [Stored] private ParticleSystem _dust = null!;
    [Stored] private Sprite _separatorSprite = null!;

    private Image? _leftSeparator, _rightSeparator;
    private RoomDownloadingHandler? _awaited;
    /// <summary>Keeps the room's bundle, and so its pictures, while other pages are open, which makes the way home short.</summary>
    private OperationHandle? _pictures;
    private bool _isFocused, _isDownloadingCompletedOnce;
    /// <summary>The number of unloads so far. A load that finds another number after a wait is no longer wanted.</summary>
    private int _unloads;

    public static event Action<RoomBasis>? ViewLoaded;
    /// <summary>Raised at every load of a locked room.</summary>
    public static event Action<RoomBasis>? LockedViewLoaded;

    public Room Room => _room;
    public RoomView? RoomView { get; private set; }
    public int CurrentStickyPointIndex { get; private set; }
    public bool IsUnlocked => _room.IsUnlocked();
    public RoomDownloadingHandler DownloadingHandler => HouseManager.GetRoomDownloadingHandler(_room);
    public Vector2 Boundary { get => _boundary; set => _boundary = Vector2.Max(value, new(0.0001f)); }
    public IReadOnlyList<Vector2> StickPoints => _stickPoints;
    public IReadOnlyList<Vector2> GirlPositions => _girlPositions;

    public Task<bool> IsDownloaded() => DownloadingHandler.IsDownloaded();
    public Task<bool> IsDownloadedHighRes() => DownloadingHandler.IsDownloadedHighRes();
    public Task<bool> IsDownloadedLowRes() => DownloadingHandler.IsDownloadedLowRes();
    public Task DoHideLocks() => _lock.DoHideLocks();

    /// <summary>Makes the room's view. It never waits for a download: a room that is not on the device appears by itself when it has come.</summary>
    public async Task Load(bool fadeDownloadProgress = false, bool animatedHideLocks = false)
    {
        _roomViewPlaceholder.Object.SetActive(false);
        if (RoomView != null)
            return;
        var unloads = _unloads;
        var isHere = await IsDownloaded() || DownloadingHandler.State == DownloadingHandlerState.Completed;
        if (unloads != _unloads)
            return;
        if (!IsUnlocked)
        {
            LockedViewLoaded.Raise(this);
            _downloadInfoView.Hide();
            return;
        }

        _lock.HideLock();
        if (!isHere)
        {
            AwaitDownload();
            return;
        }
        if (!fadeDownloadProgress)
            _downloadInfoView.Hide();
        var isMade = await MakeView(unloads);
        if (isMade && animatedHideLocks)
            await _lock.DoHide();
        else if (isMade)
            _lock.Hide();
        if (!fadeDownloadProgress)
            return;
        Unveil().Forget();
        _downloadInfoView.HideAsync().Forget();
    }

    public void Unload()
    {
        _unloads++;
        _roomViewPlaceholder.Object.SetActive(true);
        StopAwaitingDownload();
        _isDownloadingCompletedOnce = false;
        _lock.StopLoop();
        var view = RoomView;
        RoomView = null;
        if (view != null)
            view.Object.Destroy();
    }

    /// <summary>
    /// Frees the memory of the room's pictures. Call it after <see cref="Unload"/>, for a room that is not the next one to be seen.
    /// </summary>
    public void FreePictures()
    {
        _pictures?.Release();
        _pictures = null;
        Sprite.Free($"{PicturesFolder}/{_room}");
    }

    /// <summary>Lifts the veil from a view that has come while the player looks at the veil. It ends when the room can be seen.</summary>
    public Task Unveil() => RoomView != null ? _lock.Unveil(RoomView.Prepare(CurrentStickyPointIndex)) : Task.CompletedTask;

    /// <summary>The point at which the house stops for a part of the room. A negative index is the first part.</summary>
    public Vector2 GetStickyPosition(int index) => LocalPosition2D + _stickPoints[Math.Max(0, index)];
    /// <summary>Nola's place in a part of the room. A negative index is the middle of the room.</summary>
    public Vector2 GetGirlPosition(int index) => index < 0 ? LocalPosition2D : GetStickyPosition(index) + _girlPositions[index];
    public bool CanSideScroll(bool increment) => increment ? CurrentStickyPointIndex < _stickPoints.Count - 1 : CurrentStickyPointIndex > 0;

    public int FindClosestStickyPoint(RoomBasis other)
    {
        var from = other.GetStickyPosition(other.CurrentStickyPointIndex);
        return _stickPoints.Count == 0 ? 0 : Enumerable.Range(0, _stickPoints.Count).MinBy(i => Vector2.DistanceSquared(GetStickyPosition(i), from));
    }

    public void SetCurrentStickyPoint(int index, bool roomSwitched)
    {
        if (!IsUnlocked && !roomSwitched)
            _lock.StopLoop(CurrentStickyPointIndex);
        CurrentStickyPointIndex = Math.Max(0, Math.Min(index, _stickPoints.Count - 1));
        if (!IsUnlocked)
            _lock.LoopLockAnimation(CurrentStickyPointIndex);
    }

    public void OnFocus(bool isFocused)
    {
        if (_isFocused == isFocused)
            return;
        _isFocused = isFocused;
        if (isFocused)
            _dust.Play();
        else
            _dust.Stop();
    }

    /// <param name="offset">The gap between two rooms, in whose middle the separator stands.</param>
    public void CreateLeftSeparator(float offset) => PlaceSeparator(ref _leftSeparator, -(_boundary.X + offset) / 2);
    /// <inheritdoc cref="CreateLeftSeparator"/>
    public void CreateRightSeparator(float offset) => PlaceSeparator(ref _rightSeparator, (_boundary.X + offset) / 2);

    protected override void OnDestroy()
    {
        StopAwaitingDownload();
        _pictures?.Release();
    }

    private async Task<bool> MakeView(int unloads)
    {
        var isLowRes = !await IsDownloadedHighRes();
        if ((isLowRes ? RoomConfigs.GetRoomAssetReferenceLowRes(_room) : RoomConfigs.GetRoomAssetReference(_room)) is not { } reference)
        {
            _roomViewPlaceholder.Object.SetActive(true);
            return false;
        }
        var made = await Assets.InstantiateAsync(reference, Position, Quaternion.Identity, Transform, cancellationToken: Alive);
        if (unloads != _unloads || RoomView != null)
        {
            made.Destroy();
            return false;
        }
        _pictures ??= Addressables.Load<SceneObject>(reference);
        made.Transform.LocalPosition = Vector3.Zero;
        RoomView = made.Get<RoomView>()!;
        RoomView.Init(isLowRes);
        ViewLoaded.Raise(this);
        if (_isFocused && HouseManager.IsLoaded)
            await RoomView.HoldBackUntilDrawn(CurrentStickyPointIndex);
        return unloads == _unloads;
    }

    private void AwaitDownload()
    {
        StopAwaitingDownload();
        var handler = _awaited = DownloadingHandler;
        _downloadInfoView.Show(handler.State);
        handler.SetProgressTracker(_downloadInfoView);
        handler.StateChanged += OnDownloadStateChanged;
        _downloadInfoView.RetryButtonClicked += handler.Download;
        if (handler.State == DownloadingHandlerState.None)
            handler.Download();
    }

    private void StopAwaitingDownload()
    {
        if (_awaited is not { } handler)
            return;
        _awaited = null;
        handler.SetProgressTracker(null);
        handler.StateChanged -= OnDownloadStateChanged;
        _downloadInfoView.RetryButtonClicked -= handler.Download;
    }

    private void OnDownloadStateChanged(DownloadingHandlerState state)
    {
        var wasCompleted = _isDownloadingCompletedOnce;
        _isDownloadingCompletedOnce = state == DownloadingHandlerState.Completed;
        // When several callers wait for one download, each wait reports its end.
        if (RoomView != null || (wasCompleted && _isDownloadingCompletedOnce))
            return;
        _downloadInfoView.Show(state);
        if (_isDownloadingCompletedOnce)
            Load(fadeDownloadProgress: true).Forget();
    }

    private void PlaceSeparator(ref Image? separator, float x)
    {
        if (separator == null)
        {
            separator = new SceneObject("Separator", Object) { Layer = Object.Layer }.Add<Image>();
            separator.Sprite = _separatorSprite;
            separator.Size = _separatorSprite.Size / _separatorSprite.PixelsPerUnit;
        }
        separator.Transform.LocalPosition = new(x, 0, SeparatorZ);
    }
}
