namespace Lumora.Merge;

/// <summary>The rules of pick boxes. A tap on a box shows its three tokens, and what the player takes replaces the box.</summary>
public sealed class PickTokenBoxMechanics : BaseMergeMechanic
{
    private const float ShrinkTime = 0.3f;

    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Game.RegisterTokenFactory<PickTokenBoxModifier, TokenPickTokenBox, PickTokenBoxConfig>("TokenPickTokenBox");
        Game.ClickEventSender.Subscribe(new ModifierTypeCheckListener<PickTokenBoxModifier>(OnPickTokenBoxClick));
    }

    private void OnPickTokenBoxClick(WrapperGameSender sender, BaseGameEventParam? param)
    {
        if (sender.Wrapper.Token is not TokenPickTokenBox box)
            return;
        var chest = box.TokenData;
        PopupManager.Open<PickTokenBoxCollectPopup>(new PickTokenBoxParam { ChestToken = chest, Tokens = box.GetPickingItems(), RewardApplied = taken => Drop(chest, taken) }, closeLast: false);
    }

    // The box goes and its tokens come in one save. The tokens are only shown after the box has shrunk.
    private void Drop(TokenData chest, List<BaseTokenData> taken)
    {
        if (Game.Grid.Holders.FirstOrDefault(holder => holder.TokenData == chest) is not { Token: TokenPickTokenBox box } holder)
            return;
        DataFolder.WriteTogether();
        var from = Game.Grid.CellOf(holder).Transform.Position;
        Game.SelectedToken = null;
        Game.Grid.RemoveInSight(holder, ShrinkTime);
        box.Hide();
        foreach (var token in taken)
            if (TokensConfig.GetConfig(token.Type, token.Level) is { } config)
                Game.SpawnOrQueue(config, chest.I, chest.J, from, delay: ShrinkTime);
    }
}
