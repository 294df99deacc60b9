using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>
/// The common rules of automatic generators and power-up boxes. Both fill the free cells around them and answer taps, without costing energy.
/// </summary>
public abstract class FreeProducerMechanics<TToken> : BaseMergeMechanic where TToken : Token, IFreeProducer
{
    private const int MostAtOnce = 8;

    /// <summary>Raised when a tap has produced something.</summary>
    public event Action? ChargeSpent;

    protected abstract void Place(TToken producer, BaseTokenConfig drawn, BaseTokenConfig product, Cell cell);
    protected abstract void OnTapProduced(TToken producer);

    /// <summary>
    /// Fills the free cells around the producer. Each new token changes the board, so this may be called again for the same producer before it ends.
    /// </summary>
    protected void FillNeighbours(TToken producer)
    {
        // A producer that is being sold or stored is disabled.
        if (producer.GameController != Game || producer.Wrapper.IsDisabled)
            return;
        for (var placed = 0; placed < MostAtOnce && producer.HasCharges; placed++)
        {
            if (Game.Grid.GetNeighbourFree(producer.I, producer.J) is not { } cell || producer.DrawProduct() is not { } product)
                return;
            Produce(producer, product, product, cell);
        }
    }

    protected void OnClick(WrapperGameSender sender, BaseGameEventParam? param)
    {
        if (!Game.IsGeneratorEnabled || sender.Wrapper.Token is not TToken producer)
            return;
        var (modifier, position) = (new GeneratorClickModifier(producer), producer.Transform.Position);
        if (!producer.HasCharges && !modifier.IsFreeCharges)
            Game.Refuse(Texts.Page.Merge.NoCharges, position with { Z = -15 });
        else if (Game.Grid.GetClosestFree(producer.I, producer.J) is not { } cell)
            Game.NoEmptyCells(position);
        else if (producer.DrawProduct() is { } drawn)
        {
            modifier.Consume();
            Produce(producer, drawn, modifier.Raise(drawn), cell);
            if (!producer.HasCharges)
                Sounds.Merge.m_move_no.PlaySound();
            OnTapProduced(producer);
            ChargeSpent.Raise();
        }
    }

    private void Produce(TToken producer, BaseTokenConfig drawn, BaseTokenConfig product, Cell cell)
    {
        DataFolder.WriteBehind();
        producer.ChargeSpent();
        Place(producer, drawn, product, cell);
        HapticType.MediumImpact.Vibrate();
    }
}
