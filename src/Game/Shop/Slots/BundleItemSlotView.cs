using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>A currency or token among the contents of an offer. It is invisible until <see cref="DoShow"/>.</summary>
public sealed class BundleItemSlotView : ListElement
{
    public const string PoolKey = "BundleItemSlotView";

    private const float FadeTime = 0.3f;

    [Stored] private BaseButton _rewardButton = null!;
    [Stored] private Image _icon = null!;
    [Stored] private Text _amount = null!;
    [Stored] private ParticleSystem _vfx = null!;
    [Stored] private FadeGroup _fadeGroup = null!;
    /// <summary>The size of a token's picture, which includes a margin.</summary>
    [Stored] private float _tokenSize;
    /// <summary>The size of a currency's picture, which has no margin.</summary>
    [Stored] private float _currencySize;

    private BundleProduct.ItemSlot? _slot;
    private int _turn;

    public Vector3 IconPosition => _icon.Transform.Position;
    public FadeGroup FadeGroup => _fadeGroup;

    public void SetData(BundleProduct.ItemSlot itemSlot)
    {
        _slot = itemSlot;
        StopFades();
        _amount.Value = itemSlot is BundleProduct.Slot ? $"x{itemSlot.Amount}" : $"{itemSlot.Amount}";
        _amount.SetAlpha(0);
        _icon.SetAlpha(0);
        _icon.Size = new(itemSlot is BundleProduct.CurrencySlot ? _currencySize : _tokenSize);
        LoadIcon(itemSlot).Forget();
    }

    /// <summary>Fades in the amount and the picture. It does not wait for a picture that takes long to load.</summary>
    public Task DoShow(float delay) => Appear(delay, StopFades()).DoneWith(Alive);

    public Task DoHide()
    {
        StopFades();
        return Task.WhenAll(_amount.DOFade(0, FadeTime).Ended(Alive), _icon.DOFade(0, FadeTime).Ended(Alive)).DoneWith(Alive);
    }

    public void PlayVFX() => _vfx.Play();
    public void StopVFX(bool alsoClear) => _vfx.Stop(alsoClear);

    protected override void OnWake() => _rewardButton.Click += ShowTooltip;

    private int StopFades()
    {
        _amount.KillTweens();
        _icon.KillTweens();
        return ++_turn;
    }

    private async Task LoadIcon(BundleProduct.ItemSlot itemSlot)
    {
        _icon.Object.SetActive(false);
        var sprite = await itemSlot.GetSpriteAsync();
        if (this == null || itemSlot != _slot || sprite == null)
            return;
        _icon.Sprite = sprite;
        _icon.Object.SetActive(true);
    }

    // The picture's object fades in even while the picture is missing, so that it appears whenever it comes.
    private async Task Appear(float delay, int turn)
    {
        await Wait.Seconds(delay, Alive);
        if (turn == _turn)
            await Task.WhenAll(_amount.DOFade(1, FadeTime).Ended(Alive), _icon.DOFade(1, FadeTime).Ended(Alive));
    }

    private void ShowTooltip()
    {
        if (_slot is BundleProduct.Slot token)
            TooltipManager.DoShow(new() { Type = token.TokenType, Level = token.Level, Bounds = TooltipParams.BoundsOf(_rewardButton), Scale = 0.95f, Layer = Math.Max(LayerHelper.Popup, Object.Layer) }, -15);
    }
}
