namespace Lumora.Merge;

/// <summary>A button of the info panel, with a price or a symbol that shows what it does.</summary>
public sealed class TokenInfoButton : ShinyButton
{
    private const string CurrencyPrefix = "Currency/";
    private const float Inner = 1.56f, IconWidth = 0.6f;

    [Stored] private Text _text = null!;
    [Stored] private Image _icon = null!;
    [Stored] private Sprite _timerSprite = null!, _useSprite = null!;

    private Action? _callback;
    private bool _isHeld;

    /// <summary>Whether the button reacts to taps. It looks the same when it does not.</summary>
    public bool IsEnabled { get; set; } = true;
    public Text Text => _text;

    public void Set(ButtonParams button)
    {
        if (_callback != button.ClickCallback)
            DoubleClick.Renew(this);
        (_callback, IsEnabled) = (button.ClickCallback, true);
        SetVisible(_callback is not null);
        _text.Value = button.ButtonText ?? "";
        _icon.Sprite = IconOf(button.IconSpriteKey);
        _icon.Object.SetActive(_icon.Sprite != null);

        var iconWidth = _icon.Sprite == null ? 0 : IconWidth;
        _icon.Transform.SetLocalPositionX(_text.Value == "" ? 0 : (Inner - IconWidth) / 2);
        _text.Transform.SetLocalPositionX(-iconWidth / 2);
        _text.Boundary = _text.Boundary with { X = Inner - iconWidth };
    }

    public override void OnClick()
    {
        if (!IsEnabled)
            return;
        base.OnClick();
        _callback?.Invoke();
    }

    public override void OnDown(InputPoint point)
    {
        _isHeld = IsEnabled;
        if (_isHeld)
            base.OnDown(point);
    }

    // The click may have switched the button off, but it comes back from under the finger all the same.
    public override void OnUp(InputPoint point)
    {
        if (_isHeld)
            base.OnUp(point);
        _isHeld = false;
    }

    private Sprite? IconOf(string? key) => key switch
    {
        "Common/Use" => _useSprite,
        "Common/Timer" => _timerSprite,
        not null when key.StartsWith(CurrencyPrefix, StringComparison.Ordinal)
            && Enum.TryParse<Currency>(key[CurrencyPrefix.Length..], out var currency) && currency != Currency.Unknown => currency.Sprite(),
        _ => null,
    };
}
