using Lumora.Data;

namespace Lumora.Merge;

/// <summary>
/// The rules of obstacles. They appear as the player spends energy, act now and then, and leave when they have been given the tokens they ask for.
/// New obstacles appear and act only once the feature is unlocked, but those on the board can always be removed.
/// </summary>
public sealed partial class ObstacleMechanics : BaseMergeMechanic
{
    // The obstacles of this board. Null while the page is closed or the feature is locked.
    private List<ObstacleConfig>? _obstacleConfigs;

    private MergeGrid Grid => Game.Grid;

    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Game.RegisterTokenFactory<CrazyFreezerTokenModifier, TokenObstacle, ObstacleConfig>("TokenCrazyFreezer");
        Game.RegisterTokenFactory<CrazyVacuumTokenModifier, TokenObstacle, ObstacleConfig>("TokenCrazyVacuum");
        Game.RegisterTokenFactory<CrazyCanTokenModifier, TokenObstacle, ObstacleConfig>("TokenCrazyCan");
        Game.RegisterTokenFactory<ObstacleWasteTokenModifier, TokenObstacleWaste, ObstacleWasteConfig>("TokenObstacleWaste");
        Game.RegisterTokenFactory<IceCubeTokenModifier, TokenIceCube>("TokenIceCube");
        Game.ClickEventSender.Subscribe(new ModifierTypeCheckListener<ObstacleWasteTokenModifier>(OnObstacleWasteClick));
        Game.ClickEventSender.Subscribe(new ModifierTypeCheckListener<IceCubeTokenModifier>(OnIceCubeClick));
        Game.DropEventSender.Subscribe(new DropListener((sender, _) => OnObstacleRansomDrop(sender.Wrapper, sender.Cell!.TokenWrapper!).Forget()));
        Game.GetMechanics<BubbleMechanics>()!.PopBubbleEventSender.Subscribe(new ObstacleActivatingCheckListener(this));
    }

    public override void Subscribe()
    {
        Game.RegularHoverEnter += OnHoverEnter;
        TokenBubble.PopCompleted += OnDustBubbleReloadedToWaste;
        if (FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.Obstacles))
            LetObstaclesIn();
        else
            FeaturesUnlockDataManager.FeatureUnlocked += OnFeatureUnlocked;
    }

    // An obstacle may have been paid in full when the page closed or the game ended, while it swallowed its last token.
    public override void OnPageOpenStart()
    {
        foreach (var holder in Grid.Holders.ToList())
            if (holder.Token is TokenObstacle { IsRansomPaid: true } obstacle)
                SendOff(obstacle);
    }

    public override void Unsubscribe()
    {
        _obstacleConfigs = null;
        FeaturesUnlockDataManager.FeatureUnlocked -= OnFeatureUnlocked;
        Game.RegularHoverEnter -= OnHoverEnter;
        TokenBubble.PopCompleted -= OnDustBubbleReloadedToWaste;
        Game.GetMechanics<ParentMechanics>()!.EnergySpent -= OnEnergySpent;
        Game.GetMechanics<EaterMechanics>()!.EnergySpent -= OnEnergySpent;
        Grid.Spawned -= OnTokenSpawned;
        BaseToken.Released -= OnTokenReleased;
    }

    /// <summary>Draws and places the reward for a removed obstacle, its waste or its ice. From a full board it goes to the reward queue.</summary>
    public void TrySpawnReward(int i, int j, DestructionRewardsParam rewards)
    {
        if (rewards.GetRandom() is not { } drawn
            || TokensConfig.GetConfig(drawn.Type == TokenType.Energy && !Game.IsMainBoard ? TokenType.EventEnergy : drawn.Type, drawn.Level) is not { } reward)
            return;
        var position = Grid.Cells[i, j].Transform.Position;
        if (Grid.GetClosestFree(i, j) is { } cell)
            Grid.Spawn(cell.I, cell.J, reward, position, fromParent: false);
        else
            Game.RewardManager.AddReward(new(reward.Type, reward.Level), position).Forget();
    }

    private static void OnHoverEnter(TokenWrapper dragged, TokenWrapper hovered)
    {
        if (hovered is { IsDisabled: false, Token: TokenObstacle obstacle } && obstacle.Wants(dragged))
            hovered.UpgradeHint(isYellow: true);
    }

    private void OnFeatureUnlocked(string feature)
    {
        if (feature != FeatureNames.Obstacles || !FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(feature))
            return;
        FeaturesUnlockDataManager.FeatureUnlocked -= OnFeatureUnlocked;
        LetObstaclesIn();
    }

    private void LetObstaclesIn()
    {
        _obstacleConfigs = [.. TokensConfig.FindLevelsConfigs(TokenCategory.Obstacle).OfType<ObstacleConfig>().Where(config => config.FieldId == Game.GameId)];
        Game.GetMechanics<ParentMechanics>()!.EnergySpent += OnEnergySpent;
        Game.GetMechanics<EaterMechanics>()!.EnergySpent += OnEnergySpent;
        Grid.Spawned += OnTokenSpawned;
        BaseToken.Released += OnTokenReleased;
    }

    private void OnEnergySpent(Token spender) => OnEnergySpent(Grid.Cells[spender.I, spender.J]);

    private void OnEnergySpent(Cell spender)
    {
        if (_obstacleConfigs is null)
            return;
        var present = DataManager.GetTokens().Where(static token => token.Modifier is ObstacleTokenModifier).Select(static token => token.Type).ToList();
        var missing = _obstacleConfigs.FindAll(config => present.Count(type => type == config.Type) < config.MaxOnField);
        if (missing.Count == 0)
            return;
        var (free, spent) = (DataManager.GetFreeCellsCount(), DataManager.SpentEnergyCount);
        if (missing.FindAll(config => free >= config.MinEmptyCellsSpawnTrigger && spent >= config.SpentEnergySpawnTrigger).Random() is { } arriving
            && Grid.GetClosestFree(spender.I, spender.J) is { } cell)
        {
            DataManager.SpentEnergyCount = 0;
            Grid.Spawn(cell.I, cell.J, arriving, cell.Transform.Position, fromParent: false);
        }
        else
            DataManager.SpentEnergyCount = spent + 1;
    }

    private void OnTokenReleased(BaseToken token)
    {
        if (token is TokenObstacle)
            DataManager.SpentEnergyCount = 0;
    }

    private void OnTokenSpawned(Cell cell)
    {
        ActivateObstacle(cell, TokenType.CrazyFreezer);
        ActivateObstacle(cell, TokenType.CrazyCan);
    }

    private void ActivateObstacle(Cell cell, TokenType type) => FindReady(cell, type)?.Activate(cell);

    /// <summary>Returns the first obstacle of that type that could act on the given cell now, or null.</summary>
    private TokenObstacle? FindReady(Cell cell, TokenType type) => _obstacleConfigs is null || !Array.Exists(DataManager.GetTokens(), token => token.Type == type) ? null
        : Grid.FindAll(token => token.Type == type).Select(static holder => holder.Token).OfType<TokenObstacle>().FirstOrDefault(obstacle => obstacle.IsActivatingSuitable(cell));

    // The token leaves the save in the same write that ticks its entry off. Everything after that is only for the eye.
    private async Task OnObstacleRansomDrop(TokenWrapper ransom, TokenWrapper holder)
    {
        holder.StopUpgradeHint(false);
        if (holder.IsDisabled || !holder.DragEnabled)
        {
            ransom.Return(wrongMerge: false);
            return;
        }
        var obstacle = (TokenObstacle)holder.Token;
        using var busy = new HolderHold(holder);
        ransom.Hold();
        ransom.SetChecked(false, false);
        Game.SelectedToken = null;
        Token.PlaySound(ransom.TokenData.Level);
        obstacle.CurrentRansomToken!.Completed = true;
        Grid.Remove(ransom.Token, release: false);
        try
        {
            await obstacle.ApplyRansomToken(ransom).WaitAsync(Game.WhileOpen);
        }
        finally
        {
            if (Engine.Game.IsRunning)
                MergePool.Release(ransom);
        }
        if (obstacle.IsRansomPaid)
            SendOff(obstacle);
    }

    private void SendOff(TokenObstacle obstacle)
    {
        DataFolder.WriteBehind();
        var (i, j, rewards) = (obstacle.I, obstacle.J, obstacle.Config.DestructionRewards);
        Grid.PlayEffect("CloudsDisappearVfx", obstacle.Transform.Position - new Vector3(0, 0, 10));
        Grid.Remove(obstacle.Wrapper);
        TrySpawnReward(i, j, rewards);
    }

    /// <summary>Lets a vacuum cleaner obstacle that is ready swallow a bubble whose time is up, before the bubble bursts.</summary>
    private sealed class ObstacleActivatingCheckListener(ObstacleMechanics mechanics)
        : BaseGameListener<WrapperGameSender>((sender, _) => mechanics.ActivateObstacle(mechanics.Grid.CellOf(sender.Wrapper), TokenType.CrazyVacuum))
    {
        public override bool IsSuitable(WrapperGameSender sender) => mechanics.FindReady(mechanics.Grid.CellOf(sender.Wrapper), TokenType.CrazyVacuum) != null;
    }

    /// <summary>
    /// Handles tokens that are dropped on an obstacle that asks for them. If a second equal token is dropped while the obstacle swallows the first
    /// one, it goes back to its cell.
    /// </summary>
    private sealed class DropListener(Action<WrapperCellGameSender, BaseGameEventParam?> action) : BaseGameListener<WrapperCellGameSender>(action)
    {
        public override bool IsSuitable(WrapperCellGameSender sender) => sender.Cell?.TokenWrapper is { Token: TokenObstacle obstacle } target
            && (obstacle.Wants(sender.Wrapper)
                || (target.IsDisabled && obstacle.Modifier.RansomTokens.FindLast(static entry => entry.Completed)?.Equals(sender.Wrapper.TokenData.Type, sender.Wrapper.TokenData.Level) == true));
    }
}
