using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>
/// The rules of generators that are fed. Food dropped on one gives it charges, and each tap then costs one unit of energy and one charge.
/// </summary>
public sealed class EaterMechanics : BaseMergeMechanic
{
    /// <summary>Raised after a tap on a fed generator has cost energy, as the last step of that tap.</summary>
    public event Action<Token>? EnergySpent;
    /// <summary>Raised for every tap on a fed generator that produces something, even if it has cost no energy.</summary>
    public event Action<TokenEater>? ChargeSpent;

    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Game.RegisterTokenFactory<EaterTokenModifier, TokenEater, EaterConfig>("TokenEater");
        Game.ClickEventSender.Subscribe(new ModifierTypeCheckListener<EaterTokenModifier>(OnClick));
        Game.DropEventSender.Subscribe(new DropListener(OnDrop));
    }

    private void OnDrop(WrapperCellGameSender sender, BaseGameEventParam? param)
    {
        var (food, eater) = (sender.Wrapper, (TokenEater)sender.Cell!.TokenWrapper!.Token);
        if (food.TokenData.Modifier is IBubbleTokenModifier)
        {
            food.Return(wrongMerge: true);
            return;
        }
        Token.PlaySound(food.TokenData.Level);
        eater.Modifier.Charges += eater.EaterConfig.GetAmount(food.TokenData.Type, food.TokenData.Level);
        eater.UpdateIndicator(true).Forget();
        Game.Grid.Remove(food);
    }

    private void OnClick(WrapperGameSender sender, BaseGameEventParam? param)
    {
        if (!Game.IsGeneratorEnabled || sender.Wrapper.Token is not TokenEater eater)
            return;
        var (modifier, position) = (new GeneratorClickModifier(eater), eater.Transform.Position);
        if (!modifier.IsFreeEnergy && !DataManager.EnergyController.HasEnergy)
            Game.AskForEnergy();
        else if (!eater.HasCharges)
            Game.Refuse(Texts.Page.Merge.NoCharges, position with { Z = -15 });
        else if (Game.Grid.GetClosestFree(eater.I, eater.J) is not { } cell)
            Game.NoEmptyCells(position);
        else if (eater.DrawProduct() is { } product)
            Pour(eater, modifier, modifier.Raise(product), cell);
    }

    private void Pour(TokenEater eater, GeneratorClickModifier modifier, BaseTokenConfig product, Cell cell)
    {
        DataFolder.WriteBehind();
        modifier.Consume();
        if (!modifier.IsFreeEnergy)
            DataManager.EnergyController.SpendEnergy();
        eater.ChargeSpent(modifier.IsFreeCharges);
        ChargeSpent.Raise(eater);
        Game.Grid.Spawn(cell.I, cell.J, product, eater.Transform.Position, fromParent: true);
        HapticType.MediumImpact.Vibrate();
        if (!modifier.IsFreeEnergy)
            EnergySpent.Raise(eater);
    }

    private sealed class DropListener(Action<WrapperCellGameSender, BaseGameEventParam?> action) : BaseGameListener<WrapperCellGameSender>(action)
    {
        public override bool IsSuitable(WrapperCellGameSender sender) => sender.Cell?.TokenWrapper is { Token: TokenEater eater } target && target != sender.Wrapper
            && eater.EaterConfig.IsEatable(sender.Wrapper.TokenData.Type, sender.Wrapper.TokenData.Level);
    }
}
