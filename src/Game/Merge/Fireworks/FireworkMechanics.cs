using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>The rules of fireworks. A firework flies to one token that an order still lacks, and lowers its level or ticks it off.</summary>
public sealed class FireworkMechanics : BaseMergeMechanic
{
    private const double WindUpTime = 0.5, FlightTime = 1.3, AfterglowTime = 1;

    /// <summary>The share of the screen's width up to which the order of a firework counts as in view.</summary>
    private const float RightEdge = 0.95f;
    /// <summary>The share of the screen's width from which on a firework's order counts as in view.</summary>
    private const float LeftEdge = 0.05f;
    /// <summary>Replaces <see cref="LeftEdge"/> while the post with the invitations stands at the left end of the order strip.</summary>
    private const float LeftEdgeBesidePost = 0.15f;

    private static FireworkMechanics? _instance;

    public static event Action? FireworkLaunched;

    private TaskList Strip => Game.GetMechanics<TasksMechanics>()!.TaskList;

    /// <summary>Whether an order on the open board wants a token that this kind of firework can help with.</summary>
    public static bool CanBeLaunched(TokenType fireworkType) => _instance?.Strip.GetValidElement(fireworkType) != null;

    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Game.RegisterTokenFactory<FireworkTokenModifier, TokenFirework>("TokenFirework");
        Game.ClickEventSender.Subscribe(new ModifierTypeCheckListener<FireworkTokenModifier>((sender, _) => OnFireworkClick(sender.Wrapper.Token)));
    }

    public override void Subscribe()
    {
        _instance = this;
        BaseToken.UseCalled += OnFireworkClick;
    }

    public override void Unsubscribe()
    {
        _instance = null;
        BaseToken.UseCalled -= OnFireworkClick;
    }

    /// <summary>
    /// Returns the points of a firework's flight from the board to an order. The flight swings to the right and loops around the board, twice from
    /// the lower rows.
    /// </summary>
    private static Vector3[] WayTo(Vector3 target, Vector3 start)
    {
        var (rise, end) = (start.X < 0 ? 0 : 0.15f, target.Y - 0.4f);
        (float X, float Y)[] way = start.Y >= -2
            ?
            [
                (0, -6), (9, start.Y + (start.X < 2 ? 8 : 0) + (-6 - start.Y) * rise), (9, -6),
                (target.X, end), (-9, -6), (-9, end - 0.1f * (end + 6)),
            ]
            :
            [
                (0, 4.5f), (7.5f, start.Y + (4.5f - start.Y) * rise), (7.5f, 4.5f),
                (0, -6), (-7.5f, 4.5f), (-7.5f, -6),
                (target.X + 0.4f, end), (6.75f, -6), (6.75f, end - 0.25f * (end + 6)),
            ];
        return Array.ConvertAll(way, point => new Vector3(point.X, point.Y, start.Z));
    }

    private static Tween PlayFlight(TokenFirework firework, Vector3 target)
    {
        var holder = firework.Wrapper.Transform.SetPositionZ(target.Z - 1);
        var way = WayTo(target, holder.Position);
        var path = new MotionPath(PathKind.Bezier, holder.Position, way);
        var (aim, step) = (path.Direction(0), path.At(0.001f) - holder.Position);

        // While the wick burns, the firework takes aim and backs off a little.
        var turn = float.RadiansToDegrees(MathF.Atan2(aim.Y, aim.X)) - TokenFirework.NoseAngle;
        Tween.Float(static () => 0, z => holder.LocalAngles = new(0, 0, z), turn, 0.48).With(Eases.OutQuad).BindTo(holder);
        holder.MoveLocalTo(-2 * step.AsVector2(), 0.4).With(Eases.InOutSine);
        firework.PlayFlight();
        Sounds.Merge.m_obj_light.PlaySound();
        return holder.MoveAlong(PathKind.Bezier, way, FlightTime, front: Vector2.UnitX).With(Eases.InQuad).After(WindUpTime).OnStart(firework.RotateForFlight);
    }

    private static void GiveBack(TokenWrapper holder)
    {
        holder.Transform.KillTweens();
        (holder.LocalPosition, holder.Transform.LocalAngles) = (new(0, 0, TokenWrapper.RestingZ), Vector3.Zero);
        holder.ReloadToken();
    }

    private bool IsAtEdge(TaskCell target)
    {
        var x = CameraManager.GetCamera(target.Object.Layer, true)!.WorldToViewport(target.Position).X;
        return x >= RightEdge || x <= (Game.MetaMergeNotificationViewsHolder.ThereAreAliveNotifications ? LeftEdgeBesidePost : LeftEdge);
    }

    private void OnFireworkClick(BaseToken token)
    {
        if (token is not TokenFirework firework || firework.Alive.IsCancellationRequested || firework.Wrapper.IsDisabled)
            return;
        if (Strip.GetValidElement(firework.Type) is not { } card || card.GetCellForFirework(firework.Type) is not { } target)
            Game.Refuse(Texts.Page.Merge.NoTarget, firework.Wrapper.Position with { Z = -15 });
        else if (!Strip.UpdateElementsInProgress && !Strip.ScrollInProgress)
            Launch(firework, card, target).Forget();
    }

    private async Task Launch(TokenFirework firework, TaskListElement card, TaskCell target)
    {
        var (holder, opening, inUse) = (firework.Wrapper, Game.WhileOpen, firework.Alive);
        using var input = new BlockerScope(LayerHelper.Popup, true);
        using var held = new HolderHold(holder);
        using var launch = CancellationTokenSource.CreateLinkedTokenSource(opening, inUse, card.Alive);
        var isSpent = false;
        try
        {
            FireworkLaunched.Raise();
            if (IsAtEdge(target))
                await Strip.ScrollTo(card).WaitAsync(launch.Token);
            Game.SelectedToken = null;
            await PlayFlight(firework, target.Position).Completed(launch.Token);
            // A card stays on the strip a moment longer than its order exists.
            if (!Game.TaskGenerationSystem.DataManager.GetTasks().Contains(card.Data))
                return;

            using (Game.Grid.ChangeTogether())
            {
                card.ApplyBooster(firework.Type, target, firework.ModeParam);
                Game.Grid.Remove(firework, release: false);
                isSpent = true;
            }
            firework.PlayFirework(target.Transform);
            target.Bounce();
            Sounds.Merge.energy_burst_tap.PlaySound();
            await Wait.Seconds(AfterglowTime, opening);
        }
        finally
        {
            if (isSpent && Engine.Game.IsRunning)
                MergePool.Release(holder);
            else if (!opening.IsCancellationRequested && !inUse.IsCancellationRequested)
                GiveBack(holder);
        }
    }
}
