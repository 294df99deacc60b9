using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>One reward on a card of the gift marathon.</summary>
public sealed class GiftItemSlotView : ListElement
{
    public sealed class GlowEffects
    {
        public string Cover = "";
        public ParticleSystem GlowVfx = null!, ClaimVfx = null!;
    }

    private const float Rise = 2, FadeTime = 0.2f;

    [Stored] private Image _icon = null!;
    [Stored] private Text _amount = null!, _plusAmount = null!;
    [Stored] private BaseButton _rewardButton = null!;
    [Stored] private FadeGroup _fadeGroup = null!;
    /// <summary>The effects for each cover. The first ones also serve covers that are not listed.</summary>
    [Stored] private GlowEffects[] _glowEffects = [];
    /// <summary>The size of a token's picture, which includes a margin.</summary>
    [Stored] private float _tokenSize;
    /// <summary>The size of a currency's picture, which has no margin.</summary>
    [Stored] private float _currencySize;

    private BundleProduct.Slot? _slot;
    private GlowEffects _effects = null!;

    public async Task SetData(BundleProduct.ItemSlot itemSlot)
    {
        _slot = itemSlot as BundleProduct.Slot;
        (_amount.Value, _plusAmount.Value) = (_slot is null ? $"{itemSlot.Amount}" : $"x{itemSlot.Amount}", $"+{itemSlot.Amount}");
        _icon.Size = new(_slot is null ? _currencySize : _tokenSize);
        ShowPlainAmount();
        SetLoaded(false);
        _icon.Sprite = await itemSlot.GetSpriteAsync().WaitAsync(Alive);
        SetLoaded(true);
    }

    public void SetEffects(string giftCover)
    {
        _effects = Array.Find(_glowEffects, effects => effects.Cover == giftCover) ?? _glowEffects[0];
        // With the same seed, all layers of the rays turn together.
        var seed = Chance.Range(int.MinValue, int.MaxValue);
        foreach (var layer in _effects.GlowVfx.AllBelow<ParticleSystem>())
            layer.Seed = seed;
    }

    public void PlayGlowVfx() => _effects.GlowVfx.Play();
    public void StopVfx() => _effects.GlowVfx.Stop(clear: true);

    /// <summary>Lets the reward rise, with a plus before its amount, and fade.</summary>
    public Tween PlayCollectAnimation()
    {
        var plus = _plusAmount.Transform;
        var amounts = new Sequence()
            .Append(_amount.Transform.DOScaleXY(0, 0.2f).With(Eases.OutExpo)).Join(plus.DOScaleXY(1.3f, 0.2f).With(Eases.InOutSine))
            .Append(plus.DOScaleXY(0.95f, 0.08f)).Append(plus.DOScaleXY(1, 0.08f));
        return new Sequence().Call(Claim).Append(MoveTo(Rise, 0.4f).With(Eases.OutQuart)).Join(amounts).Append(_fadeGroup.Fade(0, FadeTime, FadeElements.All));
    }

    /// <summary>Shows the reward again, for a gift that can be taken once more.</summary>
    public void Return()
    {
        ShowPlainAmount();
        MoveTo(0, FadeTime);
        _fadeGroup.Fade(1, FadeTime, FadeElements.All);
    }

    protected override void OnWake() => _rewardButton.Click += ShowTooltip;

    private Tween MoveTo(float height, float duration) => Tween.Float(() => LocalPosition.Y, y => Transform.SetLocalPositionY(y), height, duration).EndWith(this);

    private void Claim()
    {
        Sounds.UI.prize_jump.PlaySound();
        _effects.ClaimVfx.Play();
        StopVfx();
    }

    private void ShowPlainAmount()
    {
        _amount.Transform.SetLocalScaleXY(1);
        _plusAmount.Transform.SetLocalScaleXY(0);
    }

    private void SetLoaded(bool isLoaded)
    {
        _icon.Object.SetActive(isLoaded);
        _amount.Object.SetActive(isLoaded);
    }

    private void ShowTooltip()
    {
        if (_slot is null)
            return;
        var area = TooltipParams.BoundsOf(_rewardButton);
        TooltipManager.DoShow(new() { Type = _slot.TokenType, Level = _slot.Level, Bounds = new(area.Center + new Vector3(0, 0.3f, 0), area.Size), Layer = LayerHelper.Popup }, -15);
    }
}
