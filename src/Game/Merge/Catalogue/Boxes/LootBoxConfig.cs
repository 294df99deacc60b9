using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>The settings of a chest. Its content is drawn when the chest is created.</summary>
public sealed class LootBoxConfig : BaseTokenConfig, ILootBoxConfig
{
    [Stored] private BaseChildItem[] _childItems = [];
    [Stored] private int _charges;
    [Stored] private int _openTime;
    [Stored] private int _openPrice;
    [Stored] private bool _isRechargeable;
    [Stored] private int _rechargeTimes;
    [Stored] private int _rechargeTimeSec;
    [Stored] private int _gemsToSkipRecharge;
    [Stored] private bool _isAdSkippable;

    private ChildItem[]? _cachedChildItems;

    /// <summary>How long the chest takes to open, in seconds.</summary>
    public int OpenTime => _openTime;
    public int OpenPrice => _openPrice;
    public bool IsRechargeable => _isRechargeable;
    public int RechargeTimes => _rechargeTimes;
    public TimeSpan RechargingTime => TimeSpan.FromSeconds(_rechargeTimeSec);
    public int GemsToSkipRecharge => _gemsToSkipRecharge;
    public bool IsAdSkippable => _isAdSkippable;

    /// <summary>Everything that the chest can hold, with the entries of nested lists.</summary>
    public ChildItem[] ChildItems => _cachedChildItems ??= [.. _childItems.SelectMany(static child => child switch
    {
        ChildListItem list => list.ChildItems,
        ChildItem item => [item],
        _ => Enumerable.Empty<ChildItem>(),
    })];

    public BaseTokenData? GetRandom() => _childItems.Draw(static child => child.Weight)?.GetItem();
    public BaseTokenData[] GetTokensForSpawn() => [.. Enumerable.Range(0, Math.Max(0, _charges)).Select(_ => GetRandom()).OfType<BaseTokenData>()];
    public InitialTokenState GetTokenState(BaseTokenData data) => Array.Find(ChildItems, child => child.Item.Equals(data))?.State ?? InitialTokenState.Default;

    public override bool TryApplyUndo() => true;
    public override string ToolTip() => Texts.Common.ThisChest;

    /// <param name="customData">The id of a <see cref="CustomLootBoxConfig"/> with a fixed content, or null to draw one.</param>
    public override BaseTokenModifier GetModifier(string? customData)
    {
        var custom = TokensConfig.FindCustomLootBox(customData);
        Log.Info($"LootBox Created.\nId is [{customData}].\nCustom drop [{custom}]");
        return new LootBoxTokenModifier
        {
            State = _openTime < 1 ? LootBoxTokenState.Opened : LootBoxTokenState.Default,
            TokensToSpawn = custom is null ? GetTokensForSpawn() : [.. custom.CustomDrop],
        };
    }
}
