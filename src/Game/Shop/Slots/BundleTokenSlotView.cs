using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>A token with its amount, on the card of a bundle. A tap opens its chain box.</summary>
public sealed class BundleTokenSlotView : Component
{
    [Stored] private TokenSpriteElement _icon = null!;
    [Stored] private Text _amount = null!;
    [Stored] private BaseButton _infoButton = null!;
    /// <summary>The button for tokens that have a tooltip text.</summary>
    [Stored] private BaseButton _tooltipButton = null!;
    [Stored] private float _iconSize = 0.82f;

    private BundleProduct.Slot _data = null!;

    public static event Action? InfoShown;

    public Task Init(BundleProduct.Slot data)
    {
        _data = data;
        GameService.CurrentGameContainer.MergeDataManager.OnTokenViewed(data.TokenType, data.Level);
        _tooltipButton.SetVisible(!string.IsNullOrEmpty(TokensConfig.GetConfig(data.TokenType, data.Level)?.ToolTip()));
        _amount.Value = $"x{data.Amount}";
        TokenHelper.ShippedIcon(data.TokenType, data.Level)?.PrepareWithoutWaiting();
        return _icon.LoadIcon(data.TokenType, data.Level, _iconSize);
    }

    protected override void OnWake()
    {
        _infoButton.Click += ShowInfo;
        _tooltipButton.Click += ShowInfo;
    }

    private void ShowInfo()
    {
        TokenInfoMessageBox.Show(_data.TokenType, _data.Level);
        InfoShown.Raise();
    }
}
