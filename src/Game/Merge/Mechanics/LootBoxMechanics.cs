namespace Lumora.Merge;

/// <summary>
/// The rules of chests. A tap on a closed chest starts its countdown, and a tap on an open chest drops the next token that it contains.
/// </summary>
public sealed class LootBoxMechanics : BaseMergeMechanic
{
    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Game.RegisterTokenFactory<LootBoxTokenModifier, TokenLootBox, LootBoxConfig>("TokenLootBox");
        Game.ClickEventSender.Subscribe(new ModifierTypeCheckListener<LootBoxTokenModifier>(OnClick));
    }

    private static TokenData Unpack(BaseTokenConfig config, TokenLootBox box)
    {
        var data = config.CreateData();
        if (box.Config.GetTokenState(new(config.Type, config.Level)) == InitialTokenState.Frozen)
            data.PushModifier(new LockedTokenModifier { IsRemovable = config is TokenConfig { WebRemovingParams.IsRemovable: true } });
        return data;
    }

    private void OnClick(WrapperGameSender sender, BaseGameEventParam? param)
    {
        if (sender.Wrapper.Token is not TokenLootBox box)
            return;
        if (box.State == LootBoxTokenState.Opened)
            SpawnFromLootBox(box);
        else
            box.StartOpening();
    }

    private void SpawnFromLootBox(TokenLootBox box)
    {
        var position = box.Transform.Position;
        if (Game.Grid.GetClosestFree(box.I, box.J) is not { } cell)
        {
            Game.NoEmptyCells(position);
            return;
        }
        DataFolder.WriteBehind();
        // The chest moves on in its list before the token is placed, so that one save holds both.
        if (box.TakeNext() is { } config)
            Game.Grid.Spawn(cell.I, cell.J, Unpack(config, box), position, delay: 0, fromParent: false);
        box.RechargeOrLeaveIfEmpty();
        Game.OnTokenInfoUpdated(box);
        HapticType.MediumImpact.Vibrate();
    }
}
