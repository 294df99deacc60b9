using Lumora.Data;
using Lumora.Tutorials;

namespace Lumora.Merge;

/// <summary>The rules of bubbles: when they appear beside the result of a merge, and what becomes of one that is opened or runs out.</summary>
public sealed class BubbleMechanics : BaseMergeMechanic
{
    private readonly SmartBubbleProvider _smartBubbleProvider = new();

    /// <summary>Raised when any bubble has finished opening, including dust bubbles.</summary>
    public event Action? PopCompleted;
    /// <summary>Raised when a bubble has finished opening, with the token that was inside.</summary>
    public event Action<TokenData>? TokenSpawned;

    /// <summary>
    /// Raised when a bubble's time is up. The first listener that accepts the bubble decides what becomes of it. Without one, the bubble bursts.
    /// </summary>
    public GameEventSender<WrapperGameSender> PopBubbleEventSender { get; } = new(overrideDefault: true, overrideOther: true);

    private static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.Bubbles);

    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Game.RegisterTokenFactory<BubbleTokenModifier, TokenBubble>("TokenBubble");
        Game.RegisterTokenFactory<DustBubbleTokenModifier, TokenDustBubble>("TokenDustBubble");
        Game.PreMergedEventSender.Subscribe(new BaseGameListener<WrapperWrapperGameSender>((pair, _) => _smartBubbleProvider.OnPreMerged(pair.Wrapper.TokenData, pair.Other.TokenData)));
        Game.MergedEventSender.Subscribe(new BaseGameListener<WrapperWrapperGameSender>(OnMerged));
        PopBubbleEventSender.SetDefaultBehaviour(static (sender, _) => (sender.Wrapper.Token as TokenBubble)?.RegularPopBubble());
    }

    public override void Subscribe()
    {
        TokenBubble.BubblePop += OnBubblePop;
        TokenBubble.TimerEnded += OnTimerEnded;
        TokenBubble.BubblePopped += OnBubblePopped;
        TokenBubble.PopCompleted += OnPopCompleted;
    }

    public override void Unsubscribe()
    {
        TokenBubble.BubblePop -= OnBubblePop;
        TokenBubble.TimerEnded -= OnTimerEnded;
        TokenBubble.BubblePopped -= OnBubblePopped;
        TokenBubble.PopCompleted -= OnPopCompleted;
    }

    private static BaseTokenConfig? DrawFirework()
    {
        if (!FireworksDataManager.CanSpawn() || Chance.Value > FireworksDataManager.GetAppearChance())
            return null;
        // Until the lesson about fireworks is done, only the checkmark firework appears, because the lesson shows that one.
        var isLevelDown = Chance.Range(0, 101) > FireworksDataManager.GetWeights().checkmark && TutorialController.IsStepCompleted(TutorialId.FireworkBubble);
        return TokensConfig.GetConfig(isLevelDown ? TokenType.LevelDownFirework : TokenType.CheckmarkFirework, 1);
    }

    private void OnMerged(WrapperWrapperGameSender pair, BaseGameEventParam? param)
    {
        var result = pair.Other;
        if (!IsUnlocked || !result.HasToken || result.Token.TokenConfig is not { Category: TokenCategory.Regular or TokenCategory.DisposableParent } config)
            return;
        if (GameContainer.IsMain && PowerupsDataManager.CanSpawn() && TrySpawnBubble(result, TokensConfig.GetConfig(TokenType.DailyMergePowerUpBox, 1), isSmart: false))
            PowerupsDataManager.OnBubbleSpawned();
        if (TrySpawnBubble(result, DrawFirework(), isSmart: false))
            FireworksDataManager.OnFireworkSpawned();
        TrySpawnBubble(result, config, _smartBubbleProvider.IsSmartBubbleSpawned(config));
    }

    /// <param name="isSmart">Whether the bubble appears without a draw. All other conditions still apply.</param>
    private bool TrySpawnBubble(TokenWrapper beside, BaseTokenConfig? config, bool isSmart)
    {
        if (config is null || TokensConfig.BubbleConfig.GetConfig(config.Type, config.Level) is not { AppearChance: > 0 } terms)
            return false;
        var bubbles = Game.Grid.FindAll(static token => token.Modifier is BubbleTokenModifier, includeBubbles: true);
        if (bubbles.Count >= ConstantsConfig.MaxBubblesCount
            || bubbles.Count(bubble => (bubble.TokenData.Type, bubble.TokenData.Level) == (config.Type, config.Level)) >= ConstantsConfig.MaxSimilarBubblesCount
            || (!isSmart && Chance.Value > terms.AppearChance)
            || Game.Grid.GetClosestFree(beside.I, beside.J) is not { } cell)
            return false;

        var data = config.CreateData();
        data.PushModifier(new BubbleTokenModifier { PopTime = EnergyController.Now.AddSeconds(terms.Timer) });
        Game.Grid.Spawn(cell.I, cell.J, data, beside.Position, delay: 0, fromParent: false);
        return true;
    }

    private void OnBubblePop(TokenBubble bubble)
    {
        if (IsUnlocked)
            PopBubbleEventSender.Invoke(new(bubble.Wrapper));
    }

    private void OnTimerEnded(TokenBubble bubble)
    {
        var position = bubble.Transform.Position;
        Game.Grid.RemoveInSight(bubble.Wrapper, TokenBubble.BlowTime);
        if (bubble.BubbleConfig is not { TokenToDrop: { } drop, DropChance: > 0 } terms || Chance.Value > terms.DropChance)
            return;
        var type = drop.Type == TokenType.Energy && !GameContainer.IsMain ? TokenType.EventEnergy : drop.Type;
        if (TokensConfig.GetConfig(type, drop.Level) is not { } leftover)
            return;
        // An automatic generator may have taken the bubble's cell already.
        if (Game.Grid.GetClosestFree(bubble.I, bubble.J) is { } cell)
            Game.Grid.Spawn(cell.I, cell.J, leftover, position, fromParent: false);
        else
            Game.RewardManager.AddReward(new(type, drop.Level), position).Forget();
    }

    // The save has the free token from the moment it is paid for; only its view waits for the end of the animation.
    private void OnBubblePopped(TokenBubble bubble, bool byAds)
    {
        if (bubble.TokenData.Modifier is not BubbleTokenModifier)
            return;
        bubble.TokenData.PopModifier();
        DataManager.SaveState();
    }

    // The waste in a dust bubble is released by ObstacleMechanics.
    private void OnPopCompleted(TokenBubble bubble)
    {
        var (holder, data) = (bubble.Wrapper, bubble.TokenData);
        Game.SelectedToken = null;
        if (bubble.Modifier is BubbleTokenModifier)
        {
            _smartBubbleProvider.OnTokenFreed(data);
            holder.IsBubbleSpawn = true;
            Game.Grid.Reload(holder);
        }
        PopCompleted.Raise();
        TokenSpawned.Raise(data);
    }
}
