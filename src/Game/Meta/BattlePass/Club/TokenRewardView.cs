using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>A reward and its amount, as at a season's end. It stays invisible until its user fades it in.</summary>
public sealed class TokenRewardView : ListElement
{
    /// <summary>The scale of a token's picture.</summary>
    private const float IconSize = 1.3f;

    [Stored] private TokenSpriteElement _icon = null!;
    [Stored] private Text _amountText = null!;
    [Stored] private FadeGroup _fadeGroup = null!;

    public FadeGroup FadeGroup => _fadeGroup;
    [field: Stored] public TokenRewardVFX TokenRewardVFX { get; private set; } = null!;

    /// <summary>Shows a token of the board. Its picture may appear later.</summary>
    public void LoadIcon(TokenType tokenType, int level, int amount)
    {
        _amountText.Value = $"x{amount}";
        _icon.LoadIcon(tokenType, level, IconSize).Forget();
    }

    public void LoadIcon(Currency currency, int amount)
    {
        _amountText.Value = $"x{amount}";
        _icon.ShowInstead(currency.Sprite(), _icon.IconSize.X);
    }

    protected override void OnStart() => _fadeGroup.SetAlpha(0);
}
