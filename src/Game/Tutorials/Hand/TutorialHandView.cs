namespace Lumora.Tutorials;

/// <summary>
/// A hand that shows what to touch: it presses, drags or follows a path. A new movement ends the last one at once. The
/// <see cref="TutorialPool"/> lends it.
/// </summary>
public sealed partial class TutorialHandView : Component, Velmoran.ObjectPool.IReceivable, Velmoran.ObjectPool.IReleasable
{
    private const float Pause = 1;
    /// <summary>The place right of which the hand comes from the left, because the screen's edge would cut it off, in units of the world.</summary>
    private const float RightSide = 4.3f;
    /// <summary>The distance to the screen's lower edge below which the hand comes from above, in units of the world.</summary>
    private const float Foot = 1.5f;
    /// <summary>The hand's scale on the lowest screens, where all that it points at is smaller too.</summary>
    private const float SmallestSize = 0.72f;

    [Stored] private Transform _scaleContainer = null!;
    /// <summary>Mirrors the hand, so that it comes from the left or from above.</summary>
    [Stored] private Transform _side = null!;
    /// <summary>The drawn hand. Drags move it within the hand's root, which stays where it is.</summary>
    [Stored] private SkeletonTutorialHandView _skeletonView = null!;

    private CancellationTokenSource _cancellation = new();
    private Transform? _pointTarget;
    private Vector3? _distance;

    /// <summary>Raised when a press has reached its depth.</summary>
    public static event Action<TutorialHandView>? DoPush;

    /// <summary>Raised when the hand has been hidden, alone or together with its parent.</summary>
    public event Action? Disabled;

    public Transform SkeletonViewTransform => _skeletonView.Transform;
    public Transform? PointTarget => _pointTarget;

    /// <summary>Start and end of the drag on show, relative to the hand's root. Null when the hand drags nothing.</summary>
    public (Vector2 From, Vector2 To)? Way { get; private set; }

    public void Hide()
    {
        KillTween();
        _skeletonView.ForceHide();
    }

    public void KillTween()
    {
        Way = null;
        var ended = _cancellation;
        _cancellation = new();
        ended.Cancel();
        SkeletonViewTransform.KillTweens();
        Transform.KillTweens();
    }

    public void SetScale(float scale) => _scaleContainer.SetLocalScaleXY(scale);

    public void SetTarget(Transform? target) => (_pointTarget, _distance) = (target, null);

    /// <summary>Places the hand before a target without becoming its child. When the window changes its shape, the hand follows the target.</summary>
    public void StandBefore(Transform target, Vector3 distance)
    {
        (_pointTarget, _distance) = (target, distance);
        Transform.Position = target.Position + distance;
    }

    public Task DoPushSkeleton() => _skeletonView.Push();
    public Task DoShowAndPush() => DoPushSkeleton();

    public async Task DoHideAndUp()
    {
        await _skeletonView.ReleaseAndHide();
        Transform.KillTweens();
    }

    public async Task DoHide()
    {
        KillTween();
        await _skeletonView.FastHide();
    }

    public async Task PointOnce()
    {
        ComeFrom(SkeletonViewTransform.Position.X, IsAtFoot);
        await DoShowAndPush();
        DoPush.Raise(this);
        await DoHideAndUp();
    }

    public Task DoPointOnce() => PointOnce();

    /// <summary>Presses again and again.</summary>
    public void DoPoint()
    {
        KillTween();
        new Sequence()
            .Call(() =>
            {
                ComeFrom(SkeletonViewTransform.Position.X, IsAtFoot);
                _skeletonView.PushAgain();
            })
            .Interval(_skeletonView.PushTime)
            .Call(() =>
            {
                DoPush.Raise(this);
                _skeletonView.HideAgain();
            })
            .Interval(_skeletonView.HideTime)
            .Loop(-1).BindTo(Transform);
    }

