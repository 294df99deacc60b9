using Lumora.Localization;
using Lumora.Meta;

namespace Lumora.Merge;

/// <summary>
/// The rules of generators that are tapped. A tap on the selected one costs energy and a charge, and a product flies to a free cell.
/// </summary>
public sealed class ParentMechanics : BaseMergeMechanic
{
    /// <summary>Raised for each product of a tapped generator that has cost energy, as the last step of its making.</summary>
    public event Action<Token>? EnergySpent;
    /// <summary>Raised once for each tap on a generator that has produced anything.</summary>
    public event Action? ChargeSpent;
    /// <summary>Raised once for each tap that has produced anything, on any board. Disposable generators do not raise it.</summary>
    public static event Action<TokenParent>? ChargeSpentStatic;
    /// <summary>Raised for each product of a tapped generator, with the generator's place in the world.</summary>
    public event Action<Vector3>? TokenSpawned;
    public static event Action<Vector3>? TokenSpawnedStatic;

    /// <summary>Whether products use up charges. The first lessons switch this off, so that the generator does not run empty during them.</summary>
    public static bool IsConsumingChargesEnabled { get; set; } = true;

    private EnergyController Energy => DataManager.EnergyController;

    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Game.ClickEventSender.Subscribe(new ModifierTypeCheckListener<ParentTokenModifier>(OnClick));
        Game.ClickEventSender.Subscribe(new ModifierTypeCheckListener<DisposableParentTokenModifier>(OnClick));
        Game.RegisterTokenFactory<ParentTokenModifier, TokenParent, ParentConfig>("TokenParent");
        Game.RegisterTokenFactory<DisposableParentTokenModifier, TokenParentDisposable, DisposableParentConfig>("TokenParentDisposable");
    }

    private void OnClick(WrapperGameSender sender, BaseGameEventParam? param)
    {
        if (!Game.IsGeneratorEnabled || sender.Wrapper.Token is not GeneratorToken generator)
            return;
        var modifier = new GeneratorClickModifier(generator);
        var wanted = generator is TokenParentDisposable disposable ? disposable.ParentConfig.TokensOnTap : 1;
        var placed = 0;
        while (placed < wanted && IsSpawnAllowed(modifier, generator) && TrySpawnToken(modifier, generator))
            placed++;
        if (placed == 0)
            return;
        if (generator is TokenParent parent)
            ChargeSpentStatic.Raise(parent);
        ChargeSpent.Raise();
    }

    private bool IsSpawnAllowed(GeneratorClickModifier modifier, GeneratorToken generator)
    {
        if (!modifier.IsFreeEnergy && !Energy.HasEnergy)
        {
            Game.AskForEnergy();
            return false;
        }
        if (generator.HasCharges || modifier.IsFreeCharges)
            return true;
        Game.Refuse(Texts.Page.Merge.NoCharges, generator.Transform.Position with { Z = -15 });
        return false;
    }

    private bool TrySpawnToken(GeneratorClickModifier modifier, GeneratorToken generator)
    {
        var position = generator.Transform.Position;
        if (Game.Grid.GetClosestFree(generator.I, generator.J) is not { } cell)
        {
            Game.NoEmptyCells(position);
            return false;
        }
        if (generator.DrawProduct() is not { } drawn)
            return false;
        var product = modifier.Raise(drawn);

        DataFolder.WriteBehind();
        Pay(modifier, generator);
        // A token that is new to the player is announced as new and not as rare.
        var isKnown = CollectionsDataManager.IsTokenSpawned(product.Type, product.Level);
        Game.Grid.Spawn(cell.I, cell.J, product, position, fromParent: true);
        TokenSpawnedStatic.Raise(position);
        TokenSpawned.Raise(position);
        if (isKnown && WeightOf(drawn, generator) is > 0 and var weight)
            GameController.SpawnRarityVfx(weight, cell.Transform.Position);
        HapticType.MediumImpact.Vibrate();
        if (!modifier.IsFreeEnergy)
            EnergySpent.Raise(generator);
        return true;
    }

    private static int WeightOf(BaseTokenConfig product, GeneratorToken generator) =>
        Array.Find(((IProducerConfig)generator.TokenConfig!).ChildItems, child => child.Item.Is(product.Type, product.Level))?.Weight ?? 0;

    private void Pay(GeneratorClickModifier modifier, GeneratorToken generator)
    {
        modifier.Consume();
        if (!modifier.IsFreeEnergy)
            Energy.SpendEnergy();
        generator.ChargeSpent(modifier.IsFreeCharges || !IsConsumingChargesEnabled);
        if (!generator.HasCharges)
            Sounds.Merge.m_move_no.PlaySound();
    }
}
