using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>Shows one token in the chain box with the marks that its parameters ask for, and reports taps on it.</summary>
public sealed class TokenInfoMessageBoxItem : ListElement, Velmoran.ObjectPool.IReleasable
{
    public const string PoolKey = "TokenInfoMessageBoxItem";

    public sealed class InfoItemParam
    {
        public TokenType TokenType { get; init; }
        public int Level { get; init; }
        /// <summary>Whether to show the arrow that points to the next level's token.</summary>
        public bool NeedTip { get; init; }
        public bool NeedHighlight { get; init; }
        public bool NeedQuestion { get; init; }
        public bool NeedSelection { get; init; }
        public bool LoadIcon { get; init; }
        public bool NeedBack { get; init; }
        public bool ShowSaleTag { get; init; }
        public bool NeedWeb { get; init; }
        /// <summary>Whether to show the button that tells the player to upgrade the generator.</summary>
        public bool NeedInfo { get; init; }
        public bool GrayIcon { get; init; }
    }

    [Stored] private Image _imageTip = null!, _imageHighlight = null!, _imageQuestion = null!, _imageSelection = null!, _imageBack = null!;
    [Stored] private SceneObject _web = null!;
    [Stored] private TokenSpriteElement _tokenSprite = null!;
    [Stored] private Material _grayMaterial = null!;
    [Stored] private BaseButton _button = null!, _infoButton = null!;
    [Stored] private TokenSaleTag _sale = null!;
    /// <summary>The outline colour of the amount that rises from the token after a purchase.</summary>
    [Stored] private Color _outlineColor;

    private Material? _plainMaterial;

    public event Action<InfoItemParam>? Click;

    public InfoItemParam Param { get; private set; } = new();

    /// <summary>Shows a token with its marks. The task ends when the picture is there.</summary>
    public Task Show(InfoItemParam param, float nativeSize)
    {
        Param = param;
        _imageTip.Object.SetActive(param.NeedTip);
        _imageHighlight.Object.SetActive(param.NeedHighlight);
        _imageQuestion.Object.SetActive(param.NeedQuestion);
        _imageSelection.Object.SetActive(param.NeedSelection);
        _imageBack.Object.SetActive(param.NeedBack);
        _infoButton.SetVisible(param.NeedInfo);
        _web.SetActive(param.NeedWeb);
        _tokenSprite.Object.SetActive(param.LoadIcon);
        // The fade of the whole box is multiplied with this alpha.
        _tokenSprite.SetAlpha(param.NeedWeb ? 0.65f : param.GrayIcon ? 0.7f : 1);
        _tokenSprite.Icon.Material = param.GrayIcon ? _grayMaterial : _plainMaterial;
        UpdateSaleItems();
        return param.LoadIcon ? _tokenSprite.LoadIcon(param.TokenType, param.Level, nativeSize) : Task.CompletedTask;
    }

    public void UpdateSaleItems()
    {
        if (Param.ShowSaleTag)
            _sale.ShowIfOnSale(Param.TokenType, Param.Level);
        else
            _sale.Hide();
    }

    public void OnReleased()
    {
        _sale.Hide();
        _tokenSprite.Cancel();
        Click = null;
    }

    protected override void OnWake()
    {
        _plainMaterial = _tokenSprite.Icon.Material;
        _button.Click += () => Click.Raise(Param);
        _infoButton.Click += ShowLevelUpTooltip;
        _sale.Bought += () => FloatingReward.RiseFrom(_tokenSprite, _outlineColor).Forget();
    }

    private void ShowLevelUpTooltip() => TooltipManager.DoShow(
        new() { Label = Texts.ToolTip.LevelUp, Bounds = TooltipParams.BoundsOf(_infoButton), Scale = 0.8f, Layer = LayerHelper.MessageBox }, -15);
}
