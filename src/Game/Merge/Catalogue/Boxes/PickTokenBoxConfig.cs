using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>A box that lets the player choose one of three tokens.</summary>
public sealed class PickTokenBoxConfig : BaseTokenConfig
{
    [Stored] private int _property;
    [Stored] private BasePickingItems _pickingItems = null!;

    public List<BaseTokenData> GetPickingItems(int level) => _pickingItems.GetItems(level);

    /// <param name="customData">The level of the offered tokens, or null for the level that the box has in the settings.</param>
    public override BaseTokenModifier GetModifier(string? customData) => new PickTokenBoxModifier { Property = customData.ParseInt(_property) };

    public override string Description() => Texts.ToolTip.PickTokenBox;
}
