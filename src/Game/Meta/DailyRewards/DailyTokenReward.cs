using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Meta;

/// <summary>A number of tokens of one kind, for a day's visit or challenge.</summary>
public sealed class DailyTokenReward
{
    public TokenType Type;
    public int Level;
    public int Amount;
    public string? CustomData;

    public string IconKey => TokenInfo.IconKeyOf(Type, Level);
    /// <summary>The outline of the amount beside the token: the shop's colour for this token, or that of all captions if it has none.</summary>
    public Color OutlineColor => PurchaseConfig.GetTokenOutlineColor(Type, Level) is { A: > 0 } own ? own : new(0.557f, 0.165f, 0.298f, 1);

    public RewardConfig.TokenConfig ToConfig() => new(Type, Level, CustomData);

    /// <summary>Shows the token's tooltip above a popup.</summary>
    public void ShowTooltip(Bounds at) => TooltipManager.DoShow(new() { Type = Type, Level = Level, Bounds = at, Layer = LayerHelper.Popup }, -15);
}
