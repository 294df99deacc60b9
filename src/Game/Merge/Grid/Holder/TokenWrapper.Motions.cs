namespace Lumora.Merge;

// The motions of a token. The holder always stands on its cell, and only the view inside it glides and flies.
public sealed partial class TokenWrapper
{
    private const float GlideTime = 0.2f, FlightTime = 0.676f, LandingTime = 0.7f, DustTime = 0.55f, EdgeTime = 0.3f;
    private const float DefaultDragZ = -10;
    // Quick taps on a generator keep flights overlapping for long, and each takes a depth of its own. These limits keep them from passing the camera.
    private const float NearestDragZ = -35, NearestWorldZ = -48;

    [Stored] private Curve _spawnMoveEase = null!;

    private Tween? _glide, _flight, _landing;

    /// <summary>Whether the token is flying to its cell. This holds from the start of its flight to the end of its last bounce.</summary>
    public bool IsLanding => IsAwaited || _landing is { IsRunning: true };

    /// <summary>The depth of tokens that are lifted off the board. Each flight takes a depth nearer to the camera than those under way.</summary>
    public static float DragZPosition { get; set; } = -25;

    /// <summary>
    /// Lets the token glide back to its cell after a drop that changed nothing. After a mere tap it has not moved, and no sound is played.
    /// </summary>
    public void Return(bool wrongMerge)
    {
        if (_wasMovedByDrag)
            (wrongMerge ? Sounds.Merge.m_obj_false : Sounds.Merge.m_obj_drop).PlaySound();
        _dragElement.Centre();
        if (_flight is not { IsRunning: true } && Token.Transform.LocalPosition != Vector3.Zero)
            GlideHome();
    }

    /// <summary>Moves the token to a new cell. Its record changes at once, and its picture glides after.</summary>
    public void Place(int i, int j)
    {
        var seenAt = Token.Transform.Position.AsVector2();
        _dragElement.Centre();
        LocalPosition2D = Vector2.Zero;
        Token.Transform.SetPositionXY(seenAt);
        _flight?.Kill();
        GlideHome();
        Token.Place(i, j);
    }

    /// <summary>Lets a new token hop onto its cell from the place where it was produced.</summary>
    /// <param name="startScale">The scale at the start, or zero for the usual one.</param>
    /// <param name="callback">Called at the end, also when the token was merged or swapped on its way, but not when the holder was released.</param>
    public void SpawnedFrom(Vector3 spawnPosition, Vector3 startScale, Action? callback)
    {
        if (!GameController.Grid.IsInView(this))
        {
            FadeOutAtEdge();
            if (GameController.Grid.IsOnBoard(spawnPosition))
                spawnPosition = GameController.Grid.ListView.NearestInView(spawnPosition);
        }
        var start = _container.ToLocal(spawnPosition with { Z = spawnPosition.Z - 3 });
        Token.Transform.LocalPosition = start with { Z = MathF.Min(start.Z, DefaultDragZ) };
        Fly(new(0, 0, Token.Transform.LocalPosition.Z), TakeDepth(), startScale, (1.7f, 0.2f), (0.8f, 0.2f), (1.1f, 0.2f), (1, 0.1f));
        Land(callback)
            .InsertCall(DustTime, () => PlayEffect("SpawnDustVfx", Position.Z + 0.25f));
    }

    /// <summary>Lets the token shrink away towards a place in the world, as if it were sucked in.</summary>
    public void MoveTo(Vector3 spawnPosition, Vector3 startScale, Action? callback)
    {
        var depth = TakeDepth();
        Token.Transform.SetLocalPositionZ(depth);
        Fly(_container.ToLocal(spawnPosition with { Z = spawnPosition.Z - 3 }), depth, startScale, (1.1f, 0.2f), (0.3f, 0.2f), (0.4f, 0.2f), (0, 0.1f));
        Land(callback);
    }

    /// <summary>Flies the token to the card of the order that takes it. The token can no longer be dragged.</summary>
    public Task FlyTo(Transform target)
    {
        _dragElement.LetGo();
        _dragElement.CanDrag = false;
        StopPulse();
        _glide?.Kill();
        _flight?.Kill();
        var depth = TakeDepth();
        var view = Token.Transform;
        view.KillTweens();
        var start = view.SetPositionZ(target.Position.Z - 2).Position.AsVector2();
        ScaleSteps(view, (1.3f, 0.2f), (target.WorldScale.X / _container.WorldScale.X, 0.3f));
        // The target is read in every frame, because the order's card may still be on its way to the front of the strip.
        _flight = Tween.Progress(t => view.SetPositionXY(Vector2.Lerp(start, target.Position.AsVector2(), t)), 0.5)
            .With(Eases.InSine).OnKilled(() => FreeDepth(depth)).BindTo(view);
        return _flight.Ended(Alive).DoneWith(Alive);
    }

    private static float TakeDepth() => DragZPosition = MathF.Max(DragZPosition - 1, NearestDragZ);

    private static void FreeDepth(float depth)
    {
        if (DragZPosition == depth)
            DragZPosition = DefaultDragZ;
    }

    // The token stays lifted until it is back. Otherwise it would pass under its neighbours and under the edge of the board.
    private void GlideHome()
    {
        var view = Token.Transform;
        _glide?.Kill();
        _glide = view.MoveLocalTo(Vector2.Zero, GlideTime).With(Eases.OutBack).OnCompleted(() => view.SetLocalPositionZ(0));
    }

    private void Fly(Vector3 end, float depth, Vector3 startScale, params ReadOnlySpan<(float Scale, float Seconds)> scaleSteps)
    {
        IsCheckEnabled = true;
        var view = Token.Transform;
        view.KillTweens();
        view.SetLocalScaleXY(startScale == Vector3.Zero ? new Vector2(0.65f) : startScale.AsVector2());
        var start = view.LocalPosition;
        var bend = new Vector3(start.X * 0.5f + (start.X > 0 ? -0.9f : 0.9f), start.Y * 0.5f, start.Z);
        _flight = view.MoveLocalAlong(PathKind.Smooth, [bend, end], FlightTime).With(_spawnMoveEase)
            .OnCompleted(() => view.SetLocalPositionZ(0))
            .OnKilled(() => FreeDepth(depth));
        ScaleSteps(view, scaleSteps);
    }

    // A row that is scrolled out of view is reached at the edge of the board.
    private void FadeOutAtEdge()
    {
        _container.Position = GameController.Grid.ListView.NearestInView(Position);
        Tween.Float(() => _container.Opacity, opacity => _container.Opacity = opacity, 0, EdgeTime).After(FlightTime - EdgeTime).BindTo(_container)
            .OnKilled(() => (_container.LocalPosition, _container.Opacity) = (Vector3.Zero, 1));
    }

    // The landing is bound to the holder and not to the view, which a merge may replace meanwhile.
    private Sequence Land(Action? callback)
    {
        _landing?.Kill(complete: true);
        var landing = new Sequence().Interval(LandingTime);
        _landing = landing.OnCompleted(() => callback?.Invoke()).BindTo(this);
        return landing;
    }
}