    /// <summary>Drags one thing onto another again and again, and follows them when they move.</summary>
    /// <param name="lost">Called when one of the two is hidden or destroyed.</param>
    public void DoDrag(Transform from, Transform to, float duration, Action lost)
    {
        KillTween();
        new Sequence()
            .Call(() =>
            {
                if (from == null || to == null || !from.Object.Active || !to.Object.Active)
                {
                    lost();
                    return;
                }
                Transform.SetPositionXY(from.Position.AsVector2());
                ComeFrom(MathF.Max(from.Position.X, to.Position.X));
                _skeletonView.PushAgain();
            })
            .Interval(_skeletonView.PushTime)
            .Append(Tween.Progress(share => Transform.SetPositionXY(Vector2.Lerp(from.Position.AsVector2(), to.Position.AsVector2(), share)), duration))
            .Call(_skeletonView.HideAgain)
            .Interval(_skeletonView.HideTime + Pause)
            .Loop(-1).BindTo(Transform);
    }

    /// <summary>Drags once. Both places are relative to the hand's root.</summary>
    public async Task DoPointAndMoveOnce(Vector2 from, Vector2 to, float duration)
    {
        await Drag(from, to, duration);
        SkeletonViewTransform.SetLocalPositionXY(Vector2.Zero);
    }

    /// <summary>Drags again and again. Both places are relative to the hand's root.</summary>
    public void DoPointAndMove(Vector2 from, Vector2 to, float duration) => DragLoop(from, to, duration).Forget();

    /// <summary>Presses, and moves the whole hand to a place in the world.</summary>
    public async Task DoPushMoveAndHide(float duration, Vector2 position, bool loop)
    {
        do
        {
            KillTween();
            ComeFrom(MathF.Max(SkeletonViewTransform.Position.X, position.X));
            await DoShowAndPush();
            await Transform.MoveTo(position, duration).Completed(Alive);
            await DoHideAndUp();
        }
        while (loop);
    }

    public async Task DoPointPath(float duration, PathKind pathType, bool loop, Vector3[] path)
    {
        do
        {
            KillTween();
            if (path.Length == 0)
            {
                Log.Error("Path of tutorial hand is empty", this);
                return;
            }
            SkeletonViewTransform.SetLocalPositionXY(path[0].AsVector2());
            ComeFrom(Transform.Position.X + path.Max(static place => place.X));
            await DoShowAndPush();
            await SkeletonViewTransform.MoveLocalAlong(pathType, path, duration).Completed(Alive);
            await DoHideAndUp();
        }
        while (loop);
    }

    public void OnReceived()
    {
        Transform.LocalScale = Vector3.One;
        if (Object.Layer != LayerHelper.Tutorial)
            Object.SetLayer(LayerHelper.Tutorial, withChildren: true);
        Hide();
    }

    public void OnReleased()
    {
        SetTarget(null);
        KillTween();
        SetScale(1);
        SkeletonViewTransform.SetLocalPositionXY(Vector2.Zero);
    }

    protected override void OnEnable() => ScreenUtility.ResolutionChanged += OnResolutionChanged;

    protected override void OnDisable()
    {
        ScreenUtility.ResolutionChanged -= OnResolutionChanged;
        Disabled.Raise();
    }

    private bool IsAtFoot => CameraManager.GetFlatCamera(Object.Layer == LayerHelper.Tutorial ? LayerHelper.MessageBox : Object.Layer, true) is { } camera
        && SkeletonViewTransform.Position.Y < camera.Rect.Y + Foot;

    private void OnResolutionChanged(ScreenResolution resolution) => Reshaping.Follow(GoAlong, Alive).Forget();

    private void GoAlong()
    {
        if (_distance is not { } distance || _pointTarget == null)
            return;
        var way = _pointTarget.Position + distance - Transform.Position;
        Transform.Position += way;
        TutorialMask.Shift(way.AsVector2());
    }

    private void ComeFrom(float x, bool fromAbove = false)
    {
        var size = float.Lerp(1, SmallestSize, LowScreen.Share);
        _side.LocalScale = new(x > RightSide ? -size : size, fromAbove ? -size : size, 1);
    }

    private async Task DragLoop(Vector2 from, Vector2 to, float duration)
    {
        while (true)
        {
            await Drag(from, to, duration);
            await Wait.Seconds(Pause, _cancellation.Token);
        }
    }

    private async Task Drag(Vector2 from, Vector2 to, float duration)
    {
        KillTween();
        Way = (from, to);
        SkeletonViewTransform.SetLocalPositionXY(from);
        ComeFrom(Transform.Position.X + MathF.Max(from.X, to.X));
        await DoShowAndPush();
        await SkeletonViewTransform.MoveLocalTo(to, duration).Completed(Alive);
        await DoHideAndUp();
    }
}
