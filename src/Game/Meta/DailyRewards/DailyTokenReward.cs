using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Meta;

/// <summary>Some tokens of one kind, for a day's visit or challenge.</summary>
public sealed class DailyTokenReward
{
    public TokenType Type;
    public int Level;
    public int Amount;
    public string? CustomData;

    public string IconKey => TokenInfo.IconKeyOf(Type, Level);
    /// <summary>Of the figures beside it: the shop's colour for this token, else that of all captions.</summary>
    public Color OutlineColor => PurchaseConfig.GetTokenOutlineColor(Type, Level) is { A: > 0 } own ? own : new(0.557f, 0.165f, 0.298f, 1);

    public RewardConfig.TokenConfig ToConfig() => new(Type, Level, CustomData);

    /// <summary>Over a popup.</summary>
    public void ShowTooltip(Bounds at) => TooltipManager.DoShow(new() { Type = Type, Level = Level, Bounds = at, Layer = LayerHelper.Popup }, -15);
}
