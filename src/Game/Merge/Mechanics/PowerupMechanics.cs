namespace Lumora.Merge;

/// <summary>
/// The rules of power-up boxes. A box fills the cells around it when it is placed. After that, only the daily box goes on by itself; the others have
/// to be tapped.
/// </summary>
public sealed class PowerupMechanics : FreeProducerMechanics<TokenPowerup>
{
    /// <summary>Raised when a tap on a power-up box has produced something, on any board.</summary>
    public static event Action<TokenPowerup>? ChargeSpentStatic;
    public static event Action? TokenSpawned;

    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Game.ClickEventSender.Subscribe(new ModifierTypeCheckListener<PowerupBoxTokenModifier>(OnClick));
        Game.RegisterTokenFactory<PowerupBoxTokenModifier, TokenPowerup, PowerupBoxConfig>("TokenPowerup");
    }

    public override void Subscribe()
    {
        Game.PostStateChanged += TrySpawn;
        TokenPowerup.StaticAddedOnGrid += FillNeighbours;
    }

    public override void Unsubscribe()
    {
        Game.PostStateChanged -= TrySpawn;
        TokenPowerup.StaticAddedOnGrid -= FillNeighbours;
    }

    protected override void Place(TokenPowerup producer, BaseTokenConfig drawn, BaseTokenConfig product, Cell cell) =>
        Game.Grid.Spawn(cell.I, cell.J, product, producer.Transform.Position, fromParent: false);

    protected override void OnTapProduced(TokenPowerup producer)
    {
        TokenSpawned.Raise();
        ChargeSpentStatic.Raise(producer);
    }

    private void TrySpawn()
    {
        foreach (var box in TokenPowerup.ActiveSet.ToArray())
            if (box is { Type: TokenType.DailyMergePowerUpBox, Level: 1 })
                FillNeighbours(box);
    }
}
