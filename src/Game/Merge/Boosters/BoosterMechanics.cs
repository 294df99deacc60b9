namespace Lumora.Merge;

/// <summary>
/// The rules of boosters. While a booster is dragged, the tokens that it can be used on stay bright and all others are dimmed. Dropped on a bright
/// token, the booster takes effect and is used up.
/// </summary>
public class BoosterMechanics : BaseMergeMechanic
{
    protected const string UsageVfx = "BoosterUsageVfx";
    private const float Dimmed = 0.5f, EffectZ = -20;
    private const int HighestLevel = 20, CreditCardCharges = 5, CutPieces = 3;

    /// <summary>Raised when a camera has copied a token, with the original and the copy, which is null when it went into the reward queue.</summary>
    public event Action<TokenWrapper, TokenWrapper?>? TokenCopied;

    /// <summary>Raised when a magic wand has raised a token by a level, with the token's old record and the token itself.</summary>
    public event Action<TokenData, TokenWrapper>? TokenLeveledUp;

    /// <summary>The cells whose tokens the dragged booster can be used on. They are kept after the drag, for the drop that follows.</summary>
    protected HashSet<Cell> BoosterHighlightCells { get; } = [];
    protected List<Cell> BoosterUnHighlightCells { get; } = [];

    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Register();
    }

    protected virtual void Register() => Register<BoosterTokenModifier, TokenBooster>("TokenBooster");

    protected void Register<TModifier, TToken>(string poolKey) where TModifier : BaseTokenModifier where TToken : BaseToken
    {
        Game.RegisterTokenFactory<TModifier, TToken>(poolKey);
        Game.DragStartEventSender.Subscribe(new ModifierTypeCheckListener<TModifier>(OnBoosterDragStarted));
        Game.DragEndEventSender.Subscribe(new ModifierTypeCheckListener<TModifier>(OnBoosterDragEnded));
        Game.DropEventSender.Subscribe(new ModifierTypeCheckListener<WrapperCellGameSender, TModifier>(OnBoosterDropped));
        Game.HoverEnterEventSender.Subscribe(new ModifierTypeCheckListener<WrapperCellGameSender, TModifier>(OnBoosterHoverEnter));
    }

    protected virtual void OnBoosterDragStarted(WrapperGameSender sender, BaseGameEventParam? param) => SelectCellsForBooster(sender.Wrapper);

    protected virtual void OnBoosterDragEnded(WrapperGameSender sender, BaseGameEventParam? param) => Brighten();

    protected void SelectCellsForBooster(TokenWrapper booster)
    {
        BoosterHighlightCells.Clear();
        BoosterUnHighlightCells.Clear();
        foreach (var cell in Game.Grid.AllCells)
        {
            if (cell.TokenWrapper is not { HasToken: true } other || other == booster || Game.Grid.IsGridLocked(cell.I, cell.J))
                continue;
            if (booster.CanUpgrade(other) || Suits(booster, other))
            {
                BoosterHighlightCells.Add(cell);
                other.DoFade(1);
                continue;
            }
            BoosterUnHighlightCells.Add(cell);
            other.DoFade(Dimmed);
            Idler(other)?.StopAnimation(wasHighlighted: true);
        }
    }

    protected void Brighten()
    {
        foreach (var cell in BoosterUnHighlightCells)
            if (cell.TokenWrapper is { HasToken: true } holder)
            {
                holder.DoFade(1);
                Idler(holder)?.LoopAnimation();
            }
    }

    protected virtual bool Suits(TokenWrapper booster, TokenWrapper other)
    {
        var (tool, token) = (booster.TokenData, other.TokenData);
        if (other.IsDisabled || other.Token.TokenConfig is null)
            return false;
        var isPlain = token.Modifier is null;
        return tool.Type switch
        {
            TokenType.Battery or TokenType.CreditCard => token.Level <= HighestLevel
                && token.Modifier is ParentTokenModifier or EaterTokenModifier or DisposableParentTokenModifier
                && !token.AppliedBoosters.Exists(applied => applied.Type == tool.Type),
            TokenType.CopyCamera => isPlain && token.Level <= 2 * tool.Level,
            TokenType.Scissors => isPlain && token.Level > 1 && token.Level <= 2 * tool.Level,
            TokenType.MagicWand => isPlain && token.Level <= HighestLevel && other.Token.HasUpgrade && !GlobalRestrictionsConfig.Restrictions.Contains(token.Type),
            _ => false,
        };
    }

    protected virtual void Apply(TokenWrapper booster, TokenWrapper target)
    {
        var tool = booster.TokenData;
        PlayEffect(tool.Type == TokenType.MagicWand ? "MagicWandUsageVfx" : UsageVfx, target);
        // Tokens that wait for a free cell must not take one before the booster's products do.
        using var change = Game.Grid.ChangeTogether();
        Game.Grid.Remove(booster);
        switch (tool.Type)
        {
            case TokenType.Scissors: ApplyScissorsBooster(target); break;
            case TokenType.CopyCamera: ApplyPolaroidBooster(target); break;
            case TokenType.MagicWand: ApplyMagicWandBooster(target); break;
            default: Attach(tool, target); break;
        }
    }

    protected void PlayEffect(string key, TokenWrapper target) => Game.Grid.PlayEffect(key, target.Position with { Z = EffectZ });

    // Null for a token that is out of reach, because it plays a clip that must not be cut.
    private static AnimatedToken? Idler(TokenWrapper holder) => holder.DragEnabled ? holder.Token as AnimatedToken : null;

    private void OnBoosterHoverEnter(WrapperCellGameSender sender, BaseGameEventParam? param)
    {
        if (sender is not { Wrapper: var booster, Cell: { TokenWrapper: { } other } cell })
            return;
        if (Accepts(booster, cell))
            other.UpgradeHint(isYellow: booster.TokenData.Type == TokenType.MagicWand);
        GameController.ShowUpgradeHint(booster, cell);
    }

    private void OnBoosterDropped(WrapperCellGameSender sender, BaseGameEventParam? param)
    {
        var (booster, cell) = (sender.Wrapper, sender.Cell);
        if (cell == null || cell.TokenWrapper == booster)
            booster.Return(false);
        else if (cell.TokenWrapper is not { } other)
            Game.Move(booster, cell);
        else if (booster.CanUpgrade(other))
            Game.Merge(booster, other);
        else if (!Accepts(booster, cell))
            booster.Return(true);
        else
        {
            other.StopUpgradeHint(force: true);
            Apply(booster, other);
        }
    }

    // Checks the rule again, because a timer may have frozen, burst or replaced the token since its cell was marked.
    private bool Accepts(TokenWrapper booster, Cell cell) => BoosterHighlightCells.Contains(cell) && Suits(booster, cell.TokenWrapper!);

    private void Attach(TokenData tool, TokenWrapper target)
    {
        var charges = tool.Type == TokenType.Battery ? BoosterTokenConfig.GetBatteryCharges(tool.Level) : CreditCardCharges;
        target.TokenData.AppliedBoosters.Add(new() { Type = tool.Type, Level = tool.Level, ChargesLeft = charges });
        Sounds.Merge.m_obj_light.PlaySound();
        if (target.Token is ITokenBoostable boostable)
            boostable.UpdateBoostersVFX();
        else
            target.Token.UpdateBoosters();
        Game.SelectedToken = target;
    }

    private void ApplyScissorsBooster(TokenWrapper target)
    {
        var (cut, position) = (target.TokenData, target.Position);
        Sounds.Merge.scissors_use.PlaySound();
        Game.Grid.Remove(target);
        for (var piece = 0; piece < CutPieces; piece++)
            Game.SpawnOrQueue(TokensConfig.GetConfig(cut.Type, cut.Level - 1)!, cut.I, cut.J, position);
        Game.SelectedToken = null;
    }

    private void ApplyPolaroidBooster(TokenWrapper target)
    {
        var copy = Game.SpawnOrQueue(target.Token.TokenConfig!, target.I, target.J, target.Position);
        Game.SelectedToken = null;
        TokenCopied.Raise(target, copy);
    }

    private void ApplyMagicWandBooster(TokenWrapper target)
    {
        var (old, position) = (target.TokenData, target.Position);
        var raised = Game.Grid.Replace(target, TokensConfig.GetConfig(old.Type, old.Level + 1)!.CreateData(), position)!;
        Game.SelectedToken = null;
        TokenLeveledUp.Raise(old, raised);
    }
}
