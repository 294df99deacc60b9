using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>A box that lets the player choose one of three.</summary>
public sealed class PickTokenBoxConfig : BaseTokenConfig
{
    [Stored] private int _property;
    [Stored] private BasePickingItems _pickingItems = null!;

    public List<BaseTokenData> GetPickingItems(int level) => _pickingItems.GetItems(level);

    /// <param name="customData">The level of the offer, in place of the box's own.</param>
    public override BaseTokenModifier GetModifier(string? customData) => new PickTokenBoxModifier { Property = customData.ParseInt(_property) };

    public override string Description() => Texts.ToolTip.PickTokenBox;
}
