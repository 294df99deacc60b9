using Lumora.Merge;

namespace Lumora.Story;

/// <summary>One token that a story has paid. A tap on it explains the token.</summary>
public sealed class RewardView : Component, Velmoran.ObjectPool.IReleasable
{
    private const float IconSize = 1.5f;

    [Stored] private TokenSpriteElementWithTooltip _icon = null!;

    [field: Stored] public BaseUiAnimation Animation { get; private set; } = null!;

    public void Set(TokenInfo token)
    {
        Animation.Hide();
        _icon.LoadIcon(token.Type, token.Level, IconSize).Forget();
    }

    public void OnReleased() => _icon.Cancel();
}
