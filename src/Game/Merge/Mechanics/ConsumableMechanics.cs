/*
 * Turns a tap on a currency token into a change of the player's balance. CollectConsumable checks
 * the token, takes it off the grid and lets Pay credit its value, then raises the event and starts
 * the effects. Other code may call it directly, without a tap.
 */
using Lumora.Data;
using Lumora.Localization;
using Lumora.Meta;

namespace Lumora.Merge;

/// <summary>
/// The rules of currency tokens. When one is collected, the balance and the board are saved together, before anything moves on screen.
/// </summary>
public sealed class ConsumableMechanics : BaseMergeMechanic
{
    private const float ShrinkTime = 0.15f;

    /// <summary>Raised when a currency token has been collected, with its place in the world.</summary>
    public static event Action<ConsumableTokenConfig, Vector3>? ConsumableCollected;

    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Game.RegisterTokenFactory<ConsumableTokenModifier, TokenConsumable, ConsumableTokenConfig>("TokenConsumable");
        Game.ClickEventSender.Subscribe(new ModifierTypeCheckListener<ConsumableTokenModifier>((sender, _) => CollectConsumable(sender.Wrapper)));
    }

    public void CollectConsumable(TokenWrapper holder)
    {
        if (!holder.HasToken || holder.IsDisabled || holder.Token is not TokenConsumable token)
            return;
        var (config, position) = (token.Config, token.Transform.Position);
        // Refused before the write and the removal, so the token stays on the board.
        if (config.Currency == Currency.BPPoint && !BattlePassDataManager.InProgress)
        {
            Game.Refuse(TextLocalization.GetTranslations("BattlePass/ClubIsClosed"), position with { Z = -15 });
            return;
        }
        DataFolder.WriteTogether();
        Game.Grid.RemoveInSight(holder, ShrinkTime);
        // A token worth zero or less is still removed and announced, but pays nothing.
        if (config.Value > 0)
            Pay(config, position);
        ConsumableCollected.Raise(config, position);
        Game.Grid.PlayEffect("ConsumableVfx", position - Vector3.UnitZ);
        token.Transform.DOScaleXY(0, ShrinkTime).With(Eases.InBack);
    }

    private static void Pay(ConsumableTokenConfig config, Vector3 position)
    {
        if (config.Currency == Currency.Energy)
            Sounds.Merge.energy_burst_tap.PlaySound();
        // The balance is adjusted first, without a bar update. The bar's own animation follows and
        // is not awaited, so the payment stands even when no bar is found.
        PlayerDataManager.Adjust(config.Value, config.Currency, GamePlacement.Merge_ConsumableMechanics, CurrencyBarUpdateType.None);
        MainTopBar.Get(config.Currency)?.ApplyWithEffects(position, LayerHelper.Page, config.Value).Forget();
    }
}
