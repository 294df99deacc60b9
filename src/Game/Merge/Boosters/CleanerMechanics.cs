/*
 * Reuses the booster drag and drop, but decides for itself which tokens suit and what a drop does.
 * The dragged cleaner is remembered, so that tokens spawned during the drag are marked too. A drop
 * on a marked token leads to Apply, which plays the clips first and only then changes the grid.
 */
namespace Lumora.Merge;

/// <summary>The rules of cleaners. A cleaner removes the obstacles, waste or ice that it is made for, and may uncover a reward.</summary>
public sealed class CleanerMechanics : BoosterMechanics
{
    private const float ApproachTime = 0.2f;

    /// <summary>
    /// Set only while a cleaner is being dragged; null tells OnTokenSpawned that there is nothing
    /// to mark.
    /// </summary>
    private TokenWrapper? _currentWrapper;

    public override void Subscribe() => Game.Grid.Spawned += OnTokenSpawned;

    public override void Unsubscribe()
    {
        Game.Grid.Spawned -= OnTokenSpawned;
        _currentWrapper = null;
    }

    protected override void Register() => Register<CleanerTokenModifier, TokenCleaner>("TokenCleaner");

    protected override void OnBoosterDragStarted(WrapperGameSender sender, BaseGameEventParam? param)
    {
        _currentWrapper = sender.Wrapper;
        base.OnBoosterDragStarted(sender, param);
    }

    protected override void OnBoosterDragEnded(WrapperGameSender sender, BaseGameEventParam? param)
    {
        _currentWrapper = null;
        base.OnBoosterDragEnded(sender, param);
    }

    /// <summary>
    /// A token matches by its own type or by the type of the ice around it, so an unlisted token in
    /// listed ice still suits.
    /// </summary>
    protected override bool Suits(TokenWrapper booster, TokenWrapper other) =>
        booster.Token.TokenConfig is CleanerConfig { TargetTokens: var targets } && other.DragEnabled && other.TokenData.Modifier is not IBubbleTokenModifier
        && (targets.Contains(other.TokenData.Type) || (other.TokenData.Modifier is IceCubeTokenModifier ice && targets.Contains(ice.TokenType)));

    protected override void Apply(TokenWrapper booster, TokenWrapper target) => ApplyCleanerBooster(booster, target).Forget();

    private static DestructionRewardsParam? RewardsOf(BaseToken target) => target switch
    {
        TokenObstacleWaste waste => waste.Config.DestructionRewards,
        TokenIceCube ice => ice.Config?.DestructionRewards,
        TokenObstacle obstacle => obstacle.Config.DestructionRewards,
        _ => null,
    };

    private static Task PlayClean(BaseToken target) => target switch
    {
        TokenObstacleWaste waste => waste.PlayClean(),
        TokenObstacle obstacle => obstacle.PlayClean(),
        _ => Task.CompletedTask,
    };

    private void OnTokenSpawned(Cell cell)
    {
        if (_currentWrapper == null)
            return;
        // Must come before the new selection, which empties the list of dimmed cells. Otherwise a
        // token that has become suitable would turn bright but its idle animation would stay
        // stopped.
        Brighten();
        SelectCellsForBooster(_currentWrapper);
    }

    // Nothing changes before the clips have ended, so both tokens stay where they were when the page closes sooner.
    private async Task ApplyCleanerBooster(TokenWrapper cleaner, TokenWrapper target)
    {
        Game.SelectedToken = null;
        PlayEffect(UsageVfx, target);
        Sounds.Merge.m_box_break.PlaySound();
        using HolderHold heldCleaner = new(cleaner), heldTarget = new(target);
        var approach = cleaner.Token.Transform.MoveTo(target.Position.AsVector2(), ApproachTime).Ended(Game.WhileOpen);
        await Task.WhenAll(approach, (cleaner.Token as TokenCleaner)?.ApplyAnimation() ?? Task.CompletedTask, PlayClean(target.Token)).WaitAsync(Game.WhileOpen);
        // WaitAsync returns an already completed task as it is, even if the page has closed, so
        // the token is checked once more before the grid changes.
        Game.WhileOpen.ThrowIfCancellationRequested();
        // If the target changed during the clips, the cleaner is not used up: it is reloaded and
        // no reward is tried.
        if (!heldTarget.IsIntact)
        {
            if (heldCleaner.IsIntact)
                cleaner.ReloadToken();
            return;
        }

        // Read before the target is removed or its ice released, because the reward is placed
        // afterwards.
        var (i, j, rewards) = (target.I, target.J, RewardsOf(target.Token));
        using var change = Game.Grid.ChangeTogether();
        if (heldCleaner.IsIntact)
            Game.Grid.Remove(cleaner);
        // With ice, only the modifier is released; otherwise the whole token goes.
        if (target.TokenData.Modifier is IceCubeTokenModifier)
            Game.Grid.ReleaseTokenModifier<IceCubeTokenModifier>(target.Token);
        else
            Game.Grid.Remove(target);
        if (rewards is not null)
            Game.GetMechanics<ObstacleMechanics>()!.TrySpawnReward(i, j, rewards);
    }
}
