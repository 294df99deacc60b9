namespace Lumora.Merge;

/// <summary>The picture of one product in a tooltip.</summary>
public sealed class TokenInfoTooltipElement : ListElement, Velmoran.ObjectPool.IReleasable
{
    [Stored] private TokenSpriteElement _icon = null!;

    public void LoadIcon(TokenType type, int level, float nativeSize) => _icon.LoadIcon(type, level, nativeSize).Forget();
    public void OnReleased() => _icon.Cancel();
}
