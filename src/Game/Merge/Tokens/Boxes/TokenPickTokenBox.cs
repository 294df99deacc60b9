using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>A box that offers three tokens, of which the player takes one.</summary>
public sealed class TokenPickTokenBox : Token
{
    public PickTokenBoxConfig Config => (PickTokenBoxConfig)TokenConfig!;
    public PickTokenBoxModifier Modifier { get; private set; } = null!;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        Modifier = (PickTokenBoxModifier)tokenData.Modifier!;
        base.Init(tokenData, gameController);
    }

    /// <summary>Returns the tokens that the box offers. They are drawn and saved at the first call.</summary>
    public List<BaseTokenData> GetPickingItems()
    {
        if (Modifier.PickingItems.Count == 0)
        {
            Modifier.PickingItems = Config.GetPickingItems(Modifier.Property);
            DataManager.SaveState();
        }
        return Modifier.PickingItems;
    }

    public override string ToolTip() => $"{Texts.ToolTip.TapToDrop}\n{Texts.ToolTip.MaxLevel}";
}
