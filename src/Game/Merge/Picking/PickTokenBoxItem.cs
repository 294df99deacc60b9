/*
 * Shows one token with a check mark and an info button or buttons. A click only reports the item
 * through OnSelected, and the popup answers with Select or Deselect.
 */
namespace Lumora.Merge;

/// <summary>One of the tokens that a pick box offers.</summary>
public sealed class PickTokenBoxItem : ListElement, IClickable
{
    public const string PoolKey = "PickTokenBoxItem";

    private const float MarkTime = 0.2f;

    [Stored] private TokenSpriteElement _tokenSpriteElement = null!;
    [Stored] private FadeGroup _checkFadeGroup = null!;
    [Stored] private BaseButton[] _infoButtons = [];

    public event Action<PickTokenBoxItem>? OnSelected;

    public BaseTokenData TokenData { get; private set; } = null!;

    public void Init(BaseTokenData tokenData)
    {
        TokenData = tokenData;
        // A pooled item may still carry the icon of its last token, which would show until the new
        // one has loaded.
        _tokenSpriteElement.HideIcon();
        _tokenSpriteElement.LoadIcon(tokenData.Type, tokenData.Level).Forget();
        _checkFadeGroup.SetAlpha(0);
    }

    public void OnClick() => OnSelected.Raise(this);
    public void Select() => _checkFadeGroup.Fade(1, MarkTime, FadeElements.All);
    public void Deselect() => _checkFadeGroup.Fade(0, MarkTime, FadeElements.All);

    /// <summary>
    /// Wired here and not in Init, which runs at each reuse and would add another handler every
    /// time. TokenData is read at the click, so the current token is shown.
    /// </summary>
    protected override void OnWake()
    {
        base.OnWake();
        foreach (var button in _infoButtons)
            button.Click += () => TokenInfoMessageBox.Show(TokenData.Type, TokenData.Level);
    }
}
