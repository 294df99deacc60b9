/*
 * Lets automatic generators produce without taps and answers taps on them. Board changes, charge
 * changes and a generator's arrival on the grid all lead to TrySpawn, which passes the generator
 * to FillNeighbours in the base class. Taps go through the inherited OnClick. Both paths come back
 * through Place, but only a tap reaches OnTapProduced.
 */
using Lumora.Meta;
using Lumora.Tutorials;

namespace Lumora.Merge;

/// <summary>The rules of automatic generators, which produce by themselves whenever the board changes or they get charges.</summary>
public sealed class AutoParentMechanics : FreeProducerMechanics<TokenAutoParent>
{
    /// <summary>Raised when a tap on an automatic generator has produced something, on any board.</summary>
    public static event Action<TokenAutoParent>? ChargeSpentStatic;
    public static event Action? TokenSpawned;

    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Game.ClickEventSender.Subscribe(new ModifierTypeCheckListener<AutoParentTokenModifier>(OnClick));
        Game.RegisterTokenFactory<AutoParentTokenModifier, TokenAutoParent, AutoParentConfig>("TokenAutoParent");
    }

    public override void Subscribe()
    {
        Game.PostStateChanged += CheckIfCanSpawn;
        TokenAutoParent.StaticChargesChanged += TrySpawn;
        TokenAutoParent.StaticAddedOnGrid += TrySpawn;
    }

    public override void Unsubscribe()
    {
        Game.PostStateChanged -= CheckIfCanSpawn;
        TokenAutoParent.StaticChargesChanged -= TrySpawn;
        TokenAutoParent.StaticAddedOnGrid -= TrySpawn;
    }

    public void CheckIfCanSpawn()
    {
        // Loops over a copy, because a spawn can change the set or re-enter this method.
        foreach (var parent in TokenAutoParent.ActiveSet.ToArray())
            TrySpawn(parent);
    }

    protected override void Place(TokenAutoParent producer, BaseTokenConfig drawn, BaseTokenConfig product, Cell cell)
    {
        // Read before Spawn, so it tells whether the product was known before this token. The
        // weight goes by the drawn token: if a booster raises level 2 to 3, level 3 must be known,
        // but level 2 is weighed.
        var isKnown = CollectionsDataManager.IsTokenSpawned(product.Type, product.Level);
        Game.Grid.Spawn(cell.I, cell.J, product, producer.Transform.Position, fromParent: true);
        if (isKnown && producer.ParentConfig.GetWeight(drawn.Type, drawn.Level) is > 0 and var weight)
            GameController.SpawnRarityVfx(weight, cell.Transform.Position);
    }

    protected override void OnTapProduced(TokenAutoParent producer)
    {
        TokenSpawned.Raise();
        ChargeSpentStatic.Raise(producer);
    }

    private void TrySpawn(TokenAutoParent parent)
    {
        // Checks the set again, because a generator in the copy may have left it while earlier
        // ones were filled.
        if (Game.IsGeneratorEnabled && TokenAutoParent.ActiveSet.Contains(parent) && TutorialController.IsStepCompleted(TutorialId.AutoParent))
            FillNeighbours(parent);
    }
}
